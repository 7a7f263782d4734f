/*
 * Plays a script of lines against a client and tells the first failure as text, or nothing when
 * all went well. The first word of a line picks a command from a table; `expect` and `until` pick
 * a check from another, and checks may ask for named values. Blocks are played by recursion over
 * spans of the same lines. Time passes frame by frame in Step, failures travel as exceptions up to
 * Play, and `begun` tells whether the game must still be begun before a line that needs it.
 */
#include "engine/journey/Journey.h"

#include <filesystem>
#include <iostream>

#include "engine/audio/Audio.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/content/Preview.h"
#include "engine/content/Scenes.h"
#include "engine/draw/Display.h"
#include "engine/draw/Screen.h"
#include "engine/journey/PictureCheck.h"
#include "engine/journey/ScreenLines.h"
#include "engine/scene/Loop.h"
#include "engine/system/Device.h"

namespace {
const std::map<std::string, std::function<bool(double, double)>> COMPARISONS = {
    {"=", std::equal_to()},    {"==", std::equal_to()}, {"!=", std::not_equal_to()}, {"<", std::less()},
    {"<=", std::less_equal()}, {">", std::greater()},   {">=", std::greater_equal()}};

template <class Map>
const auto& Known(const Map& map, const std::string& word, std::string_view what) {
    if (const auto found = map.find(word); found != map.end()) return found->second;
    std::vector<std::string> words;
    for (const auto& entry : map) words.push_back(entry.first);
    throw JourneyFailure(Text::Format("there is no {0} \"{1}\"; there are: {2}", what, word, Text::Join(words, " ")));
}

bool Names(const std::string& text, const std::string& error) {
    return MatchesPattern(error, "*" + text + "*");
}

// Read ahead of the play, so that the log listener can tell expected errors from others. `until
// error foo 5` gives "foo", as the last word is the time. An `expect no error` names nothing.
std::vector<std::string> NamedErrors(const std::vector<std::string>& lines) {
    std::vector<std::string> texts;
    for (const std::string& text : lines) {
        try {
            const JourneyLine line(text);
            if (line.Is(1, "error") && (line.Is(0, "expect") || line.Is(0, "until")))
                texts.push_back(line.Without(2, line.Is(0, "until")).Joined());
        } catch (const JourneyFailure&) {
            // It fails when its turn comes.
        }
    }
    return texts;
}

bool OpensBlock(const JourneyLine& line) {
    return line.Is(0, "repeat") || line.Is(0, "if") || line.Is(0, "each");
}

// The lines before the `end` that closes the block which these lines begin.
std::span<const std::string> BodyOf(std::span<const std::string> lines) {
    // The head is already behind, hence 1. An inner `if` takes the depth to 2 and its `end` back
    // to 1; the next `end` makes 0 and is not part of the body.
    int depth = 1;
    for (size_t i = 0; i < lines.size(); ++i) {
        const JourneyLine line(lines[i]);
        depth += OpensBlock(line) - line.Is(0, "end");
        if (depth == 0) return lines.first(i);
    }
    throw JourneyFailure("its `end` is missing");
}

void SetUpDevice(const JourneyLine& line) {
    if (line.Is(0, "size"))
        Screen::SetSize(static_cast<int>(line.Number(1)), static_cast<int>(line.Number(2)));
    else
        Device::Inst().facts.systemLanguage = line.Word(1);
}

long FramesOf(double seconds) {
    return std::lround(seconds / Loop::FRAME_SECONDS);
}
}  // namespace

Journey::Journey(JourneyClient& client, std::string shotFolder) : client(client), shotFolder(std::move(shotFolder)) {
    AddOwnWords();
    AddScreenLines(*this);
}

void Journey::AddCommand(const std::string& word, Command command, Needs needs) {
    commands[word] = {std::move(command), needs};
}

// A check taught again replaces the earlier one, as Play does with `picture` for each script.
void Journey::AddCheck(const std::string& word, Check check) {
    checks[word] = std::move(check);
}

void Journey::AddValue(const std::string& name, Value value) {
    values[name] = std::move(value);
}

void Journey::AddOwnWords() {
    using Line = const JourneyLine&;
    AddCommand("wait", [this](Line line) { Wait(line.Number(0)); });
    AddCommand("shot", [this](Line line) { Shot(line.Word(0)); });
    AddCommand("note", [this](Line line) {
        for (const std::string& name : line.words) noted[name] = ValueOf(name);
    });
    AddCommand("tell", [this](Line line) {
        for (const std::string& name : line.words) std::cout << name << ' ' << ValueOf(name) << "  ";
        std::cout << std::endl;
    });
    // A time of 0 means one look and no frame stepped.
    AddCommand("expect", [this](Line line) { Until([&] { return Examine(line); }, 0); });
    AddCommand("until", [this](Line line) {
        Until([&] { return Examine(line.Without(0, 1)); }, line.Number(line.Count() - 1));
    });

    // These run without BeginGame before them, since they choose what is shown or may come ahead
    // of it.
    const auto prepare = [this](const std::string& word, Command command) {
        AddCommand(word, std::move(command), Needs::NOTHING);
    };
    prepare("scene", [this](Line line) {
        begun = true;
        Scenes::Load(line.Word(0));
        Step();
    });
    prepare("template", [this](Line line) {
        if (std::exchange(begun, true)) throw JourneyFailure("a template is shown first of all, or after `restart`");
        Preview::Show(line.Word(0));
        Preview::UseSampleTexts(Device::Inst().facts.systemLanguage == "Korean");
        Step();
    });
    prepare("restart", [this](Line) {
        client.Stop();
        StartClient();
    });
    for (const std::string word : {"size", "language"})
        prepare(word, [this, word](Line line) {
            // The word is put back in front and the line kept, so that StartClient can repeat it:
            // after `restart` the size and language are set again.
            SetUpDevice(deviceLines.emplace_back(word + " " + line.Joined()));
            if (begun) Step();
        });

    AddCheck("value", [this](Line line) { return CompareValue(line); });
    AddCheck("error", [this](Line line) { return TakeError(line.Joined()); });
    AddCheck("scene", [](Line line) {
        return Finding{Scenes::ActiveName() == line.Word(0), "the scene is \"" + Scenes::ActiveName() + "\""};
    });
    AddCheck("heard", [](Line line) {
        constexpr size_t LATEST = 30;
        const auto& sounds = Audio::Record();
        const auto latest = sounds.end() - static_cast<std::ptrdiff_t>(std::min(LATEST, sounds.size()));
        const bool isAmong = std::any_of(latest, sounds.end(),
                                         [&](const auto& each) { return MatchesPattern(each.clip, line.Word(0)); });
        return Finding{isAmong, sounds.empty() ? "nothing was heard" : "the latest was " + sounds.back().clip};
    });
    AddCheck("quit", [](Line) { return Finding{Loop::IsQuitting(), Loop::IsQuitting() ? "it quits" : "it runs on"}; });
    AddValue("fps", [] { return Loop::FrameRate(); });
}

std::string Journey::Play(std::string_view script, const std::string& name) {
    const std::vector<std::string> lines = Text::Split(script, '\n');
    // Must come before StartClient, whose listener sorts errors by this list.
    namedErrors = NamedErrors(lines);
    // For a script "menu.txt", `picture title` is compared with "menu.title.png".
    AddCheck("picture", [stem = std::filesystem::path(name).replace_extension().string()](const JourneyLine& line) {
        return LooksLike(stem + "." + line.Word(0) + ".png");
    });
    place = scriptName = name;
    std::string failure;
    try {
        StartClient();
        PlayLines(lines, 1);
    } catch (const std::exception& error) {
        failure = place + ": " + error.what();
        Guard("picture of the failure", [this] { Shot("failure"); });
    }
    client.Stop();
    // An exception logged after the last check, such as while stopping, still fails the script.
    if (failure.empty() && !unnamedError.empty()) failure = name + ": at the end: " + unnamedError;
    return failure;
}

void Journey::StartClient() {
    client.Start();
    begun = false;
    // Repeated in their old order, so that the last size or language wins.
    for (const JourneyLine& line : deviceLines) SetUpDevice(line);
    // The listener only collects; FailOnErrors throws later, outside the logging call. Named
    // errors wait for TakeError, the first unnamed exception is kept, and plain errors that no
    // line names pass.
    Log::Listeners().Add([this](const std::string& message, const std::string&, LogType type) {
        if (type != LogType::Exception && type != LogType::Error) return;
        if (std::ranges::any_of(namedErrors, [&](const std::string& text) { return Names(text, message); }))
            errors.push_back(message);
        else if (type == LogType::Exception && unnamedError.empty())
            unnamedError = "an exception reached the log: " + message;
    });
}

void Journey::PlayLines(Lines lines, size_t firstNumber) {
    for (size_t i = 0; i < lines.size(); ++i) {
        const std::string here = Text::Format("{0}:{1}: {2}", scriptName, firstNumber + i, Text::Trim(lines[i]));
        place = here;
        const JourneyLine line(lines[i]);
        if (!OpensBlock(line)) {
            PlayLine(line);
            continue;
        }
        const Lines body = BodyOf(lines.subspan(i + 1));
        PlayBlock(line, body, [&](Lines round) {
            PlayLines(round, firstNumber + i + 1);
            // Back to the head, whose goal may be examined next and fail.
            place = here;
        });
        // Passes the body and its `end`; the loop's own step goes to the line after.
        i += body.size() + 1;
    }
}

void Journey::PlayBlock(const JourneyLine& head, Lines body, const std::function<void(Lines)>& play) {
    if (head.Is(0, "each")) {
        for (const std::string& word : head.Without(1).words) {
            std::vector<std::string> round(body.begin(), body.end());
            for (size_t i = 0; i < round.size(); ++i) {
                // The head of an inner `each` still takes the outer word; only its body is passed
                // over.
                round[i] = Text::Replace(round[i], "$", word);
                // In a block like this one `$` stands for the words of that block.
                if (JourneyLine(round[i]).Is(0, "each")) i += BodyOf(Lines(round).subspan(i + 1)).size();
            }
            play(round);
        }
        return;
    }
    const bool hasGoal = head.Is(2, "until");
    // These look at the game, so it must run. A plain `repeat` leaves that to its lines, as a
    // `template` among them would fail once the game has begun.
    if (head.Is(0, "if") || hasGoal) BeginGame();
    if (head.Is(0, "if")) {
        if (Examine(head.Without(1)).holds) play(body);
        return;
    }
    // `repeat 3` plays at 3, 2 and 1 and ends at 0. A goal is examined before each round and once
    // after the last, and the line fails there if it still does not hold.
    for (int rounds = static_cast<int>(head.Number(1));; --rounds) {
        const Finding goal = hasGoal ? Examine(head.Without(3)) : Finding{rounds <= 0, ""};
        if (goal.holds) return;
        if (rounds <= 0) throw JourneyFailure(goal.found);
        play(body);
    }
}

void Journey::BeginGame() {
    // Does nothing once a scene, a template or an earlier line has begun the game.
    if (std::exchange(begun, true)) return;
    client.Begin();
    Step();
}

void Journey::PlayLine(const JourneyLine& line) {
    if (line.Count() == 0) return;
    const Entry& entry = Known(commands, line.Word(0), "line");
    if (entry.needs == Needs::GAME) BeginGame();
    entry.command(line.Without(1));
    FailOnErrors();
}

Finding Journey::Examine(const JourneyLine& line) {
    // As a number, `denied` shifts the words by one: in `no heard bell` the check is word 1 and
    // gets the rest from 2. What was found is told unchanged.
    const bool denied = line.Is(0, "no");
    Finding finding = Known(checks, line.Word(denied), "thing to expect")(line.Without(denied + 1));
    finding.holds = finding.holds != denied;
    return finding;
}

// One that was taught, or what the screen says.
double Journey::ValueOf(const std::string& name) const {
    constexpr std::string_view SHOWN = "shown:";
    return name.starts_with(SHOWN) ? SumOfNumbers(name.substr(SHOWN.size())) : Known(values, name, "value")();
}

// `noted` alone is the value's own note.
Finding Journey::CompareValue(const JourneyLine& line) const {
    const double value = ValueOf(line.Word(0));
    const bool wasNoted = line.Is(2, "noted");
    // `gold > noted` compares with the note of gold, `gold > noted silver` with that of silver. A
    // name without a note throws.
    const double other = wasNoted ? Known(noted, line.Word(line.Count() > 3 ? 3 : 0), "noted value") : line.Number(2);
    return {Known(COMPARISONS, line.Word(1), "comparison")(value, other),
            Text::Format(wasNoted ? "{0} is {1} and was {2}" : "{0} is {1}", line.Word(0), value, other)};
}

Finding Journey::TakeError(const std::string& text) {
    // Matching errors are used up, so a second line of the kind needs one logged anew.
    const bool logged = std::erase_if(errors, [&](const std::string& error) { return Names(text, error); }) > 0;
    return {logged, logged ? "it was logged" : "no such error was logged"};
}

void Journey::FailOnErrors() {
    if (!unnamedError.empty()) throw JourneyFailure(unnamedError);
}

void Journey::Step() {
    client.Step();
    // Checked at each frame, so a long wait ends at the frame where the exception came.
    FailOnErrors();
}

void Journey::Wait(double seconds) {
    for (long frames = FramesOf(seconds); frames > 0; --frames) Step();
}

void Journey::Until(const std::function<Finding()>& condition, double seconds) {
    // Three frames mean four looks: one before each and one after the last, whose finding goes
    // into the failure.
    for (long frames = FramesOf(seconds);; --frames) {
        const Finding finding = condition();
        if (finding.holds) return;
        if (frames <= 0) throw JourneyFailure(finding.found);
        Step();
    }
}

void Journey::Shot(const std::string& name) {
    // The name goes straight into the path, and only `shotFolder` itself is created here.
    if (name.find('/') != name.npos) throw JourneyFailure("the name of a shot has no folders");
    std::filesystem::create_directories(shotFolder);
    Display::SavePng(shotFolder + "/" + name + ".png");
}
