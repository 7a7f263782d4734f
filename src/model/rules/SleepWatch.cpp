/*
 * Keeps the reckoning of the running sleep up to date for a screen. Reckon builds the span and the
 * walk from the user's sleep, map record and stats, and leaves walkedMinutes at the minutes
 * already walked. Follow then adds only the new ones, and its result tells the caller whether the
 * walk was brought forward.
 */
#include "model/rules/SleepWatch.h"

#include "core/enums/STATS.h"
#include "core/time/CUtils.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "tables/Tables.h"

namespace App::Game {

using Global::Data::User;

// Numbers below the story map's are taken as the story map.
SleepMap::SleepMap(int id) : mapId(std::max(id, Enum::STORY_MAP)) {
    if (mapId == Enum::STORY_MAP) {
        bestStage = User().ScenarioMaxLv();
        lastRun = User().ScenarioReborn();
    } else if (const Ref<Net::Account::Map> planet = User().GetMapData(mapId)) {
        bestStage = planet->maxLv;
        // A planet without a finished record leaves lastRun at its default.
        if (planet->reborn) lastRun = planet->reborn;
    }
}

int SleepMinutesLeft() {
    return std::max(0, Table::ConstInt("Sleep_AvailableTime_Default") - User().Sleep()->useTime);
}

SleepWatch::SleepWatch(const Net::SleepGet::Ack& promise) : promise(promise) {
    Reckon();
}

void SleepWatch::Reckon() {
    const Net::Sleep& sleep = *User().Sleep();
    const SleepMap map(sleep.mapID);
    seen = Global::Utils().Secs();
    span.emplace(sleep, seen);
    walk.emplace(SleepWalk::Terms{.begin = sleep.begin,
                                  .bestStage = map.bestStage,
                                  .returnStage = promise.maxLv,
                                  .boxes = promise.rewards.empty() ? Net::Sleep::Rewards() : promise.rewards.front(),
                                  .pace = map.lastRun,
                                  .karmaBonus = User().GetPlayerStats()[Enum::STATS::SLEEP_KARMA],
                                  .season = User().Guild() > 0 ? Global::Data::Guild().Season : nullptr});
    walk->Walk(*span);
    walkedMinutes = span->counted;
}

bool SleepWatch::Follow() {
    // The previous time is needed to notice a new day or a new refresh step.
    const int64_t now = Global::Utils().Secs(), before = std::exchange(seen, now);
    // What did not count yesterday has moved the season's clock.
    if (!Global::CUtils::IsEqualDate(Global::CUtils::ToLocalTime(before), Global::CUtils::ToLocalTime(now))) {
        Reckon();
        return true;
    }
    const Net::Sleep& sleep = *User().Sleep();
    span.emplace(sleep, now);
    // At least 1, since it is a divisor below.
    const int64_t step = std::max(1, Table::ConstInt("SleepMode_Refresh_Time"));
    // Steps are counted from the start of the sleep: with a step of 10, going from second 19 to 21
    // crosses one. Minutes passed over here are not lost, because walkedMinutes stays behind until
    // the next update.
    if ((now - sleep.begin) / step == (before - sleep.begin) / step || walkedMinutes >= span->counted) return false;
    for (; walkedMinutes < span->counted; ++walkedMinutes) walk->WalkMinute();
    return true;
}

}  // namespace App::Game
