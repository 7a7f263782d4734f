#include "ui/helpers/Alarms.h"

#include "core/enums/BATTLE_PET.h"
#include "core/enums/HELPER.h"
#include "core/enums/WEAPON_GRADE.h"
#include "core/time/CUtils.h"
#include "model/rules/Weapons.h"
#include "model/units/Growth.h"
#include "model/user/User.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CArmsShop.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CHelper.h"
#include "tables/rows/CPassive.h"
#include "tables/rows/CStandby.h"
#include "ui/helpers/MythicWeaponUtil.h"
#include "ui/views/Data.h"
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

// The skill that the worn weapon makes of a stand-by skill; 0 when it leaves it.
int MythicSkillOf(const TBL::Data::CStandby& standby) {
    const Ref<App::Data::PC> owner = Global::UI::Data().Unit()[standby.CharIdx()]->Base();
    if (!owner) return 0;
    const auto row = MythicWeaponUtil::GetMythicSkill(standby.CharIdx(), standby.SkillID(), owner->Weapon());
    return row ? row.ActiveIDAfter() : 0;
}

bool HasSealsFor(const Skill& skill) {
    const int seals = skill.transSeal();
    if (seals == -1) return false;
    return !Table::Reader().Character.Contains(skill.charIdx) ||
           User().Assets()[App::Data::SealOf(skill.charIdx)]->CheckCost(seals);
}

bool CanRaise(const Skill& skill) {
    if (skill.level() < 0) return false;
    if (skill.startGrade() != -1 && skill.level() + skill.startGrade() >= skill.unit->Grade()) return false;
    const BigInteger karma = skill.cost();
    return karma != -1 && User().Assets()[ASSET::KARMA]->CheckCost(karma) && (!skill.isTrans || HasSealsFor(skill));
}

bool CanRaise(int weaponIdx) {
    App::UI::UIWeapon& weapons = Global::UI::Data().Weapon();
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
    return unitIdx == HELPER::CHAR_INDEX ? User().HelperInven().Contains(unitIdx)
                                         : User().CharacterInven().Contains(unitIdx);
}

// `alsoSold` are the real grades that a shop may offer, besides holy weapons and treasures.
WeaponEnhanceState StateBelowCap(const CArms& arms, int count, int need, int cost,
                                 std::initializer_list<int> alsoSold) {
    if (count >= need) {
        const ASSET stones = arms.Type() == BATTLE_PET::UNIT_TYPE ? ASSET::CAVE_STONE : ASSET::STONE;
        return User().Assets()[stones]->CheckCost(cost) ? WeaponEnhanceState::Enable : WeaponEnhanceState::LackOfStone;
    }
    const bool mayBeSold = arms.Grade() == WEAPON_GRADE::Holy || arms.Grade() == WEAPON_GRADE::Treasure ||
                           std::ranges::count(alsoSold, arms.RealGrade());
    const auto offer = mayBeSold ? GetWeaponBuyInfo(arms.ID()) : TBL::Data::CArmsShop();
    return offer && offer.Index() != 0 ? WeaponEnhanceState::LackOfWeaponAndSale : WeaponEnhanceState::LackOfWeapon;
}

}  // namespace

bool CheckSkillEnabledAlarm(int charIdx) {
    const Table::GenerateData& skills = Table::GenData();
    if (const auto* active = skills.Active.Find(charIdx))
        for (const auto& row : *active)
            if (row.IsSkill() && !MythicWeaponUtil::IsMythicSkill(row.ID()) && CanRaise(Skill(row, 0))) return true;
    if (const auto* passive = skills.Passive.Find(charIdx))
        for (const auto& row : *passive)
            if (row.OpenGrade() <= Table::ConstInt("CHAR_MAX_GRADE") && CanRaise(Skill(row))) return true;
    const auto* standby = skills.Standby.Find(charIdx);
    return standby && CanRaise(Skill(*standby, MythicSkillOf(*standby)));
}

bool CheckWeaponUpgradableAlarm(int unitIdx) {
    const bool isPet = Global::UI::Data().Unit()[unitIdx]->isbattlepet;
    if (!(isPet ? User().BattlePetInven().Contains(unitIdx) : Owns(unitIdx))) return false;
    return CanRaiseAnyWeapon(
        [&](const CArms& arms) { return arms.Grade() != WEAPON_GRADE::Holy && App::Data::OwnerOf(arms) == unitIdx; });
}

bool CheckHolyWeaponUpgradableAlarm(int unitIdx) {
    if (!Owns(unitIdx)) return false;
    const int type = unitIdx == HELPER::CHAR_INDEX ? Table::Reader().Helper[unitIdx].UnitType()
                                                   : Table::Reader().Character[unitIdx].UnitType();
    return CanRaiseAnyWeapon([&](const CArms& arms) {
        return (arms.Grade() == WEAPON_GRADE::Holy || arms.Guild() == 2) && arms.Type() == type;
    });
}

bool CheckWemblissWeaponUpgradableAlarm(int) {
    return User().BattlePetInven().Contains(+BATTLE_PET::CHAR_INDEX_01) &&
           CanRaiseAnyWeapon([](const CArms& arms) { return arms.Type() == BATTLE_PET::UNIT_TYPE; });
}

bool CheckWeaponTransAlarm() {
    if (User().PartyLv() < Table::Const("Transcendence_Need_Lv")) return false;
    if (const auto& last = User().Transcendence(); last && Global::Utils().IsToday(last->date)) return false;

    const App::UI::UIWeapon& weapons = Global::UI::Data().Weapon();
    int atTheTop = 0;
    for (int grade = 1; grade < WEAPON_GRADE::Holy; ++grade)
        atTheTop += weapons.transCount.GetCount(grade, App::UI::Data::GetTransNum());
    return weapons.GetWeaponTotalCount() != atTheTop;
}

WeaponEnhanceState GetWeaponEnhanceState(int weaponIdx, int count, int, int need, int cost) {
    const Ref<App::UI::WeaponItem> view = Global::UI::Data().Weapon()[weaponIdx];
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
