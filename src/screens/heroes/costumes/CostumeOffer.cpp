/*
 * Works out what the player can do with a costume and carries out the change. The CostumeOffer
 * constructor combines sale dates, ownership and purchase history into one state, which the cards
 * and the details panel draw from. Wear and BuyForMoney send the request or purchase, take a
 * successful answer into the user's data, refresh the screens and then tell the caller. That order
 * matters, since a refresh before the data is taken would draw the old state.
 */
#include "screens/heroes/costumes/CostumeOffer.h"

#include "core/enums/IAP_STATE.h"
#include "core/enums/SALE_PERIOD.h"
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "model/units/Wardrobe.h"
#include "model/user/ErrorPopup.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/FarEnd.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/OfferPopup.h"
#include "ui/helpers/RewardNames.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

using App::Enum::ASSET;
using App::Enum::SALE_PERIOD;
using App::Enum::UI_PANEL;
using App::Net::CostumeSet;
using Global::Data::User;
using TBL::Data::CCostume;

namespace {

// A date that is none counts as long past.
LocalTime DateOf(const std::string& text) {
    return LocalTime::TryParse(text).value_or(LocalTime());
}

// Only a purchase in the VERIFIED state counts; a costume without a product, or one with no entry
// in the history, is unpaid.
bool IsPaid(CCostume row) {
    const auto purchase = row.BillingID() != 0 ? User().IAPHistory().GetOr(row.BillingID()) : nullptr;
    return purchase && purchase->State() == App::Enum::IAP_STATE::VERIFIED;
}

// Shows the connecting panel, starts the purchase and closes the panel again when the reply comes,
// before any error popup.
void Pay(int product, const Handler<bool>& then) {
    App::UI::Panel& panels = Global::UI::Panel();
    panels.ShowPanel(UI_PANEL::CONNECTING_PANEL);
    const auto onReply = [then](const std::string& result, const std::string& reply, const auto&) {
        Global::UI::Panel().End(UI_PANEL::CONNECTING_PANEL);
        const bool isBought = result == App::Net::Result::SUCCESS;
        if (isBought)
            App::Data::Take(*NJson::Decode<App::Net::IapEndProcess::Ack>(reply));
        else
            App::Data::ShowErrorPopup(result);
        Costumes::Refresh();
        // After a refusal the player may try again; without an answer the account is about to be loaded anew.
        if (then && (isBought || result == App::Net::Result::EXPIRED)) then(isBought);
    };
    // If Guard reports failure, the panel is closed here, because onReply may not come to do it.
    if (!Guard("buying a costume", [&] { User().Purchase(product, onReply); })) panels.End(UI_PANEL::CONNECTING_PANEL);
}

}  // namespace

CostumeOffer::CostumeOffer(CCostume row) : money(static_cast<ASSET>(row.PriceType())), price(row.Price()) {
    const LocalTime now = Global::Utils().ToLocalTime();
    hasWindow = row.Saleperiod() == SALE_PERIOD::IN_A_WINDOW;
    isBeforeWindow = hasWindow && now < DateOf(row.SaleStart());
    const bool isOver = App::Data::IsPastItsDate(row);
    // Both ends belong to the window. For a sale from 10:00 to 12:00, 9:59 is before it, 12:00
    // sharp is still in it, and a second later it is neither. An end that cannot be read counts as
    // long past, so that window is closed.
    isInWindow = !isOver && (!hasWindow || (!isBeforeWindow && now <= DateOf(row.SaleEnd())));

    const Ref<App::UI::Unit> wearer = Global::UI::Data().Unit()[row.Character()];
    const int id = row.CostumeID();
    // The order of the tests sets their rank. Without the hero nothing else counts, a valid owned
    // costume outranks a purchase, and a purchase outranks the sale dates, so something paid for
    // can be claimed after the window has closed.
    if (!wearer->isHave)
        state = NO_HERO;
    else if (User().CostumeMap().IsValiate(id))
        state = wearer->Base()->Costume() == id ? WORN : OWNED;
    else if (IsPaid(row))
        state = PAID;
    else  // one that was had for some days can be had again at any time
        state = isInWindow || (!isOver && User().CostumeMap().Contains(id)) ? FOR_SALE : NOT_ON_SALE;
}

// A price of 0 is not payable by itself, so a costume sold only for real money doesn't count until
// it has been paid.
bool CostumeOffer::IsPayable() const {
    return state == PAID || (state == FOR_SALE && price > 0 && User().Assets()[money]->CheckCost(price));
}

bool Costumes::IsAnyPayable(int hero) {
    return std::ranges::any_of(App::UI::Data::GetCharCostumeList(hero),
                               [](int id) { return CostumeOffer(Table::Reader().Costume[id]).IsPayable(); });
}

std::string Costumes::TitleOf(CCostume row) {
    return Util::OneLine(row.Name());
}

// The tests run from strongest to weakest: a costume past its own date is reported as such even if
// its sale period says always.
std::string Costumes::SaleTextOf(CCostume row) {
    if (App::Data::IsPastItsDate(row)) return Util::UIText("UI_COSTUME_INFO_TEXT_01");
    if (row.Saleperiod() == SALE_PERIOD::ALWAYS) return Util::UIText("UI_Costume_07");
    if (row.Saleperiod() != SALE_PERIOD::IN_A_WINDOW) return {};
    // This covers the time before the window as well as after it; both get the same text.
    if (!CostumeOffer(row).isInWindow) return Util::UIText("UI_COSTUME_INFO_TEXT_01");
    // A window with a very distant end reads like a permanent sale instead of counting down.
    if (Util::IsFarEnd(DateOf(row.SaleEnd()))) return Util::UIText("UI_Costume_07");
    const LocalTime now = Global::Utils().ToLocalTime();
    return Text::Format(Util::UIText("EventSale_Remain"),
                        Util::ConvertLaterTimeToLang(now, DateOf(row.SaleEnd()), false));
}

void Costumes::Refresh() {
    Global::UI::Panel().RefreshCostumePanelInfo();
    Global::UI::Panel().PartyFlags = true;
}

void Costumes::Wear(CCostume row, bool on, const App::Net::Gate& gate, Handler<bool> then) {
    const auto request = Make<CostumeSet::Req>();
    request->charIdx = row.Character();
    // Index 0 stands for wearing no costume, which is how taking off is sent.
    request->idx = on ? row.CostumeID() : 0;
    // Both outcomes refresh the screens before the caller hears of them, so a handler that redraws
    // or closes its panel runs last.
    const auto end = [then](bool done) {
        Refresh();
        if (then) then(done);
    };
    Ask<CostumeSet>(
        request,
        [=](const CostumeSet::Ack&) {
            // The unit's costume is changed locally first, so that the refresh inside end already
            // shows it.
            App::Data::Wear(request->charIdx, request->idx);
            end(true);
        },
        [=](const std::string& result) {
            App::Data::ShowErrorPopup(result);
            end(false);
        },
        {.gate = &gate});
}

void Costumes::BuyForMoney(int product, Handler<bool> then) {
    const int price = Table::Reader().Billing[product].ProductPrice();
    // The payment is handed to the offer popup as an action and starts only when the popup runs
    // it.
    EventUtil::ShowOfferPopup([=] { Pay(product, then); }, price, product, 0, App::Enum::ShopItemType::CostumePack);
}
