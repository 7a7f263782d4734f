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

// The player's own line of a list, with the place 0 when not ranked.
template <class LINE>
Ref<LINE> OwnLine(const Player& player, const Standings::List& list, auto Standing::* score,
                  void (Standing::*describe)(typename LINE::Context&) const) {
    const auto line = Make<LINE>();
    line->context = Make<typename LINE::Context>();
    const Standings::List ranked = Standings::Ranked(list, Standings::GLOBAL_ZONE, score);
    const auto own = std::ranges::find(ranked, player.Id(), &Standing::uid);
    if (own == ranked.end()) return line;
    line->ranking = static_cast<int>(own - ranked.begin()) + 1;
    line->score = std::invoke(score, *own);
    line->context->nick = own->nick;
    std::invoke(describe, *own, *line->context);
    return line;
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
