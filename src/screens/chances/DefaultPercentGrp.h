#pragma once

#include "screens/chances/DefaultWeaponPercentItem.h"

// One thing that a box can hold; or one weapon of a kind.
struct BoxEntry {
    BoxChance chance;
    std::optional<WeaponFilter> weapons;
};

// The list of what a box can hold.
class DefaultPercentGrp : public Component {
    COMPONENT(DefaultPercentGrp, Component)

    void SetData(const std::vector<BoxEntry>& entries);

private:
    Template assetItemPref, weaponItemPref;
    Ref<Node> grid;
};
