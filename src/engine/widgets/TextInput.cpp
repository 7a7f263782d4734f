/*
 * Edits a text and shows it in a label. `value` holds the finished text, `unfinished` what an
 * input method is still composing, `cursor` the caret's place in `value`, and `scrolled` how many
 * letters are left out at the front of the label. After creation, edits go through Replace, which
 * filters, then moves the caret; that calls Show, which builds the visible text and lets
 * ScrollToCaret bring the caret into view. Places are counted in code points, not bytes.
 */
#include "engine/widgets/TextInput.h"

#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Binding.h"
#include "engine/widgets/Touch.h"

namespace {
constexpr double BLINK_SECONDS = 1;
constexpr float HINT_ALPHA = 0.5f;

// A stroke before a letter of the label above it.
class Caret : public Renderer {
public:
    void Draw(Canvas& canvas) override {
        const Ref<Label> label = OwnNode().GetAbove<Label>();
        if (const auto box = label ? label->CaretBox(letter) : std::nullopt) canvas.Fill(*box, label->tint);
    }

    int letter = 0;
};

// How many letters scroll away in one step: the first of several lines, or one letter of a single line.
int ScrollStep(const Label& label) {
    if (label.LineCount() == 1) return 1;
    const float firstLine = label.CaretBox(0)->min.y;
    for (int letter = 1; letter <= label.LetterCount(); ++letter)
        if (const auto box = label.CaretBox(letter); box && box->min.y < firstLine) return letter;
    return 1;
}
}  // namespace

DESCRIBE(TextInput) {
    FIELD(text, hint, limit, lines, submit, change);
    METHOD(OnSelect, OnPress, OnKey, OnSubmit, OnInput, OnCompose);
}

void TextInput::OnCreate() {
    Node& own = OwnNode();
    own.touchable = true;
    onSubmit.Add(Binding::Method<>(*this, submit));
    onChange.Add(Binding::Method<>(*this, change));

    // A screen that binds the labels of a shared field to its own fields has renamed them.
    const Ref<Node> named = Binding::FindPart(own, text);
    textLabel = named ? named->Get<Label>() : own.GetBelow<Label>();
    if (!textLabel) return;
    if (const Ref<Node> node = own.FindChild("hint")) hintLabel = node->Get<Label>();
    // With a hint the field starts empty; without one, the label's own text becomes the value.
    if (!hint.empty()) {
        const Ref<Label> shows = hintLabel ? hintLabel : textLabel;
        shows->SetKey(hint);
        hintWords = shows->GetText();
    } else {
        value = textLabel->GetText();
        cursor = Length();
    }
    textLabel->SetPlain(true);
    Show();
}

void TextInput::OnDestroy() {
    onChange.Clear();
    onSubmit.Clear();
    textLabel = hintLabel = nullptr;
    caret = nullptr;
}

void TextInput::SetValue(std::string_view to) {
    Replace(0, Length(), to);
}

void TextInput::Type(const std::string& typed) {
    // Cleared first, or Show would draw the composed letters next to the same letters typed.
    unfinished.clear();
    Replace(cursor, cursor, typed);
}

// Marks go with their letter. What nobody would see is dropped from the new part, and so is what does not fit under the
// limit; the caret follows that part.
void TextInput::Replace(int from, int to, std::string_view with) {
    std::u32string points = Text::ToCodePoints(value), added;
    while (to > from && to < std::ssize(points) && Fonts::IsMark(points[to])) ++to;
    points.erase(from, to - from);
    // The start of the text counts as a space, so a mark cannot stand there alone.
    char32_t last = from > 0 ? points[from - 1] : U' ';
    for (const char32_t sign : Text::ToCodePoints(with)) {
        if (!Takes(sign, last)) continue;
        added += sign;
        last = sign;
    }
    // With a limit of 10 and 8 letters kept, 3 new ones are cut to 2. Text that is already over
    // the limit is not shortened, it just takes nothing more.
    if (limit > 0) added.resize(std::clamp<ptrdiff_t>(limit - std::ssize(points), 0, std::ssize(added)));
    // After a removal more may fit, so the visible part is sought again from the start.
    if (to > from) scrolled = 0;

    const std::string before = std::exchange(value, Text::FromCodePoints(points.insert(from, added)));
    MoveCaret(from + static_cast<int>(added.size()));
    // Raised last, when caret and label already match the new text, and only if the text differs.
    if (value != before) onChange();
}

bool TextInput::Takes(char32_t sign, char32_t before) const {
    if (sign == '\n') return lines != 1;
    if (sign < ' ' || sign == 0x7F || !Fonts::CanWrite(sign)) return false;
    return !Fonts::IsMark(sign) || (before != ' ' && before != '\n');
}

void TextInput::MoveCaret(int to) {
    cursor = std::clamp(to, 0, Length());
    Show();
}

// The nearest line first, then the nearest place on it.
void TextInput::MoveCaretNear(Vec2 inLabel) {
    // Tuples compare from the left, so the vertical distance decides before the horizontal one.
    std::optional<std::tuple<float, float, int>> best;
    // Letters count from the first visible one; the last round is the place behind the text.
    for (int letter = 0; letter <= Length() - scrolled; ++letter) {
        const std::optional<Rect> box = textLabel->CaretBox(letter);
        if (!box) break;
        const Vec2 way = box->Centre() - inLabel;
        const std::tuple place(std::abs(way.y), std::abs(way.x), letter);
        if (!best || place < *best) best = place;
    }
    if (best) MoveCaret(scrolled + std::get<int>(*best));
}

int TextInput::Length() const {
    return static_cast<int>(Text::ToCodePoints(value).size());
}

void TextInput::Submit() {
    onSubmit();
}

bool TextInput::IsSelected() const {
    return Touch::Selected() == &OwnNode();
}

void TextInput::SetSelected(bool selected) {
    if (selected != IsSelected()) Touch::Select(selected ? GetNode() : nullptr);
}

void TextInput::SetHint(const std::string& words) {
    hintWords = words;
    if (hintLabel) hintLabel->SetText(words);
    Show();
}

void TextInput::OnSelect(bool selected) {
    // The old caret goes first, so there is never a second one. The new one must exist before
    // Type, since Show hides the hint and scrolls only with a caret.
    if (caret) std::exchange(caret, nullptr)->Destroy();
    if (selected && textLabel) {
        caret = Node::Create("Caret", textLabel->GetNode());
        caret->Add<Caret>();
    }
    scrolled = 0;
    // With the caret at 0 the start of the text stays in view, so OnPress measures against what
    // was under the finger.
    if (selected) cursor = Touch::Pressed() == &OwnNode() ? 0 : Length();  // a press places it in what was seen
    // Keeps composed letters when the selection changes. The copy is needed, because Type clears
    // `unfinished` before it reads its argument.
    Type(std::string(unfinished));
}

void TextInput::OnPress(bool down) {
    if (!down || !caret || !unfinished.empty()) return;
    if (const auto point = Touch::ToLocal(textLabel->OwnNode(), Touch::Position())) MoveCaretNear(*point);
}

void TextInput::OnKey(Key key) {
    if (!unfinished.empty()) return;  // the keys belong to the input method
    switch (key) {
        case Key::BACKSPACE: return Replace(std::max(cursor - 1, 0), cursor, "");
        // Takes a letter with its marks, while BACKSPACE behind a marked letter takes the last
        // mark alone.
        case Key::DELETE: return Replace(cursor, std::min(cursor + 1, Length()), "");
        case Key::LEFT: return MoveCaret(cursor - 1);
        case Key::RIGHT: return MoveCaret(cursor + 1);
        case Key::TAB: return SelectNext();
        case Key::HOME: return MoveCaret(0);
        case Key::END: return MoveCaret(Length());
        case Key::UP:
        case Key::DOWN:
            if (const auto box = caret ? textLabel->CaretBox(cursor - scrolled) : std::nullopt) {
                const int from = cursor, way = key == Key::UP ? -1 : 1;
                MoveCaretNear(box->Centre() - Vec2(0, way * box->Size().y * TextLayout::LINE_HEIGHT));
                // No line was visible that way. Up goes to the last hidden letter, which makes the
                // view scroll back, or to the start if nothing is hidden; down goes to the end.
                if (cursor == from) MoveCaret(way < 0 ? scrolled - 1 : Length());
            }
            return;
        default: return;
    }
}

// The next field of this screen, and after the last one the first.
void TextInput::SelectNext() {
    Ref<Node> screen = GetNode();
    while (screen->Parent() && screen->Parent()->Parent()) screen = screen->Parent();
    const std::vector<Ref<TextInput>> fields = screen->GetAllBelow<TextInput>(Node::SHOWN_ONLY);
    const auto own = std::ranges::find(fields, this, &Ref<TextInput>::Get);
    if (own != fields.end()) (own + 1 == fields.end() ? fields.front() : own[1])->SetSelected(true);
}

void TextInput::OnSubmit() {
    if (!unfinished.empty()) return;  // this Enter belongs to the input method
    // With `lines` at 3, Enter submits once there are two line breaks; at 1 it always submits, at
    // 0 it always breaks the line.
    const bool full = lines > 0 && std::ranges::count(value, '\n') + 1 >= lines;
    full ? Submit() : Type("\n");
}

void TextInput::OnCompose(const std::string& sofar) {
    // Stays out of `value`, so `onChange` is not raised until the letters are typed.
    unfinished = sofar;
    Show();
}

void TextInput::OnFrame() {
    // Show resets `changedAt`, so the caret is visible for the first half second after a change.
    if (caret) caret->SetActive(std::fmod(Time::Real() - changedAt, BLINK_SECONDS) < BLINK_SECONDS / 2);
}

void TextInput::Show() {
    changedAt = Time::Real();
    if (!textLabel || !textLabel->GetNode()) return;
    const std::u32string composed = Text::ToCodePoints(unfinished);
    // Puts the composed letters into a copy at the caret; `value` itself stays as it is.
    const std::u32string letters = Text::ToCodePoints(value).insert(cursor, composed);
    const std::string typed = Text::FromCodePoints(letters);
    const bool hints = typed.empty() && !caret;
    // Without a label for the hint, the text label shows it, dimmed. Show sets the alpha both
    // ways, so it is full again once there is text or a caret.
    const bool hintsItself = hints && !hintLabel && !hintWords.empty();
    textLabel->SetText(hintsItself ? hintWords : typed);
    textLabel->GetNode()->alpha = hintsItself ? HINT_ALPHA : 1;
    if (textLabel->GetNode() != GetNode()) textLabel->GetNode()->SetActive(true);
    if (hintLabel) hintLabel->GetNode()->SetActive(hints);
    if (caret) ScrollToCaret(letters, cursor + static_cast<int>(composed.size()));
}

void TextInput::ScrollToCaret(const std::u32string& letters, int before) {
    // The caret stands before the visible part, so the search begins anew at the first letter.
    if (scrolled > before) scrolled = 0;
    while (true) {
        textLabel->SetText(Text::FromCodePoints(letters.substr(scrolled)));
        // A missing box means that the caret does not fit in the label. If a line has room for
        // places 0 to 10 and the caret is at 14, `scrolled` rises to 4 and the caret is drawn at
        // 10.
        if (scrolled == before || textLabel->CaretBox(before - scrolled)) break;
        scrolled = std::min(scrolled + ScrollStep(*textLabel), before);
    }
    caret->Get<Caret>()->letter = before - scrolled;
}
