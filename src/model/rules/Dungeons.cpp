/*
 * Judges the state of dungeon runs, computes monster levels and weapon counts by depth, and
 * carries server replies into the account. A reply's dungeon record replaces the stored one under
 * its index, and boxes and weapons are then added to the inventories.
 */
#include "model/rules/Dungeons.h"

#include "model/user/User.h"
#include "tables/rows/CDungeonData.h"

namespace App::Data {

using Global::Data::User;

bool IsUnderWay(const Net::Dungeon& dungeon) {
    return dungeon.State() == DUNGEON_UNDER_WAY || dungeon.State() == DUNGEON_TO_CLAIM;
}

bool GoesOn(const Net::Dungeon& dungeon, int level) {
    // Rewards waiting to be claimed hold at any level, while a run on its way goes on only at its
    // own.
    return dungeon.State() == DUNGEON_TO_CLAIM || (dungeon.State() == DUNGEON_UNDER_WAY && dungeon.NowLevel() == level);
}

// Sums over the bands reached, whose first levels must rise. With a base of 5 and bands from 1 and
// 11 adding 2 and 3, level 13 gives 5 + 10 * 2 + 3 * 3 = 34. Below the first band only the base
// counts.
int DungeonMonsterLevel(const TBL::Data::CDungeonData& row, int level) {
    int sum = row.MonsterLevel();
    for (int band = 0; band < row.DungeonLvLength() && level >= row.DungeonLv(band); ++band) {
        const bool isLast = band + 1 == row.DungeonLvLength();
        // A band ends one level before the next begins; the last has no end, so it counts up to
        // the level asked for.
        const int top = isLast ? level : std::min(level, row.DungeonLv(band + 1) - 1);
        sum += row.MonsterLevelInc(band) * (top - row.DungeonLv(band) + 1);
    }
    return sum;
}

int DungeonArmCount(const TBL::Data::CDungeonData& row, int level) {
    // The fraction is cut, not rounded: 1 and 0.5 per level make 3.5 at level 5, so 3 weapons.
    return static_cast<int>(row.RewardArmCount() + row.RewardArmCountInc() * static_cast<float>(level));
}

void Take(const Net::DungeonClear::Ack& ack) {
    User().Dungeons().Add(ack.item->Index(), ack.item);
    if (ack.boxID > 0) User().AddBoxInven(ack.boxID, 1, 0);
    if (ack.arm > 0) User().AddWeaponInven(ack.arm, ack.count);
}

void Take(const Net::DungeonOpen::Ack& ack) {
    User().CurrentDungeon = ack.dungeon->Index();
    User().Dungeons().Add(ack.dungeon->Index(), ack.dungeon);
    User().DungeonTicket()->Set(*ack.ticket);
}

void Take(const Net::DungeonReset::Ack& ack) {
    User().Assets().ApplyRemain(ack.remain);
    User().Dungeons().Add(ack.dungeon->Index(), ack.dungeon);
}

void Take(const Net::DungeonRewardGet::Ack& ack) {
    User().Dungeons().Add(ack.dungeon->Index(), ack.dungeon);
    for (const auto& [box, count] : ack.rewards->box) User().AddBoxInven(static_cast<int>(box), count, 0);
    // Each weapon in the list is given in the same count, whereas each box has its own.
    for (const int weapon : ack.rewards->arms) User().AddWeaponInven(weapon, ack.rewards->count);
}

void Take(int dungeon, const Net::DungeonResetReward::Ack& ack) {
    // Only the chain's rewards change; the rest of the stored record stays, so the dungeon must
    // already have one.
    User().Dungeons()[dungeon]->continueRwd = ack.rewards;
    User().Assets().ApplyRemain(ack.remain);
}

}  // namespace App::Data
