// The daily draw of weapons, of which the player may transcend one.
#include "model/rules/Weapons.h"
#include "net/operations/Weapons.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsTranscendence.h"
#include "tables/rows/CContentPrice.h"

namespace Practice {
namespace {

constexpr size_t CARDS = 3;

TBL::Data::CContentPrice PricesOf(CONTENT_PRICE_TYPE kind) {
    return Table::Reader().ContentPrice[static_cast<int>(kind)];
}

// With Price 100, PriceInc 50 and PriceMax 220, the price is 100 after no purchase, 200 after two
// and 220 from the third on.
int PriceAfter(int bought, TBL::Data::CContentPrice prices) {
    return std::min(prices.Price() + prices.PriceInc() * bought, prices.PriceMax());
}

// Returns the account's own reference, not a copy of it, because WeaponTransGet puts a new draw in
// its place.
Ref<Transcendence>& DrawOf(Player& player) {
    Require(player.PartyLv() >= Table::ConstInt("Transcendence_Need_Lv"));
    return player.account->transcendence;
}

std::vector<int> Deal(Player& player) {
    std::vector<int> pile, cards;
    for (const auto& [idx, weapon] : player.account->weaponInven)
        if (App::Data::CanTranscend(*weapon)) pile.push_back(weapon->_i);
    Require(!pile.empty(), "__trans_weapon_empty");
    // A dealt card leaves the pile, so no entry comes up twice. With fewer than three weapons to
    // choose from, the hand is just smaller.
    while (cards.size() < CARDS && !pile.empty()) {
        const auto card = pile.begin() + player.dice.Below(0, static_cast<int>(pile.size()));
        cards.push_back(*card);
        pile.erase(card);
    }
    return cards;
}

// Here bought counts the paid draws before this one, without the free ones. BuyMax limits payment
// by tickets and by diamonds alike.
Ref<Asset> PayForDraw(Player& player, int bought, bool withTickets) {
    const auto kind = CONTENT_PRICE_TYPE::TRANS_COUNT;
    Require(bought < PricesOf(kind).BuyMax());
    if (withTickets)
        return player.Pay(ASSET::WEAPON_TRANS_TICKET,
                          Table::ConstInt(bought == 0 ? "Transcendence_Usage_2" : "Transcendence_Usage_3"));
    const int price = PriceAfter(bought, PricesOf(kind));
    return player.Pay(ASSET::DIAMOND, player.world.Read<EventNotes>().TicketPrice(kind, price));
}

}  // namespace

// The cards lie there until one is taken, also past midnight, since new ones may have been paid for. The first draw of
// a day puts others in their place.
HANDLE(WeaponTransGet) {
    Ref<Transcendence>& draw = DrawOf(player);
    // The counts of draws and refreshes belong to the draw, so they start over with the new one.
    if (!Global::Utils().IsToday(draw->date)) draw = Make<Transcendence>();
    draw->date = Now();
    ack.trans = draw;
    // The count goes up after it is read. With Max 1, the day's first call gives -1 and is free,
    // the second gives 0 and is the first paid draw, and the third gives 1.
    const int bought = ack.trans->reset++ - PricesOf(CONTENT_PRICE_TYPE::TRANS_COUNT).Max();
    if (bought >= 0) ack.remain = player.Remain(PayForDraw(player, bought, req.bTicket == 1));
    Require(ack.trans->items.empty());  // a choice is open
    ack.trans->items = Deal(player);
}

HANDLE(WeaponTransRefresh) {
    ack.trans = DrawOf(player);
    Require(!ack.trans->items.empty());
    // The price follows from the refreshes before this one, so the first costs the plain Price.
    const int price = PriceAfter(ack.trans->refresh++, PricesOf(CONTENT_PRICE_TYPE::TRANS_REFRESH));
    ack.remain = player.Remain(player.Pay(ASSET::DIAMOND, price));
    ack.trans->items = Deal(player);
}

HANDLE(WeaponTransBuy) {
    ack.trans = DrawOf(player);
    Require(std::ranges::count(ack.trans->items, req.idx) > 0);
    // Taking one card gives up the others, and the empty list is what lets WeaponTransGet deal
    // again.
    ack.trans->items.clear();

    ack.weapon = player.Weapon(req.idx);
    const int grade = Table::Reader().Arms[req.idx].Grade();
    const auto steps = Table::Reader().ArmsTranscendence[grade];
    // The price is that of the step being left: a weapon with _g 2 pays Price(2) and then has 3.
    ack.remain = player.Remain(player.Pay(static_cast<ASSET>(steps.PriceType()), steps.Price(ack.weapon->_g++)));
    player.Did(Deed::WEAPON_TRANS_COUNT, 1, grade);
}

}  // namespace Practice
