#pragma once

#include "core/enums/ASSET.h"
#include "engine/scene/Node.h"
#include "ui/views/WeaponLook.h"

class Arranger;
class Label;
class Progress;
class Sprite;
class WeaponUpPanel;

// The lower end of the upgrade screen: the copies of the weapon, and what can be done with it here: level it up, buy
// it, transcend it, salvage it; or why not.
class WeaponUpPanelButtonGroup : public Component {
    COMPONENT(WeaponUpPanelButtonGroup, Component)

    // The type is a WeaponUpPanel::PanelType. After a transcendence the button for it is gone.
    void Init(int weaponIdx, int weaponUpPanelType, bool isCompleteWeaponTranscendence);

    void OnClickButtonEnchant();
    void OnClickButtonBuyWeapon();
    void OnClickButtonSalvage();
    void OnClickButtonMultiSalvage();
    void OnClickButtonTrans();

private:
    using WeaponLook = App::UI::WeaponLook;
    struct Price {
        App::Enum::ASSET money;
        int amount;
    };

    Ref<WeaponUpPanel> Screen() const;
    void ShowCopies(const WeaponLook& look);
    void ShowLevelUp(const WeaponLook& look);
    void ShowTranscendence(const WeaponLook& look);
    void ShowHotDeal();
    void ShowShopOffer();
    void ShowBuying(Price price, bool canBuy, bool lacksMoney);
    void ShowNotice(const char* key);
    bool CanSalvage() const;

    Ref<Node> lackButtonGroup, enchantButtonGroup, maxLevelButtonGroup, fullUpgradeButtonGroup, buyButtonGroup;
    Ref<Node> buyButtonDisabledGroup, buttonEnchant, buttonBuyWeapon, buttonTrans, buttonTransAble, buttonTransDisable;
    Ref<Node> buttonSalvage, buttonMultiSalvage, upIconObj, fullProgressObj;
    Ref<Progress> lackProgressBar;
    Ref<Label> labelProgress, labelFullProgress, labelLack, labelCost, labelEnchantCost, labelMaxLevel, labelPrice;
    Ref<Label> labelBuyDisabled, labelTransPrice, labelTransLack, labelTransDisablePrice;
    Ref<Arranger> tableButtons;
    Ref<Sprite> iconBuyAsset, iconBuyDisabledAsset, iconTransPrice, iconTransDisablePrice, iconStoneLack;
    Ref<Sprite> iconStoneEnchant;

    int weaponIndex = -1;
    int weaponUpPanelType = 0;
    bool isCompleteWeaponTranscendence = false;
    bool isMakingWeaponTrans = false;
};
