/*
 * Shows what a package contains and starts its purchase, either for a billing product or for an
 * item of the arms shop. Init reads the opening, hides every group and button, then lets one
 * branch show what it needs. For products the goods type picks the group: parcel, lantern levels,
 * or a period item with or without its running bonus. The buying is done by the action the opener
 * passed in. The panel only follows the paid state, to switch between buying and claiming.
 */
#include "screens/shop/packages/BuyPackageInfoPanel.h"

#include "core/enums/GOODS_TYPE.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/user/User.h"
#include "screens/common/StoreProduct.h"
#include "screens/shop/BuyItemInfoPanel.h"
#include "screens/shop/cards/ProductOffer.h"
#include "screens/shop/packages/PackageInfoPanelMontlyItemBonusGroup.h"
#include "screens/shop/packages/PackageInfoPanelMontlyItemGroup.h"
#include "screens/shop/packages/PackageInfoPanelNormalItemGroup.h"
#include "screens/shop/packages/PackageInfoPanelStraightUpgradeGroup.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CArmsBox.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/RewardNames.h"
#include "ui/helpers/Sales.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(BuyPackageInfoPanel) {
    FIELD(straightUpgradeGroup, monthlyItemGroup, normalPackageGroup, monthlyItemBonusGroup, buttonClose, buttonDetail,
          buttonBuy, buttonGet, labelTitle, labelSubTitle, labelGuideInfo, labelCost, labelCurrency, mainTrans);
    FIELD(GOArmBoxInfoGrp, SPABBoxIcon, SPABWeaponIcon, SPABCharacterIcon, GOABOneCharPackageGrp, SPABOnePackageIcon);
    FIELD(GOInfoTextGrp, GOInfoGrp, LBInfoTextDesc, LBABPartyBonusInfo, LBSubInfoAB, GOShopBuyBtnGrp, SPArmShopIcon);
    FIELD(LBArmShopValue, SPDisableCover, GOArmsBoxBuyEff);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonDetail, OnClickButtonDetail);
    CLICK(buttonBuy, OnClickBuyBtn);
    CLICK(buttonGet, OnClickBuyBtn);
    CLICK(GOShopBuyBtnGrp, OnClickBuyArmsShopBtn);
}

namespace {

using App::Enum::ShopItemType;
using enum App::Enum::UI_PANEL;
using Global::Data::User;

constexpr float BESIDE_A_CHARACTER = 180;  // units that the frame gives way

}  // namespace

void BuyPackageInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // The order matters: the opening decides the branch below, and the reset must come before it,
    // since the branch only switches things on.
    ReadOpening();
    ResetGroups();
    if (isBillingItem)
        SetBillingData();
    else
        SetArmShopData();
    // The store may answer after the panel has closed, hence the lease. The button is then set
    // again, so that it shows the price known by now.
    StoreProduct::CheckStore([self = Lease(this)] {
        if (self && self->isBillingItem) self->SetBillingButton();
    });
}

void BuyPackageInfoPanel::OnFrame() {
    if (!IsShown() || IsClosing()) return;
    // buttonGet is active exactly when the product was paid at the last redraw. Comparing the two
    // each frame catches a payment that completes while the panel is open, without redrawing on
    // every frame.
    if (isBillingItem && buttonGet->IsActive() != Util::IsPaid(billingTableInfo)) SetBillingButton();
}

// A product needs nothing here, as OnFrame already follows its state.
void BuyPackageInfoPanel::Reload() {
    if (!isBillingItem) SetArmShopButton();
}

void BuyPackageInfoPanel::ReadOpening() {
    const auto opening = data.Get<App::UI::PackageOpening>(0);
    buyAction = opening.buy;
    buyCheckFunc = opening.canBuy;
    closeAction = opening.onClose;

    // A product id of 0 means that the panel was opened for an arms shop item.
    isBillingItem = opening.product != 0;
    billingTableInfo = Table::Reader().Billing.Find(opening.product);
    item = Table::Reader().ArmsShop.Find(opening.shopItem);
    // The box of the product comes first, then that of the shop item, and 0 if neither row was
    // found.
    const int box = billingTableInfo ? billingTableInfo.ArmsBoxID() : item ? item.BoxID() : 0;
    desc = Table::GenData().ArmsBoxDesc[box];
    shopItemType = opening.type;
    const bool isParcel = billingTableInfo && billingTableInfo.GoodsType() == App::Enum::GOODS_TYPE::PARCEL;
    // A parcel is treated as a PackageItem wherever it was opened from; only SingleWeaponPack
    // keeps its own type.
    if (isParcel && shopItemType != ShopItemType::SingleWeaponPack) shopItemType = ShopItemType::PackageItem;
}

void BuyPackageInfoPanel::ResetGroups() {
    SetStateChracterPackageItem(false);
    SetSubTitle("");
    // A negative id means there is no box to look into; SetPackageInfo may replace it.
    detailId = -1;
    normalPackageGroup->Reset();
    DisableAllBtn();
    DisableInfoGrp();
    buttonDetail->SetActive(false);
}

void BuyPackageInfoPanel::DisableAllBtn() {
    for (const Ref<Node>& button : {buttonBuy, buttonGet, GOShopBuyBtnGrp}) button->SetActive(false);
}

void BuyPackageInfoPanel::DisableInfoGrp() {
    for (const Ref<Node>& part :
         {labelGuideInfo->GetNode(), normalPackageGroup->GetNode(), straightUpgradeGroup->GetNode(),
          monthlyItemGroup->GetNode(), monthlyItemBonusGroup->GetNode(), GOArmBoxInfoGrp})
        part->SetActive(false);
}

void BuyPackageInfoPanel::SetSubTitle(const std::string& text) {
    labelSubTitle->SetText(text);
}

void BuyPackageInfoPanel::SetStateChracterPackageItem(bool hasCharacter) {
    // The position is absolute, so calling this again does not push the frame further, and false
    // brings it back to 0.
    mainTrans->SetLocalPosition({hasCharacter ? BESIDE_A_CHARACTER : 0, 0, 0});
}

void BuyPackageInfoPanel::ClickCloseBtn(const Ref<Node>& go) {
    if (IsClosing()) return;
    // The action is taken out of the field before it runs, so the panel does not hold on to it
    // afterwards. Buying ends the panel without calling it.
    std::exchange(closeAction, nullptr)();
    TSBasePanel::ClickCloseBtn(go);
}

// What is paid but not delivered goes the same way: the purchase knows it, and asks for no money.
void BuyPackageInfoPanel::OnClickBuyBtn() {
    if (IsClosing()) return;
    // Ending first makes a second click stop at IsClosing, so buyAction is started once.
    EndPanel();
    buyAction();
}

void BuyPackageInfoPanel::OnClickButtonDetail() {
    if (const auto row = Table::Reader().ArmsBox.Find(detailId))
        Global::UI::Panel().ShowPanel(BuyItemInfoPanel::Opening{.box = row});
}

void BuyPackageInfoPanel::SetBillingData() {
    // A missing product or description counts as kind 0, so the type is not read from an empty
    // row. A kind that is neither a parcel, nor lantern levels, nor a period closes the panel, and
    // the return leaves the buttons hidden.
    const int kind = billingTableInfo && desc ? billingTableInfo.GoodsType() : 0;
    labelGuideInfo->GetNode()->SetActive(true);
    if (kind == App::Enum::GOODS_TYPE::PARCEL)
        SetPackageInfo();
    else if (kind == App::Enum::GOODS_TYPE::LANTERN_LEVELS)
        SetPenguinData();
    else if (!App::Enum::IsPeriod(kind))
        return EndPanel();
    else if (User().IsPeriodBonusActive(billingTableInfo.ProductID()))
        SetPeriodItemBonusData();
    else
        SetPeriodItemData();
    SetBillingButton();
}

void BuyPackageInfoPanel::SetPackageInfo() {
    labelTitle->SetText(Util::OneLine(desc.Name()));
    // The subtitle borrows the limit text of the shop card, so both say the same.
    SetSubTitle(ProductOffer(billingTableInfo, shopItemType).Face().limit);
    normalPackageGroup->GetNode()->SetActive(true);
    // Init returns the box that the detail button will open, or a negative number for none.
    // HasCharacter is asked only after it, when the group knows its contents.
    detailId = normalPackageGroup->Init(billingTableInfo, shopItemType);
    buttonDetail->SetActive(detailId >= 0);
    SetStateChracterPackageItem(normalPackageGroup->HasCharacter());
}

void BuyPackageInfoPanel::SetPeriodItemBonusData() {
    labelTitle->SetText(Util::OneLine(billingTableInfo.ProductName()));
    monthlyItemBonusGroup->GetNode()->SetActive(true);
    // This group alone is also handed the panel itself.
    monthlyItemBonusGroup->Init(billingTableInfo, desc, *this);
}

void BuyPackageInfoPanel::SetPeriodItemData() {
    labelTitle->SetText(Util::OneLine(billingTableInfo.ProductName()));
    monthlyItemGroup->GetNode()->SetActive(true);
    monthlyItemGroup->Init(billingTableInfo, desc);
}

void BuyPackageInfoPanel::SetPenguinData() {
    labelTitle->SetText(Util::OneLine(desc.Name()));
    // The first option of the product fills the gap in the text: an option of 30 puts 30 in the
    // place of {0}.
    SetSubTitle(Text::Format(Util::UIText("UI_BUY_PACKAGE_01"), billingTableInfo.GoodsOption(1)));
    straightUpgradeGroup->GetNode()->SetActive(true);
    straightUpgradeGroup->Init(billingTableInfo, desc);
}

// Exactly one of the two buttons is active afterwards, which OnFrame relies on. The price is
// written even for a paid product, where the buy button is hidden.
void BuyPackageInfoPanel::SetBillingButton() {
    const bool isPaid = Util::IsPaid(billingTableInfo);
    buttonGet->SetActive(isPaid);
    buttonBuy->SetActive(!isPaid);
    const StoreProduct::Price price = StoreProduct::PriceOf(billingTableInfo);
    labelCurrency->SetText(price.sign);
    labelCost->SetText(price.number);
}
