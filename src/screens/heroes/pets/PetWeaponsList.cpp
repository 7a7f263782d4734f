/*
 * Shows the outfits of the table in a wrapping list and passes changes on to the rows in sight.
 * Init gives the list a callback that fills a row for an index. Later calls either have the list
 * fill its children again or walk the shown rows and their weapons, so rows out of sight are left
 * until they are filled.
 */
#include "screens/heroes/pets/PetWeaponsList.h"

#include "model/units/BattlePet.h"
#include "screens/weapons/list/WeaponItem.h"
#include "screens/weapons/list/WeaponList.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(PetWeaponsList) {
    FIELD(setWrap, outfit);
}

void PetWeaponsList::Init(int charIdx) {
    constexpr int ROWS = 4;
    nowCharIdx = charIdx;
    const std::vector<TBL::Data::CPetArmsSet> sets = Table::Reader().PetArmsSet.Values();
    // The callback outlives Init, so it holds its own copy of sets. The pet is read from the
    // member each time a row is filled.
    setWrap->Show<PetWeaponsItem>(
        outfit, ROWS, static_cast<int>(sets.size()),
        {this, [this, sets](PetWeaponsItem& row, int index) { row.Init(nowCharIdx, sets[index]); }});
    Global::UI::Panel().RefreshWeaponTransAlarm();
}

std::vector<Ref<PetWeaponsItem>> PetWeaponsList::ShownRows() const {
    // Hidden rows are passed over, as they may hold an outfit that is no longer in view.
    return setWrap->GetNode()->GetAllBelow<PetWeaponsItem>(Node::SHOWN_ONLY);
}

std::vector<Ref<WeaponItem>> PetWeaponsList::ShownWeapons() const {
    std::vector<Ref<WeaponItem>> weapons;
    for (const auto& row : ShownRows()) weapons.insert(weapons.end(), row->Items().begin(), row->Items().end());
    return weapons;
}

void PetWeaponsList::RefreshSettingButton() {
    for (const auto& row : ShownRows()) row->SetButton();
}

void PetWeaponsList::AllRefresh() {
    setWrap->UpdateChildren();
    setWrap->SetSpringPanel();
}

// A new part may complete an outfit.
void PetWeaponsList::Refresh(int weaponIdx, bool isForce) {
    // A forced refresh fills the rows again, and each Init updates its own button, so the finer
    // steps below are not needed.
    if (isForce) return setWrap->UpdateChildren();
    for (const auto& weapon : ShownWeapons()) weapon->RefreshWeapon(weaponIdx);
    RefreshSettingButton();
}

void PetWeaponsList::SelectWeapon(int weaponIdx) {
    // Only clears the others; the named weapon is left as it is and is not selected here.
    for (const auto& weapon : ShownWeapons())
        if (weapon->WeaponIndex() != weaponIdx) weapon->UnselectItem();
}

void PetWeaponsList::EqiupWeapon(int) {
    // Each mark is read again, whatever weapon was named, because putting one part on can take
    // another off.
    for (const auto& weapon : ShownWeapons()) weapon->SetMarkEquip();
    RefreshSettingButton();
}

void PetWeaponsList::UnselectAll() {
    // Relies on no part having index 0: then no weapon matches and each shown one is cleared.
    SelectWeapon(0);
}

int PetWeaponsList::GetPrevNextIdx(int nowIdx, bool isPrev) const {
    // Collected from the whole weapon table and not from the shown rows, so that stepping also
    // reaches parts scrolled out of sight.
    std::vector<int> parts;
    for (const auto [id, row] : Table::Reader().Arms)
        if (row.Type() == App::Data::BattlePet::unitType) parts.push_back(id);
    return WeaponList::OwnedNeighbour(parts, nowIdx, isPrev);
}
