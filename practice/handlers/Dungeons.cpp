#include "net/operations/Dungeons.h"

#include "practice/Handler.h"
#include "tables/lookups/Dungeon.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CDungeonData.h"

namespace Practice {
namespace {

// The columns give the chance of each grade, from grade 1.
int DrawGrade(Dice& dice, const TBL::Data::CDungeonData& row, int level) {
    std::vector<int> sums;
    int total = 0;
    for (int j = 0; j < row.RewardArmRatioLength(); ++j)
        sums.push_back(total += std::max(row.RewardArmRatio(j) + row.RewardArmRatioInc(j) * (level - 1), 0));
    return 1 + static_cast<int>(std::ranges::upper_bound(sums, dice.Below(0, total)) - sums.begin());
}

// A weapon for one of the account's heroes.
int DrawRouteReward(Player& player, const Dungeon& dungeon) {
    const auto row = Table::GenData().Dungeon.Get(dungeon.Index(), dungeon.NowLevel());
    std::vector<int> weapons;
    for (const auto& arms : Table::GenData().Arms[DrawGrade(player.dice, row, dungeon.NowLevel())])
        if (player.account->characters.Contains(Table::GenData().CharType.GetOr(arms.Type())))
            weapons.push_back(arms.ID());
    return weapons.at(player.dice.Below(0, static_cast<int>(weapons.size())));
}

}  // namespace

// Draws the weapons of the routes that are still open anew.
HANDLE(DungeonReset) {
    ack.dungeon = player.account->dungeons.GetOr(req.idx);
    Require(ack.dungeon && !ack.dungeon->RouteReward().IsEmpty());
    ack.remain = player.Remain(player.Pay(ASSET::DIAMOND, Table::ConstInt("Dungeon_Reward_Reset_Price")));
    for (auto& [route, weapon] : ack.dungeon->_rr) weapon = DrawRouteReward(player, *ack.dungeon);
}

}  // namespace Practice
