/*
 * Raises a weapon by one level for stones and copies of the weapon, pays the karma pieces due at
 * the level reached, and counts the upgrade for achievements and missions.
 */
#include "net/operations/Weapons.h"

#include "core/enums/BATTLE_PET.h"
#include "practice/Handler.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsLvUp.h"
#include "tables/rows/CArmsLvUpReward.h"

namespace Practice {

HANDLE(WeaponLevelUp) {
    const Ref<WeaponItem> weapon = player.Weapon(req.idx);
    const auto arms = Table::Reader().Arms[req.idx];
    const auto prices = Table::Reader().ArmsLvUp[arms.Grade()];
    // The client names the level it starts from, so a request repeated after its success fails
    // instead of paying for another level.
    Require(req.level == weapon->_l && weapon->_l < prices.LvCap(weapon->_g));

    const ASSET stones = arms.Type() == BATTLE_PET::UNIT_TYPE ? ASSET::CAVE_STONE : ASSET::STONE;
    ack.stone = player.Pay(stones, prices.StoneCost(weapon->_l - 1));
    ack.weapon = player.TakeWeapon(req.idx, prices.ArmsCost(weapon->_l - 1));
    // Both costs above belong to the old level, while the rewards below look for the new one:
    // going from 9 to 10 uses cost index 8 and reward rows for 10.
    ++weapon->_l;

    // Round levels pay karma pieces, the one kind that this reply can tell of.
    for (const auto [index, row] : Table::Reader().ArmsLvUpReward)
        if (row.ArmsRealGrade() == arms.RealGrade() && row.ArmsLv() == weapon->_l &&
            row.RewardType() == static_cast<int>(REWARD_TYPE::KARMA_PIECE))
            ack.remainKaramPiece = player.Give(ASSET::KARMA_PIECE, row.RewardAmount());

    player.Achieve(ACHIEVE_TYPE::ARM_LEVEL, 1, arms.AchivGroup());
    player.Did(Deed::WEAPON_UPGRADE_COUNT, 1, arms.Grade());
}

}  // namespace Practice
