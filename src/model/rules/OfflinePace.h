#pragma once

namespace App::Data {

// How fast the party walks on while the player is away: a stage a minute and the bonuses, but no faster than a part of
// the last run's pace.
struct OfflinePace {
    OfflinePace();  // of the map being played
    OfflinePace(float bonus, float stagesPerMinuteOfLastRun);

    float StagesPerMinute() const;
    // No further bonus would help.
    bool IsHighest() const;

    float bonus = 0;                 // as a share
    float ofLastRun = 0, least = 0;  // the limit is the higher one
};

}  // namespace App::Data
