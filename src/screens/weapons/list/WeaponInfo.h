#pragma once

#include "engine/scene/Node.h"

class Label;
class Sprite;
class WeaponDeckSlotIconGroup;
class WeaponInfoEnchantButtonGroup;
namespace App {
struct StatsList;
}

// The weapon card: one weapon of the shown unit, what it gives and the way to its next level; or why there is none.
class WeaponInfo : public Component {
    COMPONENT(WeaponInfo, Component)

    // Weapon 0 is none. `isHoly` and `isHelper` tell the list: holy weapons, the helper's treasures.
    void Init(int charIdx, int weaponIdx, bool isHoly, bool isHelper);
    // Only when it shows that weapon, or by force.
    void Refresh(int weaponIdx, bool isForce);
    void RefreshIcon();
    void UpdateAsset();

private:
    bool ShowEmptyInfo();
    void DrawWeapon();
    void SetWeaponInfo();
    void SetBattlePetWeaponSetStatsInfo();
    // The four rows of a group; `locks`: those that the weapon's level has not opened yet say so.
    void FillRows(const Ref<Node>& group, const App::StatsList& stats, bool locks);
    void SetEquipMark();
    bool IsBattlePet() const;

    Ref<Node> InfoGrp, HolyEmptyGrp, TreasureEmptyGrp, emptyGroup;
    Ref<Label> labelHolyEmptyChar, labelTreasureEmptyChar;
    Ref<Sprite> iconGrade, iconWeapon, iconFxFront, iconFxBack;
    Ref<Label> labelWeaponName, labelWeaponGrade, labelWeaponLevel;
    Ref<Node> transGroup, equipedGroup;
    std::vector<Ref<Node>> transObjs;  // for each step
    Ref<WeaponDeckSlotIconGroup> deckSlotIconGroup;
    Ref<Node> weaponStatGroup, wpEquipDesc, wpCollectionDesc;
    Ref<Node> weaponStatCollectionStatsGroup, weaponStatBattlePetSetStatsGroup, battlePetSetStatsDesc;
    Ref<Node> holyStatGroup, holyEquipDesc, holyCollectionDesc, treasureStatGroup, treasureCollectionDesc;
    Ref<WeaponInfoEnchantButtonGroup> enchantButtonsGroup;

    int charIdx = 0, curWeaponIdx = 0;
    bool isHoly = false, isHelper = false;
};
