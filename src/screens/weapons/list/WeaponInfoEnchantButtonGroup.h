#pragma once

#include "engine/scene/Node.h"

class ButtonAnimationControl;
class Label;
class Progress;
class Sprite;

// The lower end of the weapon card: copies held and needed, and the way to the next level or what is missing for it.
class WeaponInfoEnchantButtonGroup : public Component {
    COMPONENT(WeaponInfoEnchantButtonGroup, Component)

    void Init(int idx, int charIdx);
    void SetData();

private:
    void OpenUpgrade();
    void OnClickWeaponBuyBtn();

    Ref<Node> lackButtonGroup, enchantButtonGroup, buyButtonGroup, maxLevelButtonGroup, fullUpgradeButtonGroup;
    Ref<Node> buttonEnchant, buttonBuyWeapon, buttonBuyOne, upIconObj, fullProgressObj;
    Ref<Progress> lackProgressBar;
    Ref<Label> labelProgress, labelFullProgress, labelLack, labelCost, labelEnchantCost;
    Ref<Sprite> iconStoneLack, iconStoneEnchant;

    int weaponIndex = -1, characterIndex = 0;
};
