/*
 * Sells several kinds of tickets through one window, driven by the table KINDS. Init takes the
 * kind and the opener's callback, KindOf finds the entry, and SetData draws texts, price and the
 * day's count from it. A purchase runs through the entry's buyOne, and its success comes back to
 * OnBought, which redraws before it tells the opener. The terms on display are kept in shown, so
 * that OnFrame notices when they no longer hold.
 */
#include "screens/map/PlanetFuelBuyPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/Tween.h"
#include "model/rules/Tickets.h"
#include "net/connection/Ask.h"
#include "net/operations/Dungeons.h"
#include "net/operations/Missions.h"
#include "net/operations/Shops.h"
#include "net/operations/Stages.h"
#include "tables/Tables.h"
#include "tables/rows/CContentPrice.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/views/Prices.h"
#include "ui/widgets/UIButtonSet.h"

DESCRIBE(PlanetFuelBuyPanel) {
    FIELD(buttonClose, buttonBuy, buttonBuyDisabledObj, iconItem, labelTitle, labelDesc, labelBuyNum, buttonBuyTween);
    METHOD(ClosePanel);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonBuy, ClickBuyBtn);
}

namespace {

using namespace App::Net;
using App::Enum::ASSET;
using App::Enum::REWARD_TYPE;
using Price = App::Enum::CONTENT_PRICE_TYPE;

// Turns a getter of the user into a plain function that the table can store. The user is looked up
// at each call, not when the table is built.
template <auto TICKETS>
TicketBase& Held() {
    return *(Global::Data::User().*TICKETS)();
}

struct TicketKind {
    REWARD_TYPE type;
    Price price;
    TicketBase& (*held)();
    void (*buyOne)(const TicketKind& kind, Action bought);
    bool tellsOnce;  // the opener hears of the first purchase only
    const char *title, *description, *icon;
};

// One body serves requests of different shapes: count and idx are filled only where the request
// type has them, which is settled at compile time. Where idx exists it carries the price type, so
// kinds that share an operation can be told apart.
template <class Operation>
void BuyOne(const TicketKind& kind, Action bought) {
    const auto request = Make<typename Operation::Req>();
    if constexpr (requires { request->count; }) request->count = 1;
    if constexpr (requires { request->idx; }) request->idx = static_cast<int>(kind.price);
    // The kind is held by reference until the answer comes, so it has to be an entry of KINDS or
    // live as long.
    const auto take = [&kind, bought](const typename Operation::Ack& ack) {
        // The buyer's callback runs only when TakeTickets reports success.
        if (App::Data::TakeTickets(ack, kind.held())) bought();
    };
    Ask<Operation>(request, take, {.covered = true});
}

using Account = App::Data::User;
// A new kind for sale needs an entry here. Each type may stand only once, since KindOf takes the
// first match.
const TicketKind KINDS[] = {
    {REWARD_TYPE::DUNGEON_TICKET, Price::DUNGEON, Held<&Account::DungeonTicket>, BuyOne<DungeonTicketBuy>, false,
     "UI_Capsule_BuyKey_Title", "UI_Capsule_BuyKey", "icon_key01"},
    {REWARD_TYPE::MAP_TICKET, Price::MAP, Held<&Account::MapTicket>, BuyOne<PlanetFuelBuy>, false, "UI_FUEL_BUY_TEXT_01",
     "UI_Fuel_Description", "icon_fuel_01"},
    {REWARD_TYPE::MISSION_RESET_TICKET, Price::SOLO_MISSION_RESET_TICKET, Held<&Account::MissionResetTicket>,
     BuyOne<SoloMissionBuyTicket>, true, "UI_MissionResetTicket_Buy_Title", "UI_MissionResetTicket_Buy_Description",
     "icon_mission_reset_ticket"},
    {REWARD_TYPE::MINE_TICKET, Price::MINE, Held<&Account::MineTicket>, BuyOne<TicketBuy>, true,
     "UI_MINE_POPUP_TICKET_BUY_TITLE", "UI_MINE_POPUP_TICKET_BUY_DESC", "icon_ticket_minedefense_01"},
    {REWARD_TYPE::MINE_REVIVAL, Price::MINE_REVIVAL, Held<&Account::MineRevivalTicket>, BuyOne<TicketBuy>, true,
     "UI_MINE_POPUP_REVIVAL_BUY_TITLE", "UI_MINE_POPUP_REVIVAL_BUY_DESC", "icon_ticket_minedefense_02"},
    {REWARD_TYPE::CAVE_TICKET, Price::CAVE_TICKET, Held<&Account::CaveTicket>, BuyOne<TicketBuy>, true,
     "UI_CAVE_POPUP_TICKET_BUY_TITLE", "UI_CAVE_POPUP_TICKET_BUY_DESC", "icon_ticket_cave_01"}};

const TicketKind* KindOf(REWARD_TYPE type) {
    const auto found = std::ranges::find(KINDS, type, &TicketKind::type);
    return found == std::end(KINDS) ? nullptr : found;
}

// How many were bought today, and what the next one costs.
std::pair<int, int> TermsOf(const TicketKind& kind) {
    const int bought = kind.held().BuyCount();
    // The number already bought goes into the price, so a purchase can change both halves of the
    // pair.
    return {bought, App::UI::Prices::OfTicketOnSale(kind.price, bought)};
}

}  // namespace

void PlanetFuelBuyPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto opening = data.Get<App::UI::TicketsOpening>(0, {});
    onRefreshFuel = opening.onBought;
    itemType = opening.kind;
    SetData();
}

void PlanetFuelBuyPanel::SetData() {
    // Hides the effect of an earlier purchase; OnBought switches it on again after its own call of
    // SetData.
    buttonBuyTween->GetNode()->SetActive(false);
    // Set before the early return, so a type without an entry in KINDS can never be bought.
    canBuy = false;
    const TicketKind* kind = KindOf(itemType);
    if (!kind) return;

    const auto row = Table::Reader().ContentPrice[static_cast<int>(kind->price)];
    shown = TermsOf(*kind);
    const auto [bought, price] = shown;
    const bool affordable = Global::Data::User().Assets()[ASSET::DIAMOND]->CheckCost(price);
    // With a BuyMax of 3, the third ticket can be bought after two, but no fourth. The two
    // obstacles look different below: a used-up limit shows buttonBuyDisabledObj, missing diamonds
    // disable the button.
    canBuy = affordable && bought < row.BuyMax();

    labelTitle->SetKey(kind->title);
    labelDesc->SetKey(kind->description);
    labelBuyNum->SetText(Text::Format(Util::UIText("UI_Buy_Fuel"), bought, row.BuyMax()));
    iconItem->SetSpriteName(kind->icon);
    buttonBuyDisabledObj->SetActive(bought >= row.BuyMax());
    using enum UIButtonSet::ButtonState;
    buttonBuy->Get<UIButtonSet>()->SetData(affordable ? Enabled : Disabled, Text::Of(price));
}

// A sale or the day may end meanwhile.
void PlanetFuelBuyPanel::OnFrame() {
    const TicketKind* kind = KindOf(itemType);
    if (IsShown() && !IsClosing() && kind && TermsOf(*kind) != shown) SetData();
}

void PlanetFuelBuyPanel::ClickBuyBtn() {
    if (!canBuy || IsClosing()) return;
    // No check for null is needed, because canBuy is true only after SetData has found this entry.
    const TicketKind* kind = KindOf(itemType);
    // The window may be gone when the answer comes. The opener's callback is therefore copied at
    // the tap and called directly in that case.
    kind->buyOne(*kind, [kind, screen = Lease(this), refresh = onRefreshFuel] {
        if (screen)
            screen->OnBought(kind->tellsOnce);
        else
            refresh();
        // The mission window hears of its tickets whether or not this window still exists.
        auto* missions = Global::UI::Panel().As<MissionResetScreen>(UI_PANEL::MISSION_RESET_PANEL);
        if (missions && kind->type == REWARD_TYPE::MISSION_RESET_TICKET) missions->SetButtonState();
    });
}

void PlanetFuelBuyPanel::OnBought(bool tellsOnce) {
    SetData();
    // With tellsOnce the stored callback is taken out at the first purchase, so the second no
    // longer has it.
    const Action refresh = tellsOnce ? std::exchange(onRefreshFuel, nullptr) : onRefreshFuel;
    refresh();
    buttonBuyTween->GetNode()->SetActive(true);
    buttonBuyTween->Restart();
}
