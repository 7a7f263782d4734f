/*
 * Shifts the stored moments of an account back by the distance between its last visit and the
 * present clock, so that waiting times go on as they stood then. Two helpers do the work: one for
 * moments that merely lie ahead, the other for ends of bought things, which move only if the
 * purchase itself was made by the clock that was ahead. Since the second judges by purchase dates,
 * those dates have to be shifted after the ends that depend on them.
 */
#include "practice/account/SetBack.h"

#include "core/enums/GOODS_TYPE.h"
#include "core/enums/SHOP_BUFF.h"
#include "model/rules/Fevers.h"
#include "model/rules/ShopTime.h"
#include "practice/account/Road.h"
#include "practice/account/Sales.h"
#include "practice/society/Pot.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"
#include "tables/rows/CShop.h"

namespace Practice {

using App::Data::Fever;

void SetBack(Player& player, int64_t lastSeen) {
    // Expects lastSeen to lie after Now(); a negative distance would push moments forward.
    const int64_t ahead = lastSeen - Now();
    // With lastSeen 1000 and Now() 400, ahead is 600: a moment of 1100 becomes 500, still 100 away
    // as it was at the last visit, while one of 350 has passed by both clocks and stays.
    const auto passed = [=](auto& moment) {
        if (moment > Now()) moment -= ahead;
    };
    // What was bought by the right clock ends when it was to end. Years lie between them only when this one has
    // stopped, and so was the right one before.
    constexpr int64_t YEARS = 2 * 365 * 86400;
    const auto ending = [=](auto& moment, double bought) {
        if (bought > static_cast<double>(Now()) && ahead < YEARS) moment -= ahead;
    };

    Account& account = *player.account;
    Sales& sales = player.notes.Page<Sales>();
    // Gives 0 when no sale matches, which ending takes for a purchase of long ago, so the end
    // stays as it is.
    const auto lastPaid = [&](auto isMeant) {
        int64_t last = 0;
        for (const Sales::Sale& sale : sales.sales)
            if (isMeant(sale.product)) last = std::max(last, sale.paid);
        return static_cast<double>(last);
    };
    const auto lastFever = [&](Fever kind) {
        return lastPaid([=](int product) { return App::Data::Brings(product, kind); });
    };
    using enum CONTENT_PRICE_TYPE;
    for (const auto kind : {DUNGEON, PVP, MAP, SOLO_MISSION_RESET_TICKET, MINE, MINE_REVIVAL, CAVE_TICKET})
        passed(player.Tickets(kind)->_g);
    passed(account.rage->last);
    for (const auto& planet : account.maps)
        if (planet->rage) passed(planet->rage->last);
    for (const auto& [idx, dungeon] : account.dungeons) passed(dungeon->rage->last);
    for (const auto& mission : account.soloMissions)
        if (mission->missionInfo) passed(mission->missionInfo->begin);
    passed(account.sleep->begin);
    passed(player.notes.Page<Road::Notes>().runBegan);
    passed(player.notes.Page<Road::Notes>().lastOnRoad);

    for (const auto& [idx, item] : account.shops) {
        if (!App::ShopTime::EndsByClock(*item)) continue;
        const auto row = Table::Reader().Shop[idx];
        // The item stores only its end, so the moment of purchase is that end less the lifetime.
        const bool isRunning = row.Type() == static_cast<int>(SHOP_BUFF::AUTO_LEVEL_UP);
        // The others can be bought again from then on.
        isRunning ? ending(item->_c, item->_c - row.Lifetime()) : passed(item->_c);
    }
    for (const auto& [type, box] : account.adFreeBoxes)
        if (const auto free = LocalTime::TryParse(box->date); free && *free > Global::Utils().ToLocalTime())
            box->date = free->AddSeconds(-ahead).ToString();
    passed(account.hotDeal->_t);
    for (auto& [guild, until] : account.waitGuild) passed(until);

    for (const auto& [idx, costume] : account.costumeMap) {
        // Before buyDate is shifted: afterwards it would no longer lie ahead of Now(), and the end
        // would stay too late.
        ending(costume->ttl, static_cast<double>(costume->buyDate));
        passed(costume->buyDate);
    }
    ending(account.goldFeverBonusDate, lastFever(Fever::GOLD));
    ending(account.mineBonusDate, lastFever(Fever::MINE));
    for (const auto& [id, purchase] : account.iapHistory) {
        // Works on a copy in seconds, which is written back below.
        int64_t moment = purchase->_d.Seconds();
        const auto product = Table::Reader().Billing.Find(static_cast<int>(id));
        const bool hasAnEnd = product && IsPeriod(product.GoodsType());
        hasAnEnd ? ending(moment, lastPaid([&](int paid) { return paid == id; })) : passed(moment);
        purchase->_d = LocalTime::FromSeconds(moment);
    }
    // Only now, as lastPaid has read these dates for the fevers and the history above.
    for (Sales::Sale& sale : sales.sales) passed(sale.paid);
    Pot::SetBack(player);
    for (const GuildHall* hall : Guilds::In(player).Known(player.Id()))
        for (const auto& line : hall->chat)
            line->date = std::min(line->date, Now() * 1000);  // or later ones stand before
}

}  // namespace Practice
