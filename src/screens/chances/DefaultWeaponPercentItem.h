#pragma once

#include "engine/content/Template.h"
#include "screens/chances/DefaultAssetPercentItem.h"

// Which weapons a row of a box stands for.
struct WeaponFilter {
    int rarity;
    int charBoxType;           // their Type; 0: any
    bool isPetWeapon = false;  // their HolySeason instead
};

// One weapon and its share.
class DefaultWeaponInSideItem : public Component {
    COMPONENT(DefaultWeaponInSideItem, Component)

    void SetData(const std::string& name, const std::string& rate);

private:
    Ref<Label> labelName, labelRate;
};

// The entry for a weapon of some grade, with every weapon that it can be. They share its chance evenly.
class DefaultWeaponPercentItem : public DefaultAssetPercentItem {
    COMPONENT(DefaultWeaponPercentItem, DefaultAssetPercentItem)

    void SetData(const BoxChance& chance, const WeaponFilter& filter);

private:
    Ref<Node> w_grid;
    Template weaponPref;
};
