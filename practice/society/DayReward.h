#pragma once

#include "practice/account/Player.h"
#include "practice/society/Standings.h"

namespace Practice {

// The first band of the table that takes the place, else the last one.
template <class TABLE>
auto BandOf(const TABLE& bands, int place, size_t entries) {
    constexpr int BY_PLACE = 1;
    for (const auto [idx, row] : bands)
        if (place <= row.Rank() * (row.RankType() == BY_PLACE ? 1 : static_cast<float>(entries))) return row;
    return bands.Values().back();
}

// Whoever played yesterday is rewarded once for the place of that day; `fill` puts a band's goods into the reward.
template <class REWARD, class TABLE, class FILL>
Ref<REWARD> RewardOfYesterday(Player& player, Ref<REWARD>& reward, const Standings::Score& score, const TABLE& bands,
                              const FILL& fill) {
    const std::string date = Global::Utils().ToLocalTime().AddDays(-1).ToString("yyyy-MM-dd");
    if (reward && reward->rankingDate == date) return reward;

    const Standings::List& list = player.world.Read<Standings>().yesterday;
    const Standings::List ranked = Standings::Ranked(list, Standings::GLOBAL_ZONE, score);
    const auto own = std::ranges::find(ranked, player.Id(), &Standing::uid);
    if (own == ranked.end()) return reward;
    reward = Make<REWARD>();
    reward->rankingDate = date;
    fill(*reward, BandOf(bands, static_cast<int>(own - ranked.begin()) + 1, ranked.size()));
    return reward;
}

}  // namespace Practice
