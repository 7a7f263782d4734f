#pragma once

#include <cstdint>
#include <vector>

#include "model/rules/DoublingPrice.h"
#include "net/protocol/StringMap.h"
#include "net/records/Account.h"
#include "net/records/Guild.h"
#include "net/records/Sleep.h"
#include "tables/rows/CSleepRewardOre.h"

// What a sleep is worth: the screens promise it and the practice server pays it.
namespace App::Game {

using Net::StringMap;

// Whether a sleeping party finds this ore at the stage.
bool HoldsOre(TBL::Data::CSleepRewardOre vein, int stage);
// How far a sleeping party gets on a map, by the best stage ever reached there.
int SleepStageLimit(int bestStage);

// Which minutes of a sleep count. Each of the server's days has an allowance, and the whole sleep a limit.
struct SleepSpan {
    SleepSpan(const Net::Sleep& sleep, int64_t now);

    std::vector<int64_t> countedByDay, skippedByDay;  // minutes
    int64_t minutes = 0;                              // full ones, since it began
    int64_t counted = 0, skipped = 0;
    int64_t secondsToday = 0;  // of those that count

    int64_t secondsLeftToday = 0;  // of the allowance, with the minute that runs
    int64_t secondsCounted = 0;    // with the minute that runs
    bool isFull = false;           // the limit is reached

private:
    void Count(int64_t countedMinutes, int64_t skippedMinutes);
    void SplitByDay(const Net::Sleep& sleep, int64_t now, int64_t firstAllowance);
    void TellTimes(const Net::Sleep& sleep, int64_t now, int64_t firstAllowance);
};

struct SleepBonus;

// The runs that the party dreams: from the first stage to the one where it returns, and again.
class SleepWalk {
public:
    struct Terms {
        int64_t begin = 0;
        int bestStage = 0;               // ever, on the map
        int returnStage = 0;             // the SleepGet reply's maxLv
        Net::Sleep::Rewards boxes;       // its first map
        Ref<Net::Account::Reborn> pace;  // of the last run on the map
        float karmaBonus = 0;            // the stat SLEEP_KARMA
        Ref<Net::Guild::Season> season;  // none without a guild
    };

    explicit SleepWalk(Terms terms);

    // From the beginning, and one minute more.
    void Walk(const SleepSpan& span);
    void WalkMinute();

    int StageLimit() const { return stageLimit; }
    int MostReturns() const { return mostReturns; }
    int Returns() const { return std::min(returns, mostReturns); }
    int Stage() const { return stage; }
    bool IsOver() const { return returns > mostReturns; }  // only karma is still to come
    BigInteger Karma() const;
    SleepBonus Bonus() const;

    StringMap<int> boxes, ore;
    bool isInSeason = true;  // by the last stage that was passed

private:
    bool Step();
    void PassStage();
    void FindBox();
    void FindOre();

    Terms terms;
    int stageLimit, mostReturns;
    int stage = 1;
    float reached = 0;
    int returns = 0;
    StringMap<int> boxesOfLastRun;
    int64_t clock = 0;
    int64_t countedMinutes = 0;
};

// The bonus that a waking player may buy in steps: one for each run, the last for the one that was not finished. None
// for a sleep that has brought nothing.
struct SleepBonus {
    // Tickets pay first, then diamonds.
    struct Bill {
        int tickets = 0;
        int64_t diamonds = 0;
        bool isCovered = true;
    };

    BigInteger karma;
    int returns = 0;
    StringMap<int> boxes;  // all
    StringMap<int> boxesOfLastRun;

    int MostSteps() const;
    int StepsAt(float slider) const;    // the nearest to that share of the way
    Data::DoublingPrice Price() const;  // of one step, in diamonds
    Bill BillFor(int steps, const BigInteger& tickets, const BigInteger& diamonds) const;
    BigInteger KarmaWith(int steps) const;
    StringMap<int> BoxesWith(int steps) const;
};

}  // namespace App::Game
