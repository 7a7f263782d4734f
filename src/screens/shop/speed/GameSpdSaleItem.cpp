/*
 * Fills one row of the speed shop and carries its purchase through, for diamonds or for an ad.
 * Init stores the shop row and draws everything from it. Later changes, such as the end of a
 * cool-down, a sale that starts or stops, or a successful purchase, go back through Init instead
 * of patching single labels. OnFrame watches for the first two, and Next receives the outcome of
 * both kinds of purchase.
 */
#include "screens/shop/speed/GameSpdSaleItem.h"

#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/user/User.h"
#include "net/connection/RunningEvents.h"
#include "net/records/EventMap.h"
#include "platform/manager/VRELManager.h"
#include "screens/shop/buffs/BuffTerms.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"
#include "ui/views/BuffShopMap.h"
#include "ui/views/Data.h"

DESCRIBE(GameSpdSaleItem) {
    FIELD(itemImage, labelTitle, labelDesc);
    OPTIONAL_FIELD(buttonAds, buttonBuy, buttonCoolTime, salePriceGroup, saleMarkObj, labelTimer, labelCost,
                   labelButtonCoolTime, labelSaleCost, labelSaleOriginalCost, spAble, spDisAble);
    CLICK(buttonBuy, OnClickButtonBuy);
    CLICK(buttonAds, OnClickButtonAds);
}

namespace {

using App::Enum::ASSET;
using App::Enum::SHOP_EVENT;

void Show(const Ref<Node>& node, bool shown) {
    if (node) node->SetActive(shown);
}

void Write(const Ref<Label>& label, const std::string& text) {
    if (label) label->SetText(text);
}

void WritePrice(const Ref<Label>& label, int price) {
    Write(label, Text::Format("{0:n0}", price));
}

}  // namespace

void GameSpdSaleItem::Init(TBL::Data::CShop row) {
    item = row;
    eventEndTime = 0;
    isTimer = false;
    SetInfo();
    SetBtn();
}

const App::UI::BuffShop& GameSpdSaleItem::Offer() const {
    return *Global::UI::Data().BuffShop()[item.ID()];
}

void GameSpdSaleItem::SetInfo() {
    labelTitle->SetText(item.Name());
    itemImage->SetSpriteName(item.IconName());
    labelDesc->SetText(item.Description());
}

void GameSpdSaleItem::SetBtn() {
    // The three buttons exclude each other: a running cool-down hides both ways to buy, otherwise
    // the currency of the row picks one.
    isTimer = BuffTerms::WaitLeft(Offer()) > 0;
    const bool isForDiamonds = item.BuyingCash() == static_cast<int>(ASSET::DIAMOND);
    Show(buttonCoolTime, isTimer);
    Show(buttonBuy, !isTimer && isForDiamonds);
    Show(buttonAds, !isTimer && !isForDiamonds);
    Show(saleMarkObj, false);
    Show(salePriceGroup, false);
    Write(labelTimer, "");
    // Rows without a price stop here, so their eventEndTime keeps the 0 that Init gave it.
    if (isTimer || !isForDiamonds) return;
    const bool isForSale = BuffTerms::IsForSale(Offer());
    Show(spAble, isForSale);
    Show(spDisAble, !isForSale);
    SetEventIcon();
}

int64_t GameSpdSaleItem::SaleEnd() const {
    const auto& events = Global::Events();
    // 0 stands for no sale, also while there are no events to ask.
    return events ? events->GetEventEndTime(SHOP_EVENT::GOODS, item.ID()) : 0;
}

void GameSpdSaleItem::SetEventIcon() {
    eventEndTime = SaleEnd();
    Show(saleMarkObj, eventEndTime != 0);
    Show(salePriceGroup, eventEndTime != 0);
    if (labelCost) labelCost->GetNode()->SetActive(eventEndTime == 0);
    WritePrice(labelCost, Offer().GetPrice());
    WritePrice(labelSaleCost, Offer().GetPrice());
    WritePrice(labelSaleOriginalCost, Offer().GetPrice(true));
}

void GameSpdSaleItem::OnFrame() {
    if (isTimer) RunTimer();
    ResetEventIcon();
}

void GameSpdSaleItem::RunTimer() {
    const auto left = ToInt64(BuffTerms::WaitLeft(Offer()));
    // Init asks WaitLeft again, so the buy buttons come back only once that is no longer above 0.
    if (left < 1) return Init(item);
    Write(labelTimer, Util::ConvertSecToTimeString(left, Util::HOURS_MINUTES_SECONDS));
}

// A sale has begun or ended.
void GameSpdSaleItem::ResetEventIcon() {
    // Before Init the item is empty and has no ID to ask a sale for, so such frames must stop
    // here.
    const bool showsPrice = item && !isTimer && item.BuyingCash() == static_cast<int>(ASSET::DIAMOND);
    // Comparing end times catches a start (0 to a time), a stop (a time to 0) and a change to a
    // sale with another end.
    if (showsPrice && SaleEnd() != eventEndTime) Init(item);
}

void GameSpdSaleItem::OnClickButtonBuy() {
    if (BuffTerms::IsForSale(Offer())) ItemBuyCost();
}

void GameSpdSaleItem::ItemBuyCost() {
    Global::UI::Data().BuffShop().BuyGoodsByAsset(item.ID(), On(this, &Self::Next));
    // Here the panel closes right after the request, while ItemBuyAD leaves it open until Next
    // reports success.
    Global::UI::Panel().End(App::Enum::UI_PANEL::GAMESPEED_SHOP_PANEL);
}

void GameSpdSaleItem::OnClickButtonAds() {
    ItemBuyAD();
}

void GameSpdSaleItem::ItemBuyAD() {
    Global::UI::Data().BuffShop().BuyGoodByAD(item.ID(), On(this, &Self::Next));
}

void GameSpdSaleItem::Next(bool isSuccess) {
    if (!isSuccess) return;
    VRELManager::shared()->SendEvent("3x_battle");
    Init(item);
    Global::UI::Panel().End(App::Enum::UI_PANEL::GAMESPEED_SHOP_PANEL);
}
