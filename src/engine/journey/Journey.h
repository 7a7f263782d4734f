#pragma once

#include <functional>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/journey/JourneyLine.h"

// The answer to an `expect`.
struct Finding {
    bool holds = false;
    std::string found;  // what is there, in words; shown when the line fails, with or without `no`
};

// What a journey plays on: the program, which can be started, stepped, and stopped to be started again.
class JourneyClient {
public:
    virtual ~JourneyClient() = default;

    // Starts the engine on the data folder, with nothing on the screen yet.
    virtual void Start() = 0;
    // Loads the scene with which the game begins.
    virtual void Begin() = 0;
    // One frame of 1/60 s.
    virtual void Step() = 0;
    virtual void Stop() = 0;
};

// Plays a script of taps, waits and expectations through the real touch path (docs/journeys.md). It knows the engine's
// own lines; higher floors teach it theirs before it plays. It outlives the engine, so what was taught survives a
// `restart`: look services up when called, do not capture them.
class Journey {
public:
    // Each gets the words that follow its own: for `expect sent API a=1` the check "sent" gets `API a=1`.
    using Command = std::function<void(const JourneyLine&)>;
    using Check = std::function<Finding(const JourneyLine&)>;
    using Value = std::function<double()>;

    // When a command may run: most need the game on the screen, but some prepare the world before the first scene
    // loads.
    enum class Needs { GAME, NOTHING };

    Journey(JourneyClient& client, std::string shotFolder);

    // `WORD ...`: throws JourneyFailure when it does not hold.
    void AddCommand(const std::string& word, Command command, Needs needs = Needs::GAME);
    // `expect WORD ...`, which brings `expect no WORD ...` and `until [no] WORD ... SECONDS` with it.
    void AddCheck(const std::string& word, Check check);
    // `expect value NAME >= 3`.
    void AddValue(const std::string& name, Value value);

    // Plays all lines, up to the first that fails. Returns the failure as "NAME:LINE: text of the line: what was there
    // instead", and leaves failure.png among the shots; returns the empty text when every line held.
    std::string Play(std::string_view script, const std::string& name);

    // For commands: let frames pass. All fail when an error reaches the log that no `expect error` names.
    void Step();
    void Wait(double seconds);
    void Until(const std::function<Finding()>& condition, double seconds);

    // For commands that bring an error about: as if an `expect error` line named it.
    void NameError(const std::string& text) { namedErrors.push_back(text); }

    // For commands that are made of other lines.
    void Do(const JourneyLine& line) { PlayLine(line); }

    // Writes the screen to NAME.png among the shots.
    void Shot(const std::string& name);

private:
    struct Entry {
        Command command;
        Needs needs;
    };

    using Lines = std::span<const std::string>;

    void AddOwnWords();
    void PlayLines(Lines lines, size_t firstNumber);
    void PlayBlock(const JourneyLine& head, Lines body, const std::function<void(Lines)>& play);
    void BeginGame();
    void PlayLine(const JourneyLine& line);
    Finding Examine(const JourneyLine& line);
    double ValueOf(const std::string& name) const;
    Finding CompareValue(const JourneyLine& line) const;
    Finding TakeError(const std::string& text);
    void FailOnErrors();
    void StartClient();

    JourneyClient& client;
    std::string shotFolder;
    std::map<std::string, Entry> commands;
    std::map<std::string, Check> checks;
    std::map<std::string, Value> values;
    std::map<std::string, double> noted;
    std::string scriptName, place;         // for the failure: "NAME:LINE: text of the line"
    bool begun = false;                    // a scene or template was asked for since the client started
    std::vector<JourneyLine> deviceLines;  // `size` and `language`, which hold over a restart
    std::vector<std::string> namedErrors;  // by the `expect error` lines of the script, and by commands
    std::vector<std::string> errors;       // logged, and not yet taken by such a line
    std::string unnamedError;
};
