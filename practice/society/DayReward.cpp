/*
 * Finds a player's place in one day's global ranking and mails a ranking reward that was not
 * collected.
 */
#include "practice/society/DayReward.h"

#include "practice/account/Mailbox.h"

namespace Practice::DayReward {

LocalTime Yesterday() {
    return Global::Utils().ToLocalTime().Date().AddDays(-1);
}

Place PlaceOn(const Player& player, LocalTime day, const Standings::Score& score) {
    const Standings::List ranked = Standings::Ranked(Standings::On(player, day), Standings::GLOBAL_ZONE, score);
    const auto own = std::ranges::find(ranked, player.Id(), &Standing::uid);
    // A player who is not ranked gets an empty Place; the first in the list gets 1, not 0.
    if (own == ranked.end()) return {};
    return {static_cast<int>(own - ranked.begin()) + 1, ranked.size()};
}

void SendForgotten(Player& player, RankingReward& reward) {
    // Marking the reward as taken before the mail goes out makes a second call do nothing.
    if (std::exchange(reward.isReward, 1) != 0) return;
    const auto type = reward.rewardBoxId != 0 ? REWARD_TYPE::ARMS_BOX : REWARD_TYPE::FREE_DIAMOND;
    player.notes.Page<Mailbox>().Send("UI_RANK_MAIL", "UI_RANK_MAIL_DESC",
                                      {Make<RewardItem>(static_cast<int>(type), reward.count, reward.rewardBoxId)});
}

}  // namespace Practice::DayReward
