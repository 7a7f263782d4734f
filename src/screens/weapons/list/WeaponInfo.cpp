/*
 * Fills the card of one weapon as seen for one unit: a plain weapon, a holy weapon, a treasure or
 * a part of a battle pet. Init stores the values that the other methods read, so it has to come
 * first; it then draws either the weapon or a note for the empty place. Refresh, RefreshIcon and
 * UpdateAsset later renew parts of the card and do nothing while no weapon is shown. The stats go
 * into rows that already stand in the scene, matched by their order.
 */
#include "screens/weapons/list/WeaponInfo.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/rules/WeaponUtil.h"
#include "model/user/User.h"
#include "screens/weapons/list/WeaponDeckSlotIconGroup.h"
#include "screens/weapons/list/WeaponInfoEnchantButtonGroup.h"
#include "screens/weapons/list/WeaponInfoItem.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/CharacterIcons.h"
#include "ui/helpers/MythicWeaponUtil.h"
#include "ui/helpers/ShowOnly.h"
#include "ui/helpers/WeaponStats.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"
#include "ui/views/WeaponLook.h"

DESCRIBE(WeaponInfo) {
    FIELD(InfoGrp, iconGrade, labelWeaponName, labelWeaponGrade, iconWeapon, iconFxFront, iconFxBack);
    FIELD(labelWeaponLevel, transGroup, transObjs, equipedGroup, deckSlotIconGroup, enchantButtonsGroup);
    FIELD(weaponStatGroup, wpEquipDesc, wpCollectionDesc, weaponStatCollectionStatsGroup);
    FIELD(weaponStatBattlePetSetStatsGroup, battlePetSetStatsDesc, holyStatGroup, holyEquipDesc, holyCollectionDesc);
    FIELD(treasureStatGroup, treasureCollectionDesc);
    FIELD(HolyEmptyGrp, labelHolyEmptyChar, TreasureEmptyGrp, labelTreasureEmptyChar, emptyGroup);
}

namespace {

using App::Enum::BATTLE_PET_LOCK_WEAPON_TYPE;
using App::Enum::WEAPON_APPLY;
using Global::Data::User;

}  // namespace

void WeaponInfo::Init(int unit, int weapon, bool holy, bool helper) {
    charIdx = unit;
    curWeaponIdx = weapon;
    isHoly = holy;
    isHelper = helper;
    // Nothing below may run for an empty place, as the drawing looks up the table row of the
    // weapon.
    if (ShowEmptyInfo()) return;
    DrawWeapon();
    RefreshIcon();
}

bool WeaponInfo::IsBattlePet() const {
    return Global::UI::Data().Unit()[charIdx]->isbattlepet;
}

// True when there is nothing to show but the reason.
bool WeaponInfo::ShowEmptyInfo() {
    const bool isNone = curWeaponIdx == 0 || WeaponUtil::IsDefaultBattlePetWeapon(curWeaponIdx);
    // Just one of the four groups below is on: the card for a weapon, emptyGroup for a battle pet
    // without one, and otherwise the holy or the treasure note. Weapon 0 of a hero with isHoly
    // false thus shows TreasureEmptyGrp.
    const bool isBare = isNone && IsBattlePet();
    InfoGrp->SetActive(!isNone);
    HolyEmptyGrp->SetActive(isNone && !isBare && isHoly);
    TreasureEmptyGrp->SetActive(isNone && !isBare && !isHoly);
    emptyGroup->SetActive(isBare);
    // Only the two notes for heroes need a name. A weapon leaves here with false, a bare battle
    // pet with true.
    if (!isNone || isBare) return isNone;
    const std::string& name = Global::UI::Data().Unit()[charIdx]->Desc().Name;
    labelHolyEmptyChar->SetText(Text::Format(Util::UIText("UI_NoHolyWeapon_Tip"), name));
    labelTreasureEmptyChar->SetText(Text::Format(Util::UIText("UI_NoTreasure_Tip"), name));
    return true;
}

void WeaponInfo::Refresh(int weaponIdx, bool isForce) {
    // With isForce the index handed in is not compared, so it may be that of another weapon.
    if (curWeaponIdx != 0 && (isForce || weaponIdx == curWeaponIdx) && InfoGrp->IsActive()) DrawWeapon();
}

void WeaponInfo::RefreshIcon() {
    if (InfoGrp->IsActive()) deckSlotIconGroup->SetData(curWeaponIdx);
}

void WeaponInfo::UpdateAsset() {
    if (InfoGrp->IsActive()) enchantButtonsGroup->SetData();
}

void WeaponInfo::DrawWeapon() {
    const App::UI::WeaponLook look(curWeaponIdx, App::UI::WeaponPlace::CARD);
    const TBL::Data::CArms row = Table::Reader().Arms[curWeaponIdx];
    SetWeaponInfo();

    iconGrade->SetSpriteName(look.gradeSprite);
    labelWeaponName->SetText(row.Name());
    if (const auto* grade = Global::UI::Data().GradeInfo().Find(row.RealGrade())) {
        labelWeaponGrade->SetKey(grade->text);
        labelWeaponGrade->tint = grade->trans;  // as its name's colour, but darker where that is yellow
    }
    iconWeapon->SetSprite(look.atlas, look.sprite);
    iconWeapon->MakePixelPerfect();
    iconWeapon->GetNode()->SetLocalScale(
        Util::GetWeaponImageObjScale(row.Type() + MythicWeaponUtil::HEROES_FROM, false));
    if (look.colours) {
        iconFxFront->tint = look.colours->inCir;
        iconFxBack->tint = look.colours->outCir;
    }
    labelWeaponLevel->SetText(look.levelText);
    transGroup->SetActive(look.step > 0);
    // Steps count from 1 and the objects from 0, so step 3 asks for place 2. At step 0 the place
    // would be -1, but the whole group is off then.
    Util::ShowOnly(transObjs, look.step - 1);

    enchantButtonsGroup->Init(curWeaponIdx, charIdx);
    SetEquipMark();
}

void WeaponInfo::SetEquipMark() {
    const Ref<App::UI::Unit> unit = Global::UI::Data().Unit()[charIdx];
    bool worn = false;
    // A battle pet wears several parts, and one match among them is enough. A hero is compared in
    // one place only, the holy or the ordinary one, and a unit with neither base counts as not
    // wearing it.
    if (unit->Bpbase())
        worn = std::ranges::count(unit->Bpbase()->Weapon(), curWeaponIdx, [](const auto& part) { return part.second; });
    else if (unit->Base())
        worn = curWeaponIdx == (isHoly ? unit->Base()->HolyWeapon() : unit->Base()->Weapon());
    equipedGroup->SetActive(worn);
}

void WeaponInfo::SetWeaponInfo() {
    // The three kinds exclude each other, and holy goes first: a holy weapon of a helper is no
    // treasure.
    const bool isTreasure = isHelper && !isHoly, isPlain = !isHoly && !isTreasure;
    holyStatGroup->SetActive(isHoly);
    treasureStatGroup->SetActive(isTreasure);
    weaponStatGroup->SetActive(isPlain);
    if (!isPlain) {
        App::StatsList worn, owned;
        // Splits the stats into those for wearing and those for owning. A treasure shows only the
        // latter, so its worn list stays unused.
        Util::SeparateHolyStat(curWeaponIdx, worn, owned);
        if (isHoly) FillRows(holyEquipDesc, worn, true);
        FillRows(isHoly ? holyCollectionDesc : treasureCollectionDesc, owned, true);
        return;
    }

    const bool isPart = IsBattlePet();
    weaponStatCollectionStatsGroup->SetActive(!isPart);
    weaponStatBattlePetSetStatsGroup->SetActive(isPart);
    const auto weapon = User().WeaponInven().GetOr(curWeaponIdx);
    // A weapon that the player does not own gives an empty list, which clears the rows instead of
    // leaving those of the weapon before.
    FillRows(wpEquipDesc, weapon ? weapon->GetStatList(WEAPON_APPLY::EQUIP) : App::StatsList(), false);
    if (isPart)
        SetBattlePetWeaponSetStatsInfo();
    else
        FillRows(wpCollectionDesc, weapon ? weapon->GetStatList(WEAPON_APPLY::HAVE) : App::StatsList(), false);
}

void WeaponInfo::FillRows(const Ref<Node>& group, const App::StatsList& stats, bool locks) {
    const auto weapon = User().WeaponInven().GetOr(curWeaponIdx);
    // A weapon that is not owned counts as level 1 and step 0.
    const int level = weapon ? weapon->Level() : 1, step = weapon ? weapon->Grade() : 0;
    size_t place = 0;
    for (const auto& row : group->GetAllBelow<WeaponInfoItem>()) {
        // Rows beyond the end of the list get a null stat, and stats beyond the last row are not
        // shown.
        const Ref<App::Stats> stat = place < stats.size() ? stats[place] : nullptr;
        ++place;
        // The level counts as at least 1, so a stat that opens at 1 is never locked. One that
        // opens at 30 is locked at 29 and free at 30.
        if (locks && stat && stat->OpenLevel() > std::max(level, 1))
            row->SetLocked(stat->OpenLevel(), step, stat, BATTLE_PET_LOCK_WEAPON_TYPE::NEED_WEAPON_LEVEL);
        else
            row->SetData(level, step, stat, false);
    }
}

void WeaponInfo::SetBattlePetWeaponSetStatsInfo() {
    const auto set = WeaponUtil::GetBattlePetArmsSet(curWeaponIdx);
    // A part that belongs to no set gives an empty list, and each row is then drawn without a
    // stat.
    const App::StatsList stats = set ? Util::GetBattlePetSetStatList(set.Index()) : App::StatsList();
    const auto weapon = User().WeaponInven().GetOr(curWeaponIdx);
    const int level = weapon ? weapon->Level() : 1, step = weapon ? weapon->Grade() : 0;
    const Ref<App::Data::BattlePet> pet = Global::UI::Data().Unit()[charIdx]->Bpbase();

    int order = 0;
    for (const auto& row : battlePetSetStatsDesc->GetAllBelow<WeaponInfoItem>()) {
        const Ref<App::Stats> stat = order < static_cast<int>(stats.size()) ? stats[order] : nullptr;
        // Raised before the check of the set below, which thus counts from 1 while the list counts
        // from 0: the first row shows stats[0] and asks for passive 1.
        ++order;
        if (!stat || !pet) {
            row->SetData(level, step, nullptr, false);
            continue;
        }
        using enum BATTLE_PET_LOCK_WEAPON_TYPE;
        auto lock = WeaponUtil::IsActiveBattlePetSetPassive(set, order, pet->Weapon());
        const bool active = lock == NONE;
        // The level is looked at only if the set itself does not lock the stat. If both would lock
        // it, the row tells the reason that comes from the set.
        if (active && stat->OpenLevel() > std::max(level, 1)) lock = NEED_WEAPON_LEVEL;
        if (lock == NONE)
            row->SetData(level, step, stat, active);
        else
            row->SetLocked(stat->OpenLevel(), step, stat, lock);
    }
}
