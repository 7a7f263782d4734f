/*
 * Prices, limits and sells the rows of the arms shop. Rows paid in event coins have their own
 * price and counter, guild gold goes by the guild's count, and the others by the box counters. Buy
 * sends the request; on an answer with rewards it opens the box, redraws the screens and calls
 * back, in this order.
 */
#include "screens/common/BoxPurchase.h"

#include "core/enums/ASSET.h"
#include "core/enums/WARE.h"
#include "engine/base/Text.h"
#include "model/social/Guild.h"
#include "model/user/Links.h"
#include "model/user/User.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/EventScreens.h"
#include "ui/panels/links/RewardScreens.h"
#include "ui/panels/links/ShopScreens.h"
#include "ui/views/UIApiList.h"

using App::Enum::ASSET;
using Global::Data::User;
using TBL::Data::CArmsShop;

namespace {

// The fairs sell for their own coins, and count purchases over all their days.
bool IsOfFair(const CArmsShop& row) {
    // The range test needs the event coins to lie side by side in the enum.
    return row.SellType() >= static_cast<int>(ASSET::EVENT_COIN_1) &&
           row.SellType() <= static_cast<int>(ASSET::EVENT_COIN_11);
}

// The first three heroes who did not simply join.
void CountHeroes() {
    constexpr int JOINED[] = {1001, 1002, 1004};
    const auto bought = std::ranges::count_if(
        User().CharacterInven(), [&](const auto& entry) { return !std::ranges::count(JOINED, entry.second->idx); });
    // With 1001, 1002 and two other heroes in the inventory this sends Hero_2_Buy; from the fourth
    // other hero on nothing is sent.
    if (bought >= 1 && bought <= 3) App::Data::DeviceLink::Inst().SendEvent(Text::Format("Hero_{0}_Buy", bought));
}

}  // namespace

int BoxPurchase::PriceOf(const CArmsShop& row) {
    const App::Net::ShopBoxMap& counters = User().ShopBoxMap();
    return IsOfFair(row) ? counters.GetBuyEventStorePrice(row.Index()) : counters.GetBuyPrice(row.Index());
}

bool BoxPurchase::IsSoldOut(const CArmsShop& row) {
    // Zero or less means no limit, so such a row is never sold out.
    if (row.DayLimit() <= 0) return false;
    if (row.SellType() == static_cast<int>(ASSET::GUILD_GOLD))
        return Global::Data::Guild().GetGuildShopCount(row.Index()) >= row.DayLimit();
    const auto counter = User().ShopBoxMap().GetOr(row.Index());
    // A row without a counter is taken as not sold out.
    return counter && (IsOfFair(row) ? counter->count : counter->BuyCount()) >= row.DayLimit();
}

void BoxPurchase::Buy(const CArmsShop& row, const Action& bought) {
    // The capture by value copies the row and the callback, since the answer may come when the
    // caller's references are gone.
    App::UI::UIApiList::ShopBuyBox(row.Index(), [=](const Ref<const App::Net::ShopBuyBox::Ack>& ack) {
        // Without an answer or rewards it stops here: nothing is redrawn and `bought` does not
        // run.
        if (!ack || ack->rewardList.empty()) return;
        if (row.Type() == App::Enum::WARE::HERO) CountHeroes();
        // Parcels skip the box opening, but the redraw and the callback still follow.
        if (row.Type() != App::Enum::WARE::PARCEL)
            Global::UI::Panel().ShowPanel(
                App::UI::BoxOpening{.rewards = ack->rewardList, .box = row.BoxID(), .soldAs = row});
        RefreshScreens(row);
        bought();
    });
}

void BoxPurchase::RefreshScreens(const CArmsShop& row) {
    App::UI::Panel& panels = Global::UI::Panel();
    // This goes by the shop type, unlike IsOfFair, which goes by the coin.
    if (!App::Enum::IsFair(row.ShopType())) {
        panels.ForceRefrashWeapon();
        if (auto* shop = panels.As<App::UI::IShopPanel>(App::Enum::UI_PANEL::SHOP_PANEL)) shop->RefreshItems();
    } else if (auto* events = panels.As<App::UI::IEventPanel>(App::Enum::UI_PANEL::EVENT_PANEL)) {
        events->RefreshEventStore(false);
    }
}
