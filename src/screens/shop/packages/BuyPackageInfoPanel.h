/*
 * Declares the popup for one shop offer and keeps that offer in its fields. The steps for the
 * weapon shop take no arguments and read item, desc and buyCheckFunc, so these must be filled
 * before SetArmShopData runs. The buy button of the weapon shop has a handler of its own, which
 * passes an allowed click on to OnClickBuyBtn.
 */
#pragma once

#include <functional>

#include "core/enums/ShopItemType.h"
#include "tables/rows/CArmsBoxDesc.h"
#include "tables/rows/CArmsShop.h"
#include "tables/rows/CBilling.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class PackageInfoPanelMontlyItemBonusGroup;
class PackageInfoPanelMontlyItemGroup;
class PackageInfoPanelNormalItemGroup;
class PackageInfoPanelStraightUpgradeGroup;
class Sprite;
class ZYUIPartclePlay;

// A product or an item of the weapon shop in detail, before it is bought: App::UI::PackageOpening.
class BuyPackageInfoPanel : public TSBasePanel {
    COMPONENT(BuyPackageInfoPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    void ClickCloseBtn(const Ref<Node>& go) override;

private:
    void OnFrame() override;
    void ReadOpening();
    void ResetGroups();
    void OnClickBuyBtn();
    void OnClickBuyArmsShopBtn();
    void OnClickButtonDetail();
    void SetSubTitle(const std::string& text);
    void SetStateChracterPackageItem(bool hasCharacter);
    void DisableAllBtn();
    void DisableInfoGrp();

    // Products: BuyPackageInfoPanel.cpp.
    void SetBillingData();
    void SetPackageInfo();
    void SetPeriodItemBonusData();
    void SetPeriodItemData();
    void SetPenguinData();
    void SetBillingButton();

    // The weapon shop: BuyPackageInfoPanelArms.cpp.
    void SetArmShopData();
    void SetArmBoxInfo();
    void SetArmShopIcon();
    void SetListInfo();
    void SetPartyBonus();
    void SetArmShopButton();
    void SetParticle();
    bool CanBuyArms() const;

    Ref<PackageInfoPanelStraightUpgradeGroup> straightUpgradeGroup;
    Ref<PackageInfoPanelMontlyItemGroup> monthlyItemGroup;
    Ref<PackageInfoPanelNormalItemGroup> normalPackageGroup;
    Ref<PackageInfoPanelMontlyItemBonusGroup> monthlyItemBonusGroup;
    Ref<Node> buttonClose, buttonDetail, buttonBuy, buttonGet, mainTrans;
    Ref<Label> labelTitle, labelSubTitle, labelGuideInfo, labelCost, labelCurrency;

    // Of the weapon shop.
    Ref<Node> GOArmBoxInfoGrp, SPABCharacterIcon, GOABOneCharPackageGrp, GOInfoTextGrp, GOInfoGrp, GOShopBuyBtnGrp;
    // SPDisableCover is state as well as a picture: OnClickBuyArmsShopBtn takes a visible cover as
    // a refusal.
    Ref<Node> SPDisableCover, GOArmsBoxBuyEff;
    Ref<Sprite> SPABBoxIcon, SPABWeaponIcon, SPABOnePackageIcon, SPArmShopIcon;
    Ref<Label> LBInfoTextDesc, LBABPartyBonusInfo, LBSubInfoAB, LBArmShopValue;

    bool isBillingItem = false;
    TBL::Data::CBilling billingTableInfo;
    // Either row may be empty. The steps for the weapon shop test item and desc before they read
    // them.
    TBL::Data::CArmsShop item;
    TBL::Data::CArmsBoxDesc desc;
    Action closeAction, buyAction;
    // A further condition for buying, which CanBuyArms asks first. An empty function sets no
    // condition.
    std::function<bool()> buyCheckFunc;
    App::Enum::ShopItemType shopItemType{};
    int detailId = -1;  // the ArmsBox row of a package's chest
    // Made for the first parcel and then kept, so SetParticle leaves an existing one alone.
    Ref<ZYUIPartclePlay> effect;
};
