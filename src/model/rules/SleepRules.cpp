/*
 * Works out what a sleep earns and what its bonus costs. SleepSpan splits the time since the
 * beginning into minutes that count and minutes that do not, day by day. SleepWalk replays the
 * counted minutes as runs through the stages, collecting boxes and ore, and hands the outcome to
 * SleepBonus, which prices the steps and mixes plain and raised rewards. Single-precision products
 * and the places where they are rounded affect the amounts, so regrouping a formula can change a
 * result.
 */
#include "model/rules/SleepRules.h"

#include <cmath>

#include "core/enums/STORY_MAP.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "tables/Tables.h"

namespace App::Game {
namespace {

constexpr int64_t MINUTE = 60, DAY = 1440;  // in seconds, in minutes

int64_t Allowance() {
    return Table::ConstInt("Sleep_AvailableTime_Default");
}
int64_t Limit() {
    return Table::ConstInt("Sleep_InSleepTime_Max");
}

void AddOne(StringMap<int>& counts, int64_t key, int amount = 1) {
    counts.Set(key, counts.GetOr(key) + amount);
}

// The karma that the client shows as a whole number: halves go to the even neighbour.
BigInteger Rounded(float karma) {
    // Converting a float outside the range of int64_t is undefined, so larger amounts go to
    // BigInteger directly.
    constexpr float BEYOND_INT64 = 9.2e18f;
    return karma < BEYOND_INT64 ? BigInteger(static_cast<int64_t>(std::nearbyint(karma))) : BigInteger(karma);
}

// Seasons are alike, and the party may sleep from one into the next.
bool IsOreDay(const Net::Guild::Season& season, int64_t time) {
    const int64_t length = season.end - season.begin;
    if (length < 1) return false;
    // The second modulo keeps the result positive for times before the season. With begin 1000,
    // end 1700 and mimic 1500, time 2500 lies 100 into a season and has ore; time 900 lies 600
    // into one and has none.
    const int64_t past = ((time - season.begin) % length + length) % length;
    return 0 < past && past < season.mimic - season.begin;
}

}  // namespace

bool HoldsOre(TBL::Data::CSleepRewardOre vein, int stage) {
    // A negative StageMax means no upper end. From stage 10 with every 5th stage, ore lies at 10,
    // 15, 20 and so on.
    const bool inRange = stage >= vein.StageMin() && (vein.StageMax() < 0 || stage <= vein.StageMax());
    return inRange && vein.EverynStage() > 0 && (stage - vein.StageMin()) % vein.EverynStage() == 0;
}

int SleepStageLimit(int bestStage) {
    return RoundToInt(static_cast<float>(bestStage) * Table::Const("STAGE_PROGRESS_PAR2"));
}

SleepSpan::SleepSpan(const Net::Sleep& sleep, int64_t now) {
    minutes = std::max<int64_t>(0, (now - sleep.begin) / MINUTE);
    // Minutes already used on the day the sleep began reduce that day's allowance only; later days
    // get the full one.
    const int64_t firstAllowance = std::max<int64_t>(0, Allowance() - sleep.useTime);
    SplitByDay(sleep, now, firstAllowance);
    TellTimes(sleep, now, firstAllowance);
}

void SleepSpan::Count(int64_t countedMinutes, int64_t skippedMinutes) {
    counted += countedMinutes;
    skipped += skippedMinutes;
    countedByDay.push_back(countedMinutes);
    skippedByDay.push_back(skippedMinutes);
}

void SleepSpan::SplitByDay(const Net::Sleep& sleep, int64_t now, int64_t firstAllowance) {
    const LocalTime begin = Global::CUtils::ToLocalTime(sleep.begin), end = Global::CUtils::ToLocalTime(now);
    const int64_t days = (end.Date().Seconds() - begin.Date().Seconds()) / LocalTime::secondsPerDay;
    if (days < 1) {
        Count(std::min(minutes, firstAllowance), std::max<int64_t>(0, minutes - firstAllowance));
        secondsToday = counted * MINUTE;
        return;
    }

    // Minutes up to the first midnight. A sleep from 22:00 has 120 of them.
    const int64_t firstDay = (begin.Date().AddDays(1).Seconds() - begin.Seconds()) / MINUTE;
    Count(std::min(firstDay, firstAllowance), std::max<int64_t>(0, firstDay - firstAllowance));
    for (int64_t day = 1; day < days; ++day) {
        // With an allowance of 480 and a limit of 1000, a first day of 120 is followed by 480 and
        // then by the 400 still free, which ends the split.
        const int64_t countedMinutes = std::min(Limit() - counted, Allowance());
        Count(countedMinutes, DAY - countedMinutes);
        if (counted < Limit()) continue;
        skipped = minutes - Limit();
        isFull = true;
        return;
    }

    const int64_t today = (end.Seconds() - end.Date().Seconds()) / MINUTE;
    const int64_t room = std::max<int64_t>(0, Limit() - counted);
    const int64_t countedMinutes = std::min({today, room, Allowance()});
    // If the limit leaves less room than a day's allowance, the uncounted minutes enter the total
    // below but not the day's entry.
    Count(countedMinutes, room >= Allowance() ? today - countedMinutes : 0);
    if (room < Allowance()) skipped += today - countedMinutes;
    secondsToday = countedMinutes * MINUTE;
}

void SleepSpan::TellTimes(const Net::Sleep& sleep, int64_t now, int64_t firstAllowance) {
    const int64_t allowance = (countedByDay.size() == 1 ? firstAllowance : Allowance()) * MINUTE;
    // The seconds of the minute that is not full yet.
    const int64_t running = now - sleep.begin - minutes * MINUTE;
    int64_t runningCounted = 0;
    isFull |= counted >= Limit();
    if (isFull) {
        secondsLeftToday = allowance - secondsToday;
    } else {
        secondsLeftToday = std::max<int64_t>(0, allowance - running - secondsToday);
        // The running seconds count only as far as the allowance reaches: with 600 allowed, 540
        // used and 30 running, 30 are left and 30 count; with 600 used, none do.
        runningCounted = allowance - secondsToday - secondsLeftToday;
    }
    secondsCounted = counted * MINUTE + runningCounted;
    isFull |= secondsCounted >= Limit() * MINUTE;
    if (isFull) secondsCounted = Limit() * MINUTE;
}

// terms is declared before stageLimit and so is filled first; swapping the members would read it
// too early.
SleepWalk::SleepWalk(Terms of) : terms(std::move(of)), stageLimit(SleepStageLimit(terms.bestStage)) {
    mostReturns = Table::ConstInt("Sleep_Reborn_Max");
    // Avoids dividing by 0 below, and spares a map without progress the need for a pace. With any
    // other limit, pace must be set.
    if (stageLimit == 0) return;
    const float farthest = terms.pace->stagePerMin * static_cast<float>(Limit());
    mostReturns = std::min(mostReturns, ToInt(farthest / static_cast<float>(stageLimit)));
}

void SleepWalk::Walk(const SleepSpan& span) {
    returns = 0;
    stage = 1;
    reached = 0;
    boxes.Clear();
    boxesOfLastRun.Clear();
    ore.Clear();
    clock = terms.begin;
    // Set before the walk, because karma is paid for counted minutes even after the last allowed
    // return ends the walk.
    countedMinutes = span.counted;
    for (size_t day = 0; day < span.countedByDay.size(); ++day) {
        for (int64_t minute = 0; minute < span.countedByDay[day]; ++minute)
            if (!Step()) return;
        // Skipped minutes bring no progress, but they move the clock by which the ore season is
        // judged.
        clock += span.skippedByDay[day] * MINUTE;
    }
}

void SleepWalk::WalkMinute() {
    ++countedMinutes;
    // Once the walk is over, a further minute adds to the karma alone.
    if (returns <= mostReturns) Step();
}

// False when the party has returned once more than it may: it stays where it is.
bool SleepWalk::Step() {
    const auto goal = static_cast<float>(terms.returnStage);
    clock += MINUTE;
    isInSeason = true;
    reached += terms.pace->stagePerMin;
    // What goes beyond the goal starts the next run. With goal 100 and pace 3, a party at 99
    // reaches 102: it passes the stages below 100, returns, and goes on from 2.
    const float excess = reached - goal;
    reached = std::min(reached, goal);
    for (; static_cast<float>(stage) < reached; ++stage) PassStage();
    if (reached < goal) return true;

    // Leaves before the clearing, so the boxes of the last run stay known. Returns() hides the one
    // return too many.
    if (++returns > mostReturns) return false;
    boxesOfLastRun.Clear();
    for (stage = 0; stage < ToInt(excess); ++stage) FindBox();
    reached = excess;
    return true;
}

void SleepWalk::PassStage() {
    FindBox();
    FindOre();
}

void SleepWalk::FindBox() {
    const Ref<Net::Sleep::Reward> reward = terms.boxes.GetOr(stage);
    if (!reward || reward->b < 1) return;
    AddOne(boxes, reward->b);
    AddOne(boxesOfLastRun, reward->b);
}

void SleepWalk::FindOre() {
    isInSeason = terms.season && IsOreDay(*terms.season, clock);
    if (!isInSeason) return;
    // Several veins may match the same stage, and each adds its whole list of rewards.
    for (const auto [id, row] : Table::Reader().SleepRewardOre) {
        if (!HoldsOre(row, stage)) continue;
        for (int i = 0; i < row.RewardIDLength(); ++i) AddOne(ore, row.RewardID(i), row.RewardCount(i));
    }
}

BigInteger SleepWalk::Karma() const {
    const float part = Table::Const("Sleep_EXPReward_Default"), rate = Table::Const("SleepMode_Reborn_Rate");
    const float perMinute = terms.pace->karmaPerMin;
    const float karma = part * ((terms.karmaBonus + 1) * ((perMinute * static_cast<float>(countedMinutes)) * rate));
    // The cap leaves out the stat's bonus. At 10 a minute, rate 0.5, part 1 and limit 480 it is
    // 2400, so a full sleep with a bonus of 0.2 gets that and not 2880.
    const BigInteger most = BigInteger(Limit()) * BigInteger(perMinute) * BigInteger(rate) * BigInteger(part);
    return std::min(Rounded(karma), BigInteger(most.ToNet()));
}

SleepBonus SleepWalk::Bonus() const {
    return {Karma(), Returns(), boxes, boxesOfLastRun};
}

int SleepBonus::MostSteps() const {
    return karma > 0 || boxes.Size() > 0 ? returns + 1 : 0;
}

int SleepBonus::StepsAt(float slider) const {
    return RoundToInt(slider * static_cast<float>(MostSteps()));
}

Data::DoublingPrice SleepBonus::Price() const {
    return Data::PriceOfDoubling(karma, Enum::STORY_MAP);
}

SleepBonus::Bill SleepBonus::BillFor(int steps, const BigInteger& tickets, const BigInteger& diamonds) const {
    // Compared before the conversion, so a huge ticket count is not squeezed into an int. Five
    // steps at 20 diamonds with 3 tickets cost 3 tickets and 40 diamonds.
    const int paid = tickets < steps ? tickets.IntValue() : steps;
    const int64_t rest = int64_t{steps - paid} * Price().Now();
    return {paid, rest, diamonds >= rest};
}

BigInteger SleepBonus::KarmaWith(int steps) const {
    // No steps means share 0, which also avoids dividing by 0 when there is nothing to buy.
    const float share = steps > 0 ? static_cast<float>(steps) / static_cast<float>(MostSteps()) : 0;
    const auto all = static_cast<float>(karma.ToDouble());
    // Both parts are rounded on their own. For 1000 karma, 1 of 4 steps and a factor of 2, this is
    // 750 + 500 = 1250.
    return Rounded(all * (1 - share)) + Rounded(Table::Const("Sleep_EXPReward_Bonus") * (all * share));
}

StringMap<int> SleepBonus::BoxesWith(int steps) const {
    const float factor = Table::Const("Sleep_BoxReward_Bonus");
    const auto mix = [factor](int count, float share) {
        const auto all = static_cast<float>(count);
        return ToInt(factor * (all * share)) + ToInt(all * (1 - share));
    };
    StringMap<int> won;
    for (const auto& [box, count] : boxes) {
        const int ofTheLastRun = boxesOfLastRun.GetOr(box), ofRunsThatEnded = count - ofTheLastRun;
        int total;
        // Without a return there is at most one step, so the step count is itself the share.
        if (returns == 0)
            total = mix(count, static_cast<float>(steps));
        else if (steps == MostSteps())
            total = mix(ofTheLastRun, 1) + mix(ofRunsThatEnded, 1);
        else
            total = mix(ofRunsThatEnded, static_cast<float>(steps) / static_cast<float>(returns)) + ofTheLastRun;
        won.Set(box, total);
    }
    return won;
}

}  // namespace App::Game
