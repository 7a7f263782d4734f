/*
 * Plays touches and keys on shown nodes and checks what the screen says. Commands on a named node
 * first wait until it can be touched and is at rest, then feed Input and step frames, so the
 * program handles them as it would a player's. Checks read the shown nodes at once and do not
 * wait. A command that cannot be carried out throws JourneyFailure, while a check returns a
 * Finding.
 */
#include "engine/journey/ScreenLines.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Label.h"
#include "engine/draw/Screen.h"
#include "engine/journey/Journey.h"
#include "engine/journey/NodePath.h"
#include "engine/scene/Loop.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Touch.h"

namespace {
using Line = const JourneyLine&;

// At 1/60 s a frame, this is five seconds.
constexpr int FRAMES_OF_PATIENCE = 300;
constexpr int FRAMES_AT_REST = 2;
constexpr float AT_REST_WITHIN = 0.05f;  // pixels a frame
constexpr int FRAMES_OF_A_DRAG = 15;
constexpr double REST_AFTER_A_DRAG = 0.3;  // so that the list goes as far as the line says, and no further

// Where a finger reaches a node, or why it cannot.
struct Aim {
    Ref<Node> node;
    std::optional<Vec2> point;
    std::string obstacle;
};

// The box that a touch on this node is meant for: its own, or that of the button or list that it lies in.
Ref<Node> TouchBoxOf(Ref<Node> node) {
    while (node && !node->touchable) node = node->Parent();
    // Null when neither the node nor anything above it is touchable.
    return node;
}

// The middle first, then all over the box.
std::vector<Vec2> PointsIn(const Rect& box) {
    constexpr float SHARES[] = {0.5f, 0.3f, 0.7f, 0.1f, 0.9f, 0.02f, 0.98f};
    std::vector<Vec2> points;
    // Gives 49 points, with shares near the edges last, so a node that is mostly covered can still
    // be reached by a strip at its side.
    for (float y : SHARES)
        for (float x : SHARES) points.push_back(box.min + box.Size() * Vec2(x, y));
    return points;
}

Aim TakeAim(const NodePath& path) {
    const Ref<Node> node = path.Single();
    if (!node) return {.obstacle = path.Describe()};
    const std::optional<Rect> box = DrawList::ShownBox(*node);
    if (!box) return {.obstacle = node->Path() + " is off the screen or out of its list's view"};

    const Ref<Node> own = TouchBoxOf(node);
    std::optional<Vec2> inside;
    for (const Vec2 point : PointsIn(*box)) {
        const Ref<Node> hit = Touch::At(point);
        const bool onChild = hit && hit != node && hit->IsBelow(*node);
        // A node that takes no touch itself, such as a group around a button, is touched through
        // what lies in it.
        if (onChild && !node->touchable) return {node, point};
        if (hit.Identity() == own.Identity()) return {node, point};
        // The node is touchable, but a child would take the touch here. The point is kept in
        // reserve while the search goes on for one that is the node's own.
        if (onChild && !inside) inside = point;
    }
    if (inside) return {node, inside};
    // No point reached the node, so the middle of its box decides what the failure names as the
    // cover.
    const Ref<Node> cover = Touch::At(box->Centre());
    return {.obstacle = node->Path() + (cover ? " is covered by " + cover->Path() : " takes no touch")};
}

// A tap there goes where it is aimed, and isn't dropped as the second one of a double tap.
bool IsMeant(const Aim& aim) {
    return Touch::IsMeant(Touch::At(*aim.point), *aim.point);
}

// What never comes to rest is taken where it is when patience ends.
Aim WaitFor(Journey& journey, const std::string& text) {
    const NodePath path(text);
    Aim aim = TakeAim(path);
    // The aim is taken anew each frame, since the node may appear, move or be uncovered meanwhile.
    // It must rest for two frames in a row; any movement or missing point sets the count back to
    // 0.
    for (int frames = 0, resting = 0; frames < FRAMES_OF_PATIENCE && resting < FRAMES_AT_REST; ++frames) {
        journey.Step();
        const Aim before = std::exchange(aim, TakeAim(path));
        // Anything slower than 3 pixels a second counts as resting.
        const bool rests = aim.point && before.point && (*aim.point - *before.point).Length() < AT_REST_WITHIN;
        resting = rests && IsMeant(aim) ? resting + 1 : 0;
    }
    // The obstacle is that of the last frame, so the failure tells what was in the way when
    // patience ended.
    if (!aim.point) throw JourneyFailure(aim.obstacle);
    return aim;
}

void Press(Journey& journey, Vec2 point) {
    Input::MovePointer(point);
    Input::SetButton(0, true);
    // The press gets a frame of its own, so that down and up do not fall into the same one.
    journey.Step();
}

void Release(Journey& journey) {
    Input::SetButton(0, false);
    journey.Step();
}

void Hold(Journey& journey, Vec2 point, double seconds) {
    Press(journey, point);
    // Even with 0 seconds the button stays down for the frame that Press steps.
    journey.Wait(seconds);
    Release(journey);
}

Vec2 PixelsOf(Line line, size_t index) {
    return Vec2(line.Number(index), line.Number(index + 1)) * Screen::PixelsPerUnit();
}

void Drag(Journey& journey, Line line) {
    // The distance is read first, so a line with a bad number fails before any waiting.
    const Vec2 way = PixelsOf(line, 1), start = *WaitFor(journey, line.Word(0)).point;
    Press(journey, start);
    for (int frame = 1; frame <= FRAMES_OF_A_DRAG; ++frame) {
        // Moves in equal parts: of 150 pixels, frame 3 has covered 30 and frame 15 all of them.
        Input::MovePointer(start + way * frame / FRAMES_OF_A_DRAG);
        journey.Step();
    }
    journey.Wait(REST_AFTER_A_DRAG);
    Release(journey);
}

void Strike(Key key) {
    // Down and up are both sent without a frame between, so callers can send many strokes and step
    // once at the end.
    Input::SetKey(key, true);
    Input::SetKey(key, false);
}

void Type(Journey& journey, Line line) {
    const std::vector<std::string> parts = Text::Split(line.Word(1), '\n');
    // The tap selects the field, which is then looked up through Touch::Selected. The node named
    // in the line may thus be one around the input or inside it.
    Hold(journey, *WaitFor(journey, line.Word(0)).point, 0);
    const Ref<TextInput> field = Touch::Selected() ? Touch::Selected()->Get<TextInput>() : nullptr;
    if (!field || !field->IsEnabled()) throw JourneyFailure("there is nothing to type in");

    // Backspace deletes to the left, so the cursor must be at the end first. One stroke is sent
    // for each code point, not each byte: "né" takes two strokes though it has three bytes.
    Strike(Key::END);
    for (size_t left = Text::ToCodePoints(field->Value()).size(); left > 0; --left) Strike(Key::BACKSPACE);
    for (size_t i = 0; i < parts.size(); ++i) {
        // A line break in the script's text is struck as Enter between the parts, not typed as a
        // character.
        if (i > 0) Strike(Key::ENTER);
        if (!parts[i].empty()) Input::Type(parts[i]);
    }
    journey.Step();
}

void StrikeNamed(Journey& journey, const std::string& name) {
    // The name is put in capitals first, so `key escape` and `key ESCAPE` are the same.
    const std::optional<Key> key = ParseEnum<Key>(Text::Upper(name));
    if (!key || !IsDefined(*key)) throw JourneyFailure("there is no key \"" + name + "\"");
    Strike(*key);
    journey.Step();
    journey.Step();
}

void LoseFocus(Journey& journey, Line line) {
    if (!line.Is(0, "lost")) throw JourneyFailure("the line is `focus lost SECONDS`");
    const double seconds = line.Number(1);
    Loop::SetFocus(false);
    journey.Step();  // what was sent arrives
    // The seconds pass between two frames, rather than being stepped through as Wait does.
    Time::PassRealTime(seconds);
    Loop::SetFocus(true);
    journey.Step();
}

// The whole text, however it is fitted into its box, without colour tags.
std::string ReadText(const Node& node) {
    // An input is asked for its value before any label below it is looked at.
    if (const auto field = node.Get<TextInput>()) return field->Value();
    const Ref<Label> label = node.GetBelow<Label>(Node::SHOWN_ONLY);
    if (!label) return "";
    TextLayout letters;
    letters.Read(label->GetText(), label->IsPlain());
    return Text::FromCodePoints(letters.Letters({.from = 0, .to = letters.LetterCount()}));
}

Finding FindText(Line line) {
    const NodePath path(line.Word(0));
    std::vector<std::string> texts;
    // One fitting text among all the shown nodes is enough. The others are collected so that a
    // failure can list what was there.
    for (const Ref<Node>& node : path.Shown()) {
        const std::string text = ReadText(*node);
        if (MatchesPattern(text, line.Word(1))) return {true, "the text is \"" + text + "\""};
        texts.push_back(text);
    }
    return {false, texts.empty() ? path.Describe() : "the text is \"" + Text::Join(texts, "\", \"") + "\""};
}

// Three letters and more with a small one among them: shorter ones are units, and capitals abbreviate in any language.
bool IsLatinWord(std::string_view word) {
    constexpr size_t SHORTEST = 3;
    // The word holds only ASCII letters here, so a letter from 'a' up is a small one. "OK" and
    // "km" are left out, "Win" counts.
    return word.size() >= SHORTEST && std::ranges::any_of(word, [](char letter) { return letter >= 'a'; });
}

std::vector<std::string> LatinWords(const std::string& text) {
    // Starts with one empty word to append to, and begins another only after a filled one. "Win
    // x12" gives "Win", "x" and an empty word, of which the last step keeps "Win". Bytes of
    // letters outside ASCII separate words.
    std::vector<std::string> words(1);
    for (const char letter : text) {
        if ((letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z'))
            words.back() += letter;
        else if (!words.back().empty())
            words.emplace_back();
    }
    std::erase_if(words, [](const std::string& word) { return !IsLatinWord(word); });
    return words;
}

// The words of the line are names, which are written so in any language.
Finding FindLatin(Line line) {
    std::vector<std::string> texts;
    for (const Ref<Node>& node : NodePath("*").Shown()) {
        // Only nodes with a label of their own count; ReadText would otherwise report the same
        // text again for the nodes above it.
        if (!node->Get<Label>()) continue;
        const std::string text = ReadText(*node);
        for (const std::string& word : LatinWords(text)) {
            // Names are compared with their exact capitals.
            if (std::ranges::count(line.words, word) > 0) continue;
            texts.push_back(Text::Format("\"{0}\" at {1}", text, node->Path()));
            break;
        }
    }
    // Holds when such a word is found, so a script that wants none writes `expect no latin`, and
    // the list then says which texts failed it.
    return {!texts.empty(), texts.empty() ? "no text has such a word" : Text::Join(texts, "\n")};
}

Finding FindNode(Line line) {
    const NodePath path(line.Word(0));
    // Any number of shown nodes will do here, whereas a tap needs a single one.
    return {!path.Shown().empty(), path.Describe()};
}
}  // namespace

// The commands keep a reference to the journey that stores them, so it must stay at its address.
void AddScreenLines(Journey& journey) {
    journey.AddCommand("tap", [&](Line line) { Hold(journey, *WaitFor(journey, line.Word(0)).point, 0); });
    journey.AddCommand("hold", [&](Line line) {
        // Read before the wait, so that a missing number fails at once.
        const double seconds = line.Number(1);
        Hold(journey, *WaitFor(journey, line.Word(0)).point, seconds);
    });
    // Counts from the middle of the screen, in units, and neither waits nor looks for a node.
    journey.AddCommand("touch", [&](Line line) { Hold(journey, Screen::Size() / 2 + PixelsOf(line, 0), 0); });
    journey.AddCommand("drag", [&](Line line) { Drag(journey, line); });
    journey.AddCommand("type", [&](Line line) { Type(journey, line); });
    journey.AddCommand("back", [&](Line) { StrikeNamed(journey, "ESCAPE"); });
    journey.AddCommand("key", [&](Line line) { StrikeNamed(journey, line.Word(0)); });
    journey.AddCommand("focus", [&](Line line) { LoseFocus(journey, line); });
    journey.AddCheck("node", FindNode);
    journey.AddCheck("text", FindText);
    journey.AddCheck("latin", FindLatin);
}

double SumOfNumbers(const std::string& path) {
    const std::vector<Ref<Node>> nodes = NodePath(path).Shown();
    if (nodes.empty()) throw JourneyFailure(NodePath(path).Describe());
    double sum = 0;
    for (const Ref<Node>& node : nodes) {
        std::string digits = ReadText(*node);
        // Everything but digits goes, signs and points included, and each node's digits are read
        // as one number.
        std::erase_if(digits, [](char letter) { return letter < '0' || letter > '9'; });
        sum += ParseDouble(digits);
    }
    return sum;
}
