/*
 * Answers what a weapon's next level takes and buys it. Only the id is kept: each question reads
 * the table row and the inventory record anew, so answers follow a reload or a reply from the
 * server. Prices and caps come from the row of the weapon's table grade, while the record supplies
 * the level and the transcendence step.
 */
#include "ui/views/WeaponItem.h"

#include "model/rules/Weapons.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "tables/Tables.h"
#include "tables/rows/CArmsLvUp.h"
#include "tables/rows/CArmsTranscendence.h"

namespace App::UI {

using Enum::ASSET;
using Global::Data::User;

WeaponItem::WeaponItem(const Net::WeaponItem& item) : id(Table::Reader().Arms[item.Idx()].ID()) {}

TBL::Data::CArms WeaponItem::Desc() const {
    return Table::Reader().Arms[id];
}

Ref<Net::WeaponItem> WeaponItem::Base() const {
    return User().WeaponInven().GetOr(id);
}

int WeaponItem::GetLevelUpCost() const {
    // Prices count from 0 and levels from 1: a weapon at level 1 pays entry 0. The weapon must
    // still be held.
    return Table::Reader().ArmsLvUp[GetGrade()].StoneCost(Base()->Level() - 1);
}

int WeaponItem::GetLevelUpItemCount() const {
    const auto prices = Table::Reader().ArmsLvUp.Find(GetGrade());
    return prices && Base() ? prices.ArmsCost(Base()->Level() - 1) : 0;
}

bool WeaponItem::isMaxLv(int level) const {
    // Two different grades meet here: the table's picks the row, the record's own, its
    // transcendence step, picks the cap within it.
    return level >= Table::Reader().ArmsLvUp[GetGrade()].LvCap(Base()->Grade());
}

bool WeaponItem::isMaxTransGrade() const {
    return Base()->Grade() >= Table::Reader().ArmsTranscendence[GetGrade()].TypeLength();
}

bool WeaponItem::levelUp(int idx, Action nextLvlUpAction, bool isPetWeapon) {
    const int stones = GetLevelUpCost(), copies = GetLevelUpItemCount();
    // A price of 0 means that no next level is listed, so it refuses instead of giving the level
    // away. Pet weapons pay from a stone balance of their own.
    if (stones == 0 || !User().Assets()[isPetWeapon ? ASSET::CAVE_STONE : ASSET::STONE]->CheckCost(stones))
        return false;
    if (copies == 0 || Base()->Count() < copies) return false;

    // The reply comes after this method has returned, so the lambda owns the action. The reply is
    // taken into the account first, so that the action already sees the new level.
    const auto take = [next = std::move(nextLvlUpAction)](const Net::WeaponLevelUp::Ack& ack) {
        App::Data::Take(ack);
        next();
    };
    const auto request = Make<Net::WeaponLevelUp::Req>(idx, Base()->Level(), std::to_string(stones), copies);
    Ask<Net::WeaponLevelUp>(request, take, {.covered = true});
    // True tells only that the request went out; the level has not risen yet.
    return true;
}

}  // namespace App::UI
