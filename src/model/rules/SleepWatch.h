#pragma once

#include <optional>

#include "core/enums/STORY_MAP.h"
#include "model/rules/SleepRules.h"
#include "net/operations/Sleeping.h"

namespace App::Game {

// What the party has done on a map where it sleeps, or would.
struct SleepMap {
    explicit SleepMap(int mapId);

    int mapId = Enum::STORY_MAP;
    int bestStage = 0;
    Ref<Net::Account::Reborn> lastRun = Make<Net::Account::Reborn>();  // an empty one where it has never been
};

// The minutes left of today's allowance, for a player who is awake.
int SleepMinutesLeft();

// Follows the player's own sleep by the clock: what it is worth so far.
class SleepWatch {
public:
    explicit SleepWatch(const Net::SleepGet::Ack& promise);

    // Reckons all from the beginning: the season of the guild has changed, or the game was away.
    void Reckon();
    // To be called often. True when the party has dreamt on.
    bool Follow();

    const SleepSpan& Span() const { return *span; }
    const SleepWalk& Walk() const { return *walk; }
    // Nothing more counts today.
    bool IsOver() const { return span->isFull || span->secondsLeftToday <= 0; }

private:
    const Net::SleepGet::Ack promise;
    std::optional<SleepSpan> span;
    std::optional<SleepWalk> walk;
    int64_t walkedMinutes = 0;
    int64_t seen = 0;  // the second at which it last looked
};

}  // namespace App::Game
