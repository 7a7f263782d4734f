#pragma once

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

// Rewards a player once for yesterday's place; `fill` puts a band's goods into the reward.
template <class TABLE, class FILL>
Ref<RankingReward> RewardOfYesterday(Player& player, Ref<RankingReward>& reward, const Standings::Score& score,
                                     const TABLE& bands, const FILL& fill) {
    const std::string date = Global::Utils().ToLocalTime().AddDays(-1).ToString("yyyy-MM-dd");
    if (reward && reward->rankingDate == date) return reward;
    const auto ranked = Standings::Ranked(player.world.Read<Standings>().yesterday, Standings::GLOBAL_ZONE, score);
    const auto own = std::ranges::find(ranked, player.Id(), &Standing::uid);
    if (own == ranked.end()) return reward;
    reward = Make<RankingReward>();
    reward->rankingDate = date;
    fill(*reward, BandOf(bands, static_cast<int>(own - ranked.begin()) + 1, ranked.size()));
    return reward;
}

}  // namespace Practice
