#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CArmsShop.h"

class Label;
class Sprite;

// One thing in the master's shop. Everybody may look at it; the master and the officers buy it, so often a day.
class GuildMasterShopItem : public Component {
    COMPONENT(GuildMasterShopItem, Component)

    void Init(TBL::Data::CArmsShop offer);
    void RefreshItem();

private:
    void SetItem();
    void SetPackageItem();
    void SetCharacterItem();
    bool BuyCheck() const;
    void OnClickBuyBtn();
    void OnBuyItem();

    Ref<Node> buttonBuy, GOBuyBtn, GOBuyBtnCover, GOBoxPackageBtnGrp;
    std::vector<Ref<Node>> goProductGroups;       // a hero, anything else
    std::vector<Ref<Sprite>> goBoxPackageGroups;  // by the column TypeOption
    Ref<Label> LBTitle, LBSubTitle, LBBuyCost, LBBuyCostDisabled, LBBuyCountDisabled, LBBuyCount;
    Ref<Sprite> SPWeaponIcon, SPWeaponShodow, SPCharSellIcon, SPBuyCostIcon, SPBuyCostIconDisabled;

    TBL::Data::CArmsShop item;
};
