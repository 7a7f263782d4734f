#pragma once

#include <map>
#include <string>

#include "net/operations/Stages.h"

namespace App::Game {

class GameMode;

// What the server must know to go on while the player is away: one record, which each stage load fills anew. A copy of
// it is sent. Changed character texts gather in it until they are answered.
class BeginReport {
public:
    using Req = Net::ScenarioBegin::Req;

    explicit BeginReport(const char* api) : record(Make<Req>(api)) {}

    // For the stage that the mode has just loaded. True when the party's HP or its return bonus has changed.
    bool Prepare(GameMode& mode, int playTime);
    // True when the party has been changed since; the record then names it.
    bool NoteParty();

    const Ref<Req> record;

private:
    bool NoteStats();
    void NoteParams();

    std::map<int, std::string> paramMap;  // each character's text as last seen
};

}  // namespace App::Game
