/*
 * Sells tickets for diamonds. A handler names the kind of ticket, and Sell adds up the price,
 * books the tickets with the day's new count and then charges the sum. Kinds with a daily limit
 * pass through SellWithinLimit first, whose null result means that nothing was sold:
 * SellOrSayLimit reports this as a flag in the reply, TicketBuy fails the request, and duels go to
 * Sell directly.
 */
#include "core/json/NJson.h"
#include "model/rules/Duels.h"
#include "net/operations/Dungeons.h"
#include "net/operations/Missions.h"
#include "net/operations/Shops.h"
#include "net/operations/Stages.h"
#include "practice/Handler.h"
#include "practice/Server.h"
#include "practice/account/Calendar.h"
#include "tables/Tables.h"
#include "tables/rows/CContentPrice.h"

namespace Practice {
namespace {

// Each ticket costs more than the one before it that day.
Ref<Asset> Sell(Player& player, CONTENT_PRICE_TYPE kind, int count, int bought) {
    Require(count > 0);
    const auto row = Table::Reader().ContentPrice[static_cast<int>(kind)];
    const Ref<TicketBase> tickets = player.Tickets(kind);
    int price = 0;
    // The index is the number of tickets bought before this one. With Price 10, PriceInc 5,
    // PriceMax 18, one ticket bought and three wanted, the steps are 15, 18 and 18, before
    // TicketPrice adjusts each of them.
    for (int i = bought; i < bought + count; ++i)
        price += player.world.Read<EventNotes>().TicketPrice(
            kind, std::min(row.Price() + row.PriceInc() * i, row.PriceMax()));
    player.AddTickets(kind, count);
    tickets->_b = bought + count;
    tickets->_d2 = Now();
    return player.Pay(ASSET::DIAMOND, price);
}

// The diamonds left after the sale; none when the day's limit forbids it.
Ref<Asset> SellWithinLimit(Player& player, CONTENT_PRICE_TYPE kind, int count) {
    const int bought = player.Tickets(kind)->BuyCount();
    // With BuyMax 5 and 3 bought, a count of 2 still passes and 3 is refused whole.
    const bool isSold = count <= Table::Reader().ContentPrice[static_cast<int>(kind)].BuyMax() - bought;
    return isSold ? Sell(player, kind, count, bought) : nullptr;
}

template <CONTENT_PRICE_TYPE KIND, class Ack>
void SellOrSayLimit(Player& player, Ack& ack, int count = 1) {
    ack.remain = SellWithinLimit(player, KIND, count);
    ack.maximumBuyLimit = !ack.remain;
    // Read after the sale, so that it shows the new count; a refused sale sends the unchanged
    // ticket.
    ack.ticket = player.Tickets(KIND).As<Ticket<KIND>>();
    ack.serverTime = player.server.Now();
}

}  // namespace

HANDLE(PlanetFuelBuy) {
    SellOrSayLimit<CONTENT_PRICE_TYPE::MAP>(player, ack);
}

HANDLE(DungeonTicketBuy) {
    SellOrSayLimit<CONTENT_PRICE_TYPE::DUNGEON>(player, ack, req.count);
}

HANDLE(SoloMissionBuyTicket) {
    SellOrSayLimit<CONTENT_PRICE_TYPE::SOLO_MISSION_RESET_TICKET>(player, ack);
}

HANDLE(TicketBuy) {
    using enum CONTENT_PRICE_TYPE;
    const auto kind = static_cast<CONTENT_PRICE_TYPE>(req.idx);
    // The number comes from the client and the cast accepts any, so it is checked before it
    // selects a table row.
    Require(kind == MINE || kind == MINE_REVIVAL || kind == CAVE_TICKET);
    ack.remain = SellWithinLimit(player, kind, req.count);
    Require(static_cast<bool>(ack.remain));
    ack.ticket = NJson::Decode<TicketBuyResult>(Json::Encode(*player.Tickets(kind)));
    ack.serverTime = player.server.Now();
}

// Duels have no daily limit of tickets.
HANDLE(PvPTicketBuy) {
    constexpr int BUNDLE = 10;
    Require(req.count == 0 || req.count == BUNDLE);
    const Ref<TicketBase> tickets = player.Tickets(CONTENT_PRICE_TYPE::PVP);
    ack.remain = Sell(player, CONTENT_PRICE_TYPE::PVP, std::max(req.count, 1), App::Data::DuelTicketsBought(*tickets));
    ack.ticket = tickets.As<PvPTicket>();
    ack.serverTime = player.server.Now();
}

}  // namespace Practice
