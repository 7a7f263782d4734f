/*
 * Keeps the unit part of the view cache: the map from table id to unit view, two lists of
 * characters in formation order, and the pet records that tell who wears a weapon. Unit() and the
 * two sorted getters fill their part on first demand, while SetUnitInfo works them out anew. The
 * weapon methods copy the pet records out of the unit map before they look, so they learn of a pet
 * once that map has been built.
 */
#include "model/user/User.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CHelper.h"
#include "tables/rows/CSpwan.h"
#include "ui/helpers/Formats.h"
#include "ui/views/DataEntries.h"
#include "ui/views/UnitKinds.h"

namespace App::UI {

using Global::Data::User;

namespace {

// A pet's id with its icon and flag colour; the colour stays text until WembSpriteName converts
// it.
struct PetMark {
    int pet;
    const char* icon;
    const char* flagColor;
};

constexpr PetMark PET_MARKS[] = {
    {9990, "icon_tabmenu_0135", "0,31,105,255"},
    {9991, "icon_tabmenu_0138", "31,120,102,255"},
    {9992, "icon_tabmenu_0141", "83,20,199,255"},
};

// Joins the characters with the spawn rows of group 1 by position and puts the greatest x first:
// ids 7, 8 and 9 at x 1, 3 and 2 come out as 8, 9, 7. A character whose position has no such row
// is left out.
std::vector<int> FrontFirst(const std::vector<Ref<App::Data::PC>>& characters) {
    constexpr int PLAYERS_GROUP = 1;
    struct SortItem {
        int idx;
        float pos;
    };
    std::vector<SortItem> items;
    for (const Ref<App::Data::PC>& character : characters)
        for (const auto [id, slot] : Table::Reader().Spwan)
            if (slot.Group() == PLAYERS_GROUP && slot.Pos() == character->Desc->Pos)
                items.push_back({character->Idx(), slot.PosX()});
    // Stable, so that characters with the same x keep the order in which they came in.
    std::ranges::stable_sort(items, std::greater(), &SortItem::pos);

    std::vector<int> order;
    for (const SortItem& item : items) order.push_back(item.idx);
    return order;
}

bool Wears(const Net::BattlePet& pet, int weaponIdx) {
    return std::ranges::any_of(pet.weapons, [&](const auto& part) { return part.second == weaponIdx; });
}

}  // namespace

Ref<Unit> Data::UnitMap::operator[](int idx) const {
    return At(idx);
}

const Data::UnitMap& Data::Unit() {
    if (!entries->unitMap) InitUnit();
    return *entries->unitMap;
}

void Data::InitUnit() {
    // Made aside, so that a failure leaves no half map for good.
    UnitMap units = entries->unitMap.value_or(UnitMap());
    // Views made earlier stay in the map and are only checked; the loops below add what is
    // missing.
    for (const auto& [id, view] : units) view->Check();
    for (const auto [id, row] : Table::Reader().Character) {
        if (units.Contains(id)) continue;
        if (row.UnitType() == App::Data::BattlePet::unitType)
            units.Add(id, Make<Battlepet>(row));
        else
            units.Add(id, Make<PC>(row));
    }
    // Runs after the characters, so an id found in both tables keeps its character view.
    for (const auto [id, row] : Table::Reader().Helper)
        if (!units.Contains(id)) units.Add(id, Make<Helper>(row));
    // Nothing is removed above, so an equal size means the same ids, and the stored map can stay.
    if (!entries->unitMap || entries->unitMap->Size() != units.Size()) entries->unitMap = std::move(units);
}

void Data::UnitClear() {
    entries->unitMap.reset();
    UI::Unit::DropPendingLevelUp();
}

// The unit map comes first. The sorted lists are made of PCs, so a call for battle pets leaves
// them as they are.
void Data::SetUnitInfo(bool isBattlePet) {
    InitUnit();
    if (!isBattlePet) {
        SetSortedPC();
        SetSortedCharacterInven();
    }
    InitWeapon();
}

// Answers from the cached list until SetSortedPC runs again, so a new formation does not show by
// itself.
std::vector<int> Data::SortedPC() {
    if (!entries->sortedPC) SetSortedPC();
    return *entries->sortedPC;
}

std::vector<int> Data::SortedCharInven() {
    if (!entries->sortedCharInven) SetSortedCharacterInven();
    return *entries->sortedCharInven;
}

void Data::SetSortedPC() {
    entries->sortedPC = FrontFirst(User().PC().Values());
}

void Data::SetSortedCharacterInven() {
    std::vector<Ref<App::Data::PC>> owned;
    for (const auto& [id, record] : User().CharacterInven()) owned.push_back(record->Tag().As<App::Data::PC>());
    entries->sortedCharInven = FrontFirst(owned);
}

// Does nothing before the unit map exists, and passes over views without a Bpbase.
void Data::SetBattlePetWeaponMap() {
    if (!entries->unitMap) return;
    for (const auto& [id, view] : *entries->unitMap)
        if (view->Bpbase()) entries->battlePetWeaponMap.Set(id, view->Bpbase()->battlePet);
}

bool Data::IsEquipedBattlePetWeapon(int weaponIdx) {
    int wearer = NO_PET;
    return IsEquipedBattlePetWeapon(weaponIdx, wearer);
}

// Writes `charIdx` in either case: the first wearer found, or NO_PET.
bool Data::IsEquipedBattlePetWeapon(int weaponIdx, int& charIdx) {
    SetBattlePetWeaponMap();
    const auto& pets = entries->battlePetWeaponMap;
    const auto wearer = std::ranges::find_if(pets, [&](const auto& pet) { return Wears(*pet.second, weaponIdx); });
    charIdx = wearer == pets.end() ? NO_PET : wearer->first;
    return charIdx != NO_PET;
}

// Does not stop at the first wearer; the view gives the weapon up before the user data hears of
// it.
void Data::UnSetBattlePetWeapon(int weaponIdx) {
    SetBattlePetWeaponMap();
    for (const int id : entries->battlePetWeaponMap.Keys()) {
        if (!Wears(*entries->battlePetWeaponMap.At(id), weaponIdx)) continue;
        Unit()[id]->Bpbase()->UnSetWeapon(id, weaponIdx);
        User().OnWeaponSwap(id, weaponIdx);
    }
}

// An icon needs three things: a known pet, the weapon on it, and a row in PET_MARKS. Pet 9991
// wearing the weapon gives "icon_tabmenu_0138" and its colour; without the weapon it gives "-" and
// white. `mark` may point past the table, so it is read only when `marked` holds.
std::string Data::WembSpriteName(int charidx, int weaponidx, Color& flagColor) {
    SetBattlePetWeaponMap();
    const Ref<Net::BattlePet> pet = entries->battlePetWeaponMap.GetOr(charidx);
    const PetMark* mark = std::ranges::find(PET_MARKS, charidx, &PetMark::pet);
    const bool marked = pet && Wears(*pet, weaponidx) && mark != std::end(PET_MARKS);
    flagColor = marked ? Util::ConvertColor(mark->flagColor) : Color{1, 1, 1, 1};
    return marked ? mark->icon : "-";
}

}  // namespace App::UI
