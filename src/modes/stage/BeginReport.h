#pragma once

#include <map>
#include <string>

#include "net/operations/Stages.h"

namespace App::Game {

class GameMode;

// What the server must know to go on while the player is away, as the last stage load prepared it. Changed character
// texts gather here until a request takes them, and come back when that request fails.
class BeginReport {
public:
    using Req = Net::ScenarioBegin::Req;

    explicit BeginReport(const char* api) : api(api) {}

    // For the stage that the mode has just loaded. True when the party's HP or its return bonus has changed.
    bool Prepare(GameMode& mode, int playTime);

    // That the party knew of as the stage was loaded.
    int Carries() const { return prepared->carries; }

    // A request of its own, which no later load changes.
    Ref<Req> Take();
    void PutBack(const Req& failed);

    // True when the party has been changed since; the next request then names it.
    bool NoteParty();
    // True when there are stones, or somebody's gauge, of which no request has told.
    bool NoteFinds(int stones);

    // False once the party has gone home since.
    bool IsOfThisRun() const;

private:
    bool NoteStats();
    void NoteParams();

    const char* api;
    Ref<Req> prepared = Make<Req>(api);
    std::map<int, std::string> paramMap;  // each character's text as last seen
};

}  // namespace App::Game
