#pragma once

#include "practice/account/Calendar.h"
#include "practice/society/Standings.h"

namespace Practice {

// The first row of a reward table whose range of places holds this one, else the last row.
template <class TABLE>
auto BandOf(const TABLE& bands, int place, size_t entries) {
    constexpr int BY_PLACE = 1;
    for (const auto [idx, row] : bands)
        if (place <= row.Rank() * (row.RankType() == BY_PLACE ? 1 : static_cast<float>(entries))) return row;
    return bands.Values().back();
}

// Rewards for the places of a day. They are fetched on the day after; what is left then comes by mail.
namespace DayReward {

LocalTime Yesterday();

// The player's place in that day's list, and how many stood there.
struct Place {
    int place = 0;
    size_t entries = 0;
};
Place PlaceOn(const Player& player, LocalTime day, const Standings::Score& score);

void SendForgotten(Player& player, RankingReward& reward);

// Plans DUE for the two midnights after a run, once its last requests are there: at the second it is too late to fetch
// the reward.
template <class DUE>
void Plan(Player& player) {
    const LocalTime today = Global::Utils().ToLocalTime().Date();
    for (const int days : {1, 2})
        player.Plan(Global::CUtils::ToSecs(today.AddDays(days)) + TIME_FOR_LAST_REQUESTS, DUE{today});
}

// `fill` puts a band's goods into the reward.
template <class TABLE, class FILL>
Ref<RankingReward> Of(Player& player, LocalTime day, Ref<RankingReward>& reward, const Standings::Score& score,
                      const TABLE& bands, const FILL& fill) {
    const std::string date = day.ToString("yyyy-MM-dd"), yesterday = Yesterday().ToString("yyyy-MM-dd");
    const std::string latest = OwnServices::SharedDate().AddDays(-1).ToString("yyyy-MM-dd");
    if (reward && reward->rankingDate > latest) {  // the clock was ahead
        SendForgotten(player, *reward);
        reward = nullptr;
    }
    if (const Place own = PlaceOn(player, day, score); own.place > 0 && (!reward || reward->rankingDate < date)) {
        if (reward) SendForgotten(player, *reward);
        reward = Make<RankingReward>();
        reward->rankingDate = date;
        fill(*reward, BandOf(bands, own.place, own.entries));
    }
    if (reward && reward->rankingDate < yesterday) SendForgotten(player, *reward);
    return reward;
}

}  // namespace DayReward
}  // namespace Practice
