/*
 * Works out the red dots from the user's data, the views and the tables. CheckUnitAlarm joins the
 * checks for one unit, and the weapon checks differ only in the filter that they give to
 * CanRaiseAnyWeapon. That one asks CanRaise, which rests on GetWeaponEnhanceState, so dots and
 * enhance states follow the same rules.
 */
#include "ui/helpers/Alarms.h"

#include "core/enums/BATTLE_PET.h"
#include "core/enums/HELPER.h"
#include "core/enums/WARE.h"
#include "core/enums/WEAPON_GRADE.h"
#include "core/time/CUtils.h"
#include "model/rules/Weapons.h"
#include "model/user/User.h"
#include "tables/rows/CArmsShop.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CHelper.h"
#include "ui/helpers/Sales.h"
#include "ui/views/Data.h"
#include "ui/views/GradeStep.h"
#include "ui/views/Skill.h"
#include "ui/views/UIWeapon.h"

namespace Util {

using App::Enum::ASSET;
using App::Enum::BATTLE_PET;
using App::Enum::HELPER;
using App::Enum::WEAPON_GRADE;
using App::Enum::WeaponEnhanceState;
using App::UI::Skill;
using Global::Data::User;
using TBL::Data::CArms;

namespace {

bool CanRaise(int weaponIdx) {
    App::UI::UIWeapon& weapons = Global::UI::Data().Weapon();
    // The key is tested before the weapon is indexed, and Base before the count is read through
    // it; a weapon without either cannot be raised.
    if (!weapons.ContainsKey(weaponIdx)) return false;
    const Ref<App::UI::WeaponItem> view = weapons[weaponIdx];
    return view->Base() && GetWeaponEnhanceState(weaponIdx, view->Base()->Count(), 0, view->GetLevelUpItemCount(),
                                                 view->GetLevelUpCost()) == WeaponEnhanceState::Enable;
}

template <class Filter>
bool CanRaiseAnyWeapon(Filter counts) {
    for (const auto [id, row] : Table::Reader().Arms)
        if (counts(row) && CanRaise(id)) return true;
    return false;
}

bool Owns(int unitIdx) {
    // Helpers and characters lie in separate inventories, and this one index tells which to ask.
    return unitIdx == HELPER::CHAR_INDEX ? User().HelperInven().Contains(unitIdx)
                                         : User().CharacterInven().Contains(unitIdx);
}

// Somebody sells the hero for what the player has.
bool CanHire(int hero) {
    return MayHire(hero) && std::ranges::any_of(Table::Reader().ArmsShop.Values(), [&](const auto row) {
               // SellType names the asset to pay with, while the price comes from the user's shop
               // boxes under the row's index.
               return row.Type() == App::Enum::WARE::HERO && row.BoxID() == hero &&
                      User().Assets()[static_cast<ASSET>(row.SellType())]->CheckCost(
                          User().ShopBoxMap().GetBuyPrice(row.Index()));
           });
}

// `alsoSold` are the real grades that a shop may offer, besides holy weapons and treasures.
WeaponEnhanceState StateBelowCap(const CArms& arms, int count, int need, int cost,
                                 std::initializer_list<int> alsoSold) {
    // With enough copies only the stones matter: 5 of 5 copies give Enable or LackOfStone, and a
    // shop is never asked. With 4 of 5 the stones are not looked at.
    if (count >= need) {
        const ASSET stones = arms.Type() == BATTLE_PET::UNIT_TYPE ? ASSET::CAVE_STONE : ASSET::STONE;
        return User().Assets()[stones]->CheckCost(cost) ? WeaponEnhanceState::Enable : WeaponEnhanceState::LackOfStone;
    }
    const bool mayBeSold = arms.Grade() == WEAPON_GRADE::Holy || arms.Grade() == WEAPON_GRADE::Treasure ||
                           std::ranges::count(alsoSold, arms.RealGrade());
    const auto offer = mayBeSold ? GetWeaponBuyInfo(arms.ID()) : TBL::Data::CArmsShop();
    // An offer whose index is 0 counts as none, just like the empty row.
    return offer && offer.Index() != 0 ? WeaponEnhanceState::LackOfWeaponAndSale : WeaponEnhanceState::LackOfWeapon;
}

}  // namespace

bool CheckUnitAlarm(int unitIdx) {
    const Ref<App::UI::Unit> unit = Global::UI::Data().Unit()[unitIdx];
    if (unit->isbattlepet) return CheckWemblissWeaponUpgradableAlarm();  // one face stands for all pets
    // A helper that the player lacks shows no dot; a hero does if it can be hired. The checks
    // below are for owned units.
    if (!unit->isHave) return !unit->isHelper && CanHire(unitIdx);
    return CheckNextGradeAlarm(unitIdx) || CheckSkillEnabledAlarm(unitIdx) || CheckWeaponUpgradableAlarm(unitIdx) ||
           CheckHolyWeaponUpgradableAlarm(unitIdx);
}

bool CheckNextGradeAlarm(int charIdx) {
    const auto& views = Global::UI::Data().Unit();
    // Someone outside the party slots gets no dot, however ready the next grade is. The view is
    // looked up before it is dereferenced.
    return std::ranges::count(User().Slots(), charIdx) && views.Contains(charIdx) &&
           App::UI::GradeStep(*views[charIdx]).IsPossible();
}

bool CheckSkillEnabledAlarm(int charIdx) {
    return std::ranges::any_of(Skill::Of(charIdx),
                               [](const Skill& skill) { return skill.InTheWay() == Skill::Obstacle::NONE; });
}

bool CheckWeaponUpgradableAlarm(int unitIdx) {
    const bool isPet = Global::UI::Data().Unit()[unitIdx]->isbattlepet;
    if (!(isPet ? User().BattlePetInven().Contains(unitIdx) : Owns(unitIdx))) return false;
    // Holy weapons are left to the next check, because they are matched by unit type and not by
    // owner.
    return CanRaiseAnyWeapon(
        [&](const CArms& arms) { return arms.Grade() != WEAPON_GRADE::Holy && App::Data::OwnerOf(arms) == unitIdx; });
}

bool CheckHolyWeaponUpgradableAlarm(int unitIdx) {
    if (!Owns(unitIdx)) return false;
    const int type = unitIdx == HELPER::CHAR_INDEX ? Table::Reader().Helper[unitIdx].UnitType()
                                                   : Table::Reader().Character[unitIdx].UnitType();
    return CanRaiseAnyWeapon([&](const CArms& arms) {
        // Weapons go by type here, so a single one can light the dot of several units that share
        // it.
        return (arms.Grade() == WEAPON_GRADE::Holy || arms.Guild() == 2) && arms.Type() == type;
    });
}

bool CheckWemblissWeaponUpgradableAlarm(int) {
    return !User().BattlePetInven().IsEmpty() &&
           CanRaiseAnyWeapon([](const CArms& arms) { return arms.Type() == BATTLE_PET::UNIT_TYPE; });
}

bool CheckWeaponTransAlarm() {
    if (User().PartyLv() < Table::Const("Transcendence_Need_Lv")) return false;
    // A transcendence dated today keeps the dot off for the rest of the day; without an earlier
    // one the weapons decide.
    if (const auto& last = User().Transcendence(); last && Global::Utils().IsToday(last->date)) return false;
    return std::ranges::any_of(User().WeaponInven(),
                               [](const auto& item) { return App::Data::CanTranscend(*item.second); });
}

WeaponEnhanceState GetWeaponEnhanceState(int weaponIdx, int count, int, int need, int cost) {
    const Ref<App::UI::WeaponItem> view = Global::UI::Data().Weapon()[weaponIdx];
    // The level cap comes before copies and stones. The list is longer than in
    // GetWeaponEnhanceState2: a weapon of real grade 8, neither holy nor treasure, can be
    // LackOfWeaponAndSale here but is LackOfWeapon there.
    return view->isMaxLv() ? WeaponEnhanceState::MaxLevel : StateBelowCap(view->Desc(), count, need, cost, {15, 8, 18});
}

WeaponEnhanceState GetWeaponEnhanceState2(int weaponIdx, int count, int, int need, int cost) {
    const CArms arms = Table::Reader().Arms.Find(weaponIdx);
    return arms ? StateBelowCap(arms, count, need, cost, {15}) : WeaponEnhanceState::None;
}

TBL::Data::CArmsShop GetWeaponBuyInfo(int weaponIdx, int shopType) {
    for (const auto [id, row] : Table::Reader().ArmsShop)
        if (row.ShopType() == shopType && row.BoxID() == weaponIdx) return row;
    return {};
}

}  // namespace Util
