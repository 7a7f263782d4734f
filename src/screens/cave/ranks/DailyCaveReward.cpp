/*
 * Claims the reward in up to three requests, each sent from the answer to the one before. The
 * ranking is fetched anew, then the reward is claimed if it is due, then the previous top list is
 * fetched for the number of entries that the popup needs. The handlers share the one reward record
 * and keep it alive between the steps.
 */
#include "screens/cave/ranks/DailyCaveReward.h"

#include "model/caves/Caves.h"
#include "model/social/Ranking.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/mine/MineDefenseRankRewardInfoPanel.h"
#include "ui/panels/Panel.h"

namespace {

using namespace App::Net;

// The popup tells a place far down in per cent of all who ran.
void ShowReward(const Ref<RankingReward>& reward) {
    Global::Data::Ranking().GetCavePreviousTop([=](const std::exception* error, const Ref<AckBase>& reply) {
        if (error) return Global::UI::Panel().ShowErrorPanel(*error);
        // The reward is claimed by now; without a previous ranking only the popup is left out.
        if (Global::Data::User().CavePreviousRanking)
            Global::UI::Panel().ShowPanel(
                MineDefenseRankRewardInfoPanel::Opening{.type = MineDefenseRankRewardInfoPanel::CAVE,
                                                        .ranked = reply.As<CaveRankingAck>()->entryCount,
                                                        .count = reward->count,
                                                        .box = reward->rewardBoxId});
    });
}

void Claim(const Ref<RankingReward>& reward) {
    const auto take = [reward](const CaveRankingReward::Ack& ack) {
        // From here on, another call with the same record ends at the first check of
        // ClaimDailyCaveReward.
        reward->isReward = 1;
        App::Data::Take(ack);
        ShowReward(reward);
    };
    Ask<CaveRankingReward>(Make<CaveRankingReward::Req>(), take);
}

}  // namespace

void ClaimDailyCaveReward(const Ref<RankingReward>& reward) {
    if (!reward || reward->isReward != 0) return;
    const auto take = [reward](const CaveRankingGet::Ack& ack) {
        App::Data::Take(ack);
        if (reward->IsDue()) Claim(reward);
    };
    Ask<CaveRankingGet>(Make<CaveRankingGet::Req>(), take, {.covered = true, .mayGetLost = true});
}
