#pragma once

#include "screens/chances/DefaultWeaponPercentItem.h"

class TableLayout;

// The list of what a box can hold.
class DefaultPercentGrp : public Component {
    COMPONENT(DefaultPercentGrp, Component)

    void SetAssetRate(const BoxChance& chance);
    void SetWeaponRate(const BoxChance& chance, const WeaponFilter& filter);
    void Release() { prefList.Release(); }

private:
    PooledRows prefList;
    Template assetItemPref, weaponItemPref;
    Ref<TableLayout> grid;
};
