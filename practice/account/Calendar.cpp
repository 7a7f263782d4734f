#include "practice/account/Calendar.h"

#include "core/enums/GUILD_SEASON_STATE.h"
#include "engine/base/Numbers.h"
#include "tables/Tables.h"
#include "tables/rows/CMimicEvent.h"

namespace Practice {

Ref<Guild::Season> CurrentSeason() {
    using enum GUILD_SEASON_STATE;
    const auto minutes = Table::Reader().MimicEvent.Values().at(0);
    const int64_t length = minutes.Period() * 60;
    const int64_t firstMonday = Global::CUtils::ToSecs(LocalTime(2020, 1, 6));
    const int64_t past = Divide(std::max<int64_t>(0, Now() - firstMonday), length);

    const auto season = Make<Guild::Season>();
    season->idx = static_cast<int>(past) + 1;
    season->begin = firstMonday + past * length;
    season->mimic = season->begin + minutes.Mimic() * 60;
    season->end = season->mimic + minutes.GoldenBell() * 60;
    season->next = season->begin + length;
    season->state = static_cast<int>(Now() < season->mimic ? COLLECT : Now() < season->end ? CALCULATING : REWARD);
    return season;
}

}  // namespace Practice
