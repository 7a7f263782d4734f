/*
 * Shows one row of the arms shop in detail and buys it. Init copies the row out of the opening
 * argument, and SetData turns it into a BoxOffer whose face and button fill the labels. The row is
 * the only state kept, so a reload or a change of the paying asset simply runs SetData again. The
 * purchase itself is left to BoxPurchase.
 */
#include "screens/shop/offers/SingleOfferPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/user/User.h"
#include "screens/common/BoxPurchase.h"
#include "screens/shop/cards/BoxOffer.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Icons.h"
#include "ui/widgets/AssetLabel.h"

DESCRIBE(SingleOfferPanel) {
    FIELD(labelTitle, labelDesc, labelAmount, labelLimit, labelTime, labelGrade, owned, labelCost, labelLack,
          labelLackCost, iconItem, ribbonGrade, iconOwned, iconCost, iconLack, buttonClose, buttonBuy, buttonLack);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonBuy, ClickBuy);
}
// These two add no fields or clicks of their own; all of it is bound by the base.
DESCRIBE(PvPShopSingleInfoPanel) {}
DESCRIBE(RaidShopSingleInfoPanel) {}

void SingleOfferPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    item = data.Get<Opening>(0).offer;
    SetData();
}

void SingleOfferPanel::UpdateAsset(App::Enum::ASSET type) {
    // SellType is the asset the row is paid with, so other assets are ignored. The first test
    // covers a call that comes before Init has filled item.
    if (item && type == static_cast<App::Enum::ASSET>(item.SellType())) SetData();
}

void SingleOfferPanel::SetData() {
    const BoxOffer offer(item, App::Enum::ShopItemType::Normal);
    const ShopFace face = offer.Face();
    iconItem->SetSprite(face.atlas, face.icon);
    // Grades are not shown here, so ribbon and label are switched off on each redraw.
    ribbonGrade->GetNode()->SetActive(false);
    labelGrade->GetNode()->SetActive(false);
    labelTitle->SetText(face.title);
    labelDesc->SetText(face.note);
    labelAmount->SetText(face.amount);
    labelLimit->SetText(face.limit.empty() ? Util::UIText("UI_SHOP_NO_LIMIT") : face.limit);
    labelTime->SetText(face.time.empty() ? Util::UIText("UI_SHOP_NO_END") : face.time);
    SetButton(offer);
}

void SingleOfferPanel::SetButton(const BoxOffer& offer) {
    const auto money = static_cast<App::Enum::ASSET>(item.SellType());
    for (const auto& icon : {iconOwned, iconCost, iconLack}) icon->SetSpriteName(Util::GetAssetTypeIconName(money));
    owned->SetAsset(money);

    const ShopButton button = offer.Button();
    const std::string price = Text::Of(BoxPurchase::PriceOf(item), "n0");
    buttonBuy->SetActive(button.state == ShopButton::BUY);
    // Any state but BUY lands on the lack button, and labelLack then tells the reason in the
    // offer's own word.
    buttonLack->SetActive(button.state != ShopButton::BUY);
    labelCost->SetText(price);
    labelLackCost->SetText(price);
    labelLack->SetText(button.word);
}

void SingleOfferPanel::ClickBuy() {
    if (IsClosing()) return;
    // The panel closes only when the purchase calls back, and the lease covers a panel that is
    // gone by then.
    BoxPurchase::Buy(item, [self = Lease(this)] {
        if (self) self->EndPanel();
    });
}
