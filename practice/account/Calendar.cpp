#include "practice/account/Calendar.h"

#include "core/enums/GUILD_SEASON_STATE.h"

namespace Practice {

Ref<Guild::Season> CurrentSeason() {
    constexpr int64_t WEEK = 7 * LocalTime::secondsPerDay;
    const int64_t firstMonday = Global::CUtils::ToSecs(LocalTime(2020, 1, 6));
    const int64_t weeks = std::max<int64_t>(0, Now() - firstMonday) / WEEK;

    const auto season = Make<Guild::Season>();
    season->idx = static_cast<int>(weeks) + 1;
    season->begin = firstMonday + weeks * WEEK;
    season->end = season->mimic = season->next = season->begin + WEEK;
    season->state = static_cast<int>(GUILD_SEASON_STATE::COLLECT);
    return season;
}

}  // namespace Practice
