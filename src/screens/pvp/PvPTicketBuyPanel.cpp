/*
 * Offers duel tickets for diamonds, singly or as a pack, and sends the purchase. SetData writes
 * the recovery info and both prices, and covers what cannot be paid. Buy reads those covers before
 * it asks the server, and its answer updates the user's tickets, plays the flash and runs SetData
 * again, since prices and purse may have changed.
 */
#include "screens/pvp/PvPTicketBuyPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/Tween.h"
#include "model/rules/Tickets.h"
#include "net/connection/Ask.h"
#include "net/operations/PvPMatches.h"
#include "tables/Tables.h"
#include "tables/rows/CContentPrice.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/PvP.h"

DESCRIBE(PvPTicketBuyPanel) {
    FIELD(buttonClose, buttonBuy, buttonBuyTen, coverBuy, coverBuyTen, labelInfo, labelCost, labelCostTen, boughtOne,
          boughtTen);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonBuy, ClickBuyBtn);
    CLICK(buttonBuyTen, ClickMultibuyBtn);
}

using App::Enum::ASSET;
using App::Net::PvPTicketBuy;
using Global::Data::User;

namespace {

// What the purse cannot pay is covered.
void SetOffer(int price, const Ref<Label>& cost, const Ref<Node>& cover) {
    cost->SetText(Text::Format("{0:n0}", price));
    // The cover is more than a picture: Buy refuses an offer while its cover is active.
    cover->SetActive(!User().Assets()[ASSET::DIAMOND]->CheckCost(price));
}

}  // namespace

void PvPTicketBuyPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // The flashes stay hidden until a purchase succeeds.
    for (const Ref<Tween>& flash : {boughtOne, boughtTen}) flash->GetNode()->SetActive(false);
    SetData();

    // On the road the purse stays in sight.
    const Ref<DrawPanel> own = GetNode()->Get<DrawPanel>();
    App::UI::Panel& panels = Global::UI::Panel();
    // Opened without the duel panel, this one lifts the asset display one step above itself in
    // depth and sorting order.
    if (!panels.IsOpen(UI_PANEL::PVP_PANEL))
        panels.SetMainPanelUserAssetInfoPanel(own->Depth() + 1, own->SortingOrder() + 1);
}

void PvPTicketBuyPanel::SetData() {
    constexpr double MINUTE = 60;
    const auto row = Table::Reader().ContentPrice[static_cast<int>(App::Enum::CONTENT_PRICE_TYPE::PVP)];
    // Seconds become whole minutes, and the sign is dropped: 1800 and -1800 both give 30.
    const double minutes = std::nearbyint(std::abs(row.RecoverTime()) / MINUTE);
    labelInfo->SetText(Text::Format(Util::UIText("UI_ETC_184"), minutes, row.Max()));
    const App::UI::PvP& duels = Global::UI::Data().PvP();
    SetOffer(duels.ticketCost(), labelCost, coverBuy);
    SetOffer(duels.multibuyTicketCost(), labelCostTen, coverBuyTen);
}

void PvPTicketBuyPanel::Buy(int count, const Ref<Tween>& flash) {
    // A count of 0 stands for the single ticket, here as in the request.
    if ((count == 0 ? coverBuy : coverBuyTen)->IsActive()) return;
    const auto request = Make<PvPTicketBuy::Req>();
    request->count = count;
    const auto take = [self = Lease(this), flash](const PvPTicketBuy::Ack& ack) {
        // The tickets are booked before the lease is checked, so a purchase counts even when the
        // panel was closed in the meantime.
        App::Data::TakeTickets(ack, *User().PvPTicket());
        if (!self) return;
        flash->GetNode()->SetActive(true);
        flash->Restart();
        self->SetData();
    };
    Ask<PvPTicketBuy>(request, take, {.covered = true});
}
