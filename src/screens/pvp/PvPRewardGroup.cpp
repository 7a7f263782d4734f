/*
 * Lists the rewards of the player's league and puts the player's own row above them. Init fills
 * the list at once from the tables and asks for the current ranking. SetMyRewardInfo then shows or
 * hides the own row and moves the list to fit.
 */
#include "screens/pvp/PvPRewardGroup.h"

#include "engine/widgets/Layout.h"
#include "model/rules/Duels.h"
#include "model/user/User.h"
#include "screens/pvp/PvPRewardInfoItem.h"
#include "tables/Tables.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(PvPRewardGroup) {
    FIELD(rwInfoWrap, myReward);
}

using App::Data::DuelRank;
using TBL::Data::CPvPReward;

namespace {

std::vector<CPvPReward> RewardsOfLeague() {
    std::vector<CPvPReward> rows;
    for (const CPvPReward row : Table::Reader().PvPReward.Values())
        if (row.League() == Global::Data::User().PvP()->league) rows.push_back(row);
    return rows;
}

}  // namespace

void PvPRewardGroup::OnCreate() {
    myReward->GetNode()->SetActive(false);
}

void PvPRewardGroup::Init() {
    constexpr int ROWS = 9;
    const std::vector<CPvPReward> rows = RewardsOfLeague();
    // The handler holds its own copy of the rows, so it can still be called after Init has
    // returned.
    const Handler<PvPRewardInfoItem&, int> fill = [rows](PvPRewardInfoItem& item, int i) { item.Init(rows[i]); };
    rwInfoWrap->Show<PvPRewardInfoItem>(Template::Find("UI/PvP/PvPRewardInfoItem"), ROWS, static_cast<int>(rows.size()),
                                        fill);
    // The answer may arrive after the group is gone, which the lease reveals.
    const auto take = [self = Lease(this)](const DuelRank::Ack& ack) {
        if (self) self->SetMyRewardInfo(ack.ranking);
    };
    Ask<DuelRank>(DuelRank::Request(), take, {.covered = true, .mayGetLost = true});
}

void PvPRewardGroup::SetMyRewardInfo(int ranking) {
    constexpr float BELOW_OWN_REWARD = 142;
    const std::vector<CPvPReward> rows = RewardsOfLeague();
    // Both ends belong to the range: a row from 4 to 10 pays ranks 4 and 10 too.
    const auto own = std::ranges::find_if(
        rows, [ranking](const CPvPReward& row) { return row.RankMin() <= ranking && ranking <= row.RankMax(); });
    const bool isPaid = ranking > 0 && own != rows.end();
    myReward->GetNode()->SetActive(isPaid);
    Node& list = *rwInfoWrap->GetNode()->Parent();
    // Without an own reward the list moves up to where the hidden row begins.
    list.placement.top = isPaid ? BELOW_OWN_REWARD : myReward->GetNode()->placement.top;
    Layout::Refresh(list);
    if (isPaid) myReward->Init(*own, ranking);
}
