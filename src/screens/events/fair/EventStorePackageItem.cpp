/*
 * Fills the card of a parcel and leads its clicks to the sale or to the detail panel. The row is
 * kept in CBi, since the clicks come after Init has returned and need its product id. A paid
 * parcel swaps the price and the purchase button for the button that fetches it.
 */
#include "screens/events/fair/EventStorePackageItem.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "screens/chances/CommonPercentInfoPanel.h"
#include "screens/common/BoxPicture.h"
#include "screens/common/StoreProduct.h"
#include "ui/helpers/ProductSale.h"
#include "ui/helpers/Sales.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/EventScreens.h"

DESCRIBE(EventStorePackageItem) {
    FIELD(labelTitle, labelSubTitle, labelCost, labelCurrency, imgIcon, iconCurrency, buttonPurchase, buttonDetail,
          buttonReceiveSet, goCostGrp);
    CLICK(buttonPurchase, OnClickedPurchase);
    // Both buttons share one handler, so a change to the purchase also changes how a paid parcel
    // is fetched.
    CLICK(buttonReceiveSet, OnClickedPurchase);
    CLICK(buttonDetail, OnClickedDetail);
}

using App::Enum::UI_PANEL;

void EventStorePackageItem::Init(const TBL::Data::CBilling& cbi) {
    CBi = cbi;
    labelTitle->SetText(cbi.ProductName());
    labelSubTitle->SetText(cbi.Description());
    BoxPicture::Show(*imgIcon, cbi.ArmsBoxID(), BoxPicture::THINGS);

    const bool isPaid = Util::IsPaid(cbi);
    buttonReceiveSet->SetActive(isPaid);
    buttonPurchase->SetActive(!isPaid);
    goCostGrp->SetActive(!isPaid);
    const StoreProduct::Price price = StoreProduct::PriceOf(cbi);
    iconCurrency->SetSpriteName("icon_money_" + price.currency);
    labelCurrency->SetText(price.sign);
    labelCost->SetText(price.number);
}

void EventStorePackageItem::OnClickedPurchase() {
    // The window is looked up when the sale reports back; true asks it for the parcels, and
    // without a window nothing happens.
    const Action refresh = [] {
        if (auto* window = Global::UI::Panel().As<App::UI::IEventPanel>(UI_PANEL::EVENT_PANEL))
            window->RefreshEventStore(true);
    };
    ProductSale::Buy(CBi.ProductID(), App::Enum::ShopItemType::Normal, {.bought = refresh});
}

void EventStorePackageItem::OnClickedDetail() {
    Global::UI::Panel().ShowPanel(
        CommonPercentInfoPanel::Opening{.product = CBi.ProductID(), .title = CBi.ProductName()});
}
