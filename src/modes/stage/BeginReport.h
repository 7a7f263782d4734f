#pragma once

#include <map>
#include <string>

#include "net/operations/Stages.h"

namespace App::Game {

class GameMode;

// What the server must know to go on while the player is away: one record, which each stage load fills anew. While it
// waits in the queue, it so tells of the later stage. Changed character texts gather here until a request takes them,
// and come back when that request fails.
class BeginReport {
public:
    using Req = Net::ScenarioBegin::Req;

    explicit BeginReport(const char* api) : api(api) {}

    // For the stage that the mode has just loaded. True when the party's HP or its return bonus has changed.
    bool Prepare(GameMode& mode, int playTime);

    // That the party knew of as the stage was loaded.
    int Carries() const { return record->carries; }

    // The record itself, or for what must be told beside it a copy that no later load changes.
    Ref<Req> Take(bool isCopy);
    void PutBack(const Req& failed);

    // True when the party has been changed since; the next request then names it.
    bool NoteParty();

private:
    bool NoteStats();
    void NoteParams();

    const char* api;
    Ref<Req> record = Make<Req>(api);
    Net::StringMap<std::string> changed;  // of the texts
    std::map<int, std::string> paramMap;  // each character's text as last seen
};

}  // namespace App::Game
