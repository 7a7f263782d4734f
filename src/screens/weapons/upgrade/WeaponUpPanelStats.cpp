/*
 * Fills the stat rows of the weapon upgrade screen. SetDetailInfo switches on the group that fits
 * the weapon, gathers its stats and passes each list to a filling method chosen by the panel type.
 * Those methods all go through ForEachRow, which pairs rows with stats by position, and leave the
 * drawing to WeaponUpStatItem. A weapon that the player lacks counts as level 0 and grade 0. The
 * panel's weaponIdx, weapon and curPanelType are read here, so they must be set before
 * SetDetailInfo is called.
 */
#include "core/enums/BATTLE_PET.h"
#include "core/enums/WEAPON_APPLY.h"
#include "core/enums/WEAPON_GRADE.h"
#include "engine/widgets/Arranger.h"
#include "model/rules/WeaponUtil.h"
#include "model/units/BattlePet.h"
#include "model/user/User.h"
#include "screens/weapons/upgrade/WeaponUpPanel.h"
#include "screens/weapons/upgrade/WeaponUpStatItem.h"
#include "ui/helpers/WeaponStats.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

using App::Enum::WEAPON_APPLY;
using Global::Data::User;

namespace {

using StatsList = App::StatsList;
using Stat = Ref<App::Stats>;
using LockType = WeaponUpStatItem::LockType;

// Gives each row its stat; the rows after the last one get none.
template <class Fill>
void ForEachRow(const Ref<Node>& rows, const StatsList& stats, Fill fill) {
    // Counts rows, not stats: with five rows and three stats, the last two rows get null, on which
    // the row hides itself. Stats beyond the last row are not shown.
    size_t place = 0;
    for (const auto& row : rows->GetAllBelow<WeaponUpStatItem>()) {
        fill(*row, place < stats.size() ? stats[place] : nullptr);
        ++place;
    }
}

// A stat that opens at level 1 or below is never locked, not even at level 0. One that opens at 10
// is locked at level 9 and free at 10. Null counts as unlocked, so the caller goes on to the
// setter that hides the row.
bool IsLocked(const Stat& stat, int level) {
    return stat && stat->OpenLevel() > 1 && level < stat->OpenLevel();
}

void PlaceAt(const Ref<Node>& group, float y) {
    group->SetLocalPosition({165, y, 0});
}

}  // namespace

void WeaponUpPanel::SetDetailInfo(bool isOpen) {
    using App::Enum::WEAPON_GRADE;
    const auto mine = User().WeaponInven().GetOr(weaponIdx);
    const int level = mine ? mine->Level() : 0, grade = mine ? mine->Grade() : 0;
    const bool isHoly = weapon.Grade() == WEAPON_GRADE::Holy, isTreasure = weapon.Grade() == WEAPON_GRADE::Treasure;
    const bool isPart = weapon.Type() == App::Enum::BATTLE_PET::UNIT_TYPE;
    holyStatGroup->SetActive(isHoly);
    treasureStatGroup->SetActive(isTreasure);
    weaponStatGroup->SetActive(!isHoly && !isTreasure && !isPart);
    battlePetStatsGroup->SetActive(isPart);

    // The height depends on the panel type, so it is set on each call. The group of plain weapons
    // is not moved.
    const bool isTranscending = curPanelType == PanelType::WeaponTranscendence;
    for (const auto& group : {holyStatGroup, treasureStatGroup, battlePetStatsGroup})
        PlaceAt(group, isTranscending ? 40 : 16);
    if (isHoly || isTreasure) {
        // Both lists are filled by the call. A treasure shows just the owned one; a holy weapon
        // shows both.
        StatsList worn, owned;
        Util::SeparateHolyStat(weaponIdx, worn, owned);
        // Both methods have the same signature, so one member pointer can stand for either; keep
        // the signatures alike.
        const auto fill = isTranscending ? &WeaponUpPanel::SetHolyTransInfo : &WeaponUpPanel::SetHolyInfo;
        if (isHoly) std::invoke(fill, this, holyEquipDesc, level, grade, worn, isOpen);
        std::invoke(fill, this, isHoly ? holyCollectionDesc : treasureCollectionDesc, level, grade, owned, isOpen);
    } else {
        SetPlainStats(mine, isPart, isOpen);
    }
    // Switched off first, so that nothing of an earlier weapon stays when this one is not owned or
    // not being transcended.
    transStatGroup.SetActive(false);
    if (isTranscending && mine) transStatGroup.SetData(weaponIdx, isCompleteWeaponTranscendence);
}

void WeaponUpPanel::SetPlainStats(const Ref<App::Net::WeaponItem>& mine, bool isPart, bool isOpen) {
    const int level = mine ? mine->Level() : 0, grade = mine ? mine->Grade() : 0;
    // This relies on the order of PanelType: an owned weapon shows its own stats in the types up
    // to WeaponTranscendence, and the stats listed for its index in the later ones.
    const bool isRaised = mine && curPanelType <= PanelType::WeaponTranscendence;
    const auto fill = [&](const Ref<Node>& rows, WEAPON_APPLY kind) {
        const StatsList stats = isRaised ? mine->GetStatList(kind) : Util::GetWeaponStats(kind, weaponIdx);
        // The order of the tests matters. The hot deal comes first, owned or not; what reaches the
        // last line is an owned weapon in one of the early panel types other than WeaponUpgrade.
        if (curPanelType == PanelType::HotDeal) return SetInfoHotDeal(rows, level, grade, stats);
        if (!isRaised) return SetWeaponInfo(rows, level, grade, stats);
        if (curPanelType == PanelType::WeaponUpgrade) return SetInfo(rows, level, grade, stats);
        SetTransInfo(rows, level, grade, stats);
    };
    if (!isPart) {
        fill(equipDesc, WEAPON_APPLY::EQUIP);
        fill(collectionDesc, WEAPON_APPLY::HAVE);
        return;
    }
    fill(battlePetEquipDesc, WEAPON_APPLY::EQUIP);
    // Set 0 stands for no set: the empty list then hides each row of the set.
    const int set = WeaponUtil::GetBattlePetWeaponSetIndex(weaponIdx);
    SetBattlePetWeaponSetStatsInfo(battlePetWeaponSetDesc, level, grade,
                                   set == 0 ? StatsList() : Util::GetBattlePetSetStatList(set), isOpen);
}

void WeaponUpPanel::SetInfo(const Ref<Node>& rows, int level, int grade, const StatsList& stats) {
    ForEachRow(rows, stats, [&](WeaponUpStatItem& row, const Stat& stat) {
        row.SetData(weaponIdx, level, grade, stat, false, false);
    });
}

void WeaponUpPanel::SetTransInfo(const Ref<Node>& rows, int level, int grade, const StatsList& stats) {
    ForEachRow(rows, stats,
               [&](WeaponUpStatItem& row, const Stat& stat) { row.SetTransData(weaponIdx, level, grade, stat); });
}

void WeaponUpPanel::SetInfoHotDeal(const Ref<Node>& rows, int level, int grade, const StatsList& stats) {
    ForEachRow(rows, stats,
               [&](WeaponUpStatItem& row, const Stat& stat) { row.SetDataHotDeal(weaponIdx, level, grade, stat); });
}

void WeaponUpPanel::SetWeaponInfo(const Ref<Node>& rows, int level, int grade, const StatsList& stats) {
    ForEachRow(rows, stats,
               [&](WeaponUpStatItem& row, const Stat& stat) { row.SetDataWeaponInfo(weaponIdx, level, grade, stat); });
}

void WeaponUpPanel::SetHolyInfo(const Ref<Node>& rows, int level, int grade, const StatsList& stats, bool isOpen) {
    // Only the row whose opening level equals the present level may flash: at level 10 with
    // isOpen, a stat opening at 10 flashes and one opening at 5 does not.
    ForEachRow(rows, stats, [&](WeaponUpStatItem& row, const Stat& stat) {
        if (IsLocked(stat, level)) return row.SetLocked(weaponIdx, level, grade, stat, LockType::NEED_WEAPON_LEVEL);
        row.SetData(weaponIdx, level, grade, stat, isOpen && stat && stat->OpenLevel() == level, false);
    });
}

void WeaponUpPanel::SetHolyTransInfo(const Ref<Node>& rows, int level, int grade, const StatsList& stats, bool isOpen) {
    ForEachRow(rows, stats, [&](WeaponUpStatItem& row, const Stat& stat) {
        // The lock is the same as in SetHolyInfo; an unlocked row compares with the next grade
        // instead of the next level.
        if (IsLocked(stat, level)) return row.SetLocked(weaponIdx, level, grade, stat, LockType::NEED_WEAPON_LEVEL);
        row.SetHolyTransData(weaponIdx, level, grade, stat, isOpen && stat && stat->OpenLevel() == level);
    });
}

void WeaponUpPanel::SetBattlePetWeaponSetStatsInfo(const Ref<Node>& rows, int level, int grade, const StatsList& stats,
                                                   bool isOpen) {
    const auto set = WeaponUtil::GetBattlePetArmsSet(weaponIdx);
    // Without a wearer, or when the wearer has no battle pet, the set is checked against an empty
    // BattleWeapons.
    const auto unit = Global::UI::Data().Unit().GetOr(wearer);
    const auto pet = unit ? unit->Bpbase() : nullptr;
    const App::Net::BattleWeapons worn = pet ? pet->Weapon() : App::Net::BattleWeapons();
    int order = 0;
    ForEachRow(rows, stats, [&](WeaponUpStatItem& row, const Stat& stat) {
        // Counts from 1 and goes up for each row, so it is the stat's place in the set as the
        // passive check expects it.
        ++order;
        LockType lock = WeaponUtil::IsActiveBattlePetSetPassive(set, order, worn);
        // The set's own lock comes first. The level is looked at only when the set gives none, so
        // a row that fails both shows the reason of the set.
        if (lock == LockType::NONE && IsLocked(stat, level)) lock = LockType::NEED_SET_LEVEL;
        if (lock != LockType::NONE) return row.SetLocked(weaponIdx, level, grade, stat, lock);
        row.SetData(weaponIdx, level, grade, stat, isOpen && stat && stat->OpenLevel() == level, true);
    });
}
