#include "screens/chances/DefaultPercentGrp.h"

#include "engine/widgets/TableLayout.h"

DESCRIBE(DefaultPercentGrp) {
    FIELD(assetItemPref);
    FIELD(weaponItemPref);
    FIELD(grid);
}

void DefaultPercentGrp::SetAssetRate(const BoxChance& chance) {
    prefList.Add<DefaultAssetPercentItem>(assetItemPref, *grid)->SetData(chance);
    grid->Reposition();
}

void DefaultPercentGrp::SetWeaponRate(const BoxChance& chance, const WeaponFilter& filter) {
    prefList.Add<DefaultWeaponPercentItem>(weaponItemPref, *grid)->SetData(chance, filter);
    grid->Reposition();
}
