#include "practice/account/SetBack.h"

#include "core/enums/GOODS_TYPE.h"
#include "core/enums/SHOP_BUFF.h"
#include "model/rules/ShopTime.h"
#include "practice/account/Road.h"
#include "practice/society/Pot.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"
#include "tables/rows/CShop.h"

namespace Practice {

void SetBack(Player& player, int64_t lastSeen) {
    const int64_t ahead = lastSeen - Now();
    const auto passed = [=](auto& moment) {
        if (moment > Now()) moment -= ahead;
    };
    // What was bought by the right clock ends when it was to end.
    const auto ending = [=](auto& moment) {
        if (moment > lastSeen) moment -= ahead;
    };

    Account& account = *player.account;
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
        const bool isRunning = Table::Reader().Shop[idx].Type() == static_cast<int>(SHOP_BUFF::AUTO_LEVEL_UP);
        isRunning ? ending(item->_c) : passed(item->_c);  // the others can be bought again from then on
    }
    for (const auto& [type, box] : account.adFreeBoxes)
        if (const auto free = LocalTime::TryParse(box->date); free && *free > Global::Utils().ToLocalTime())
            box->date = free->AddSeconds(-ahead).ToString();
    passed(account.hotDeal->_t);
    for (auto& [guild, until] : account.waitGuild) passed(until);

    for (const auto& [idx, costume] : account.costumeMap) ending(costume->ttl);
    ending(account.goldFeverBonusDate);
    ending(account.mineBonusDate);
    for (const auto& [id, purchase] : account.iapHistory) {
        int64_t moment = purchase->_d.Seconds();
        const auto product = Table::Reader().Billing.Find(static_cast<int>(id));
        const bool hasAnEnd = product && IsPeriod(product.GoodsType());
        hasAnEnd ? ending(moment) : passed(moment);
        purchase->_d = LocalTime::FromSeconds(moment);
    }
    Pot::SetBack(player);
    for (const GuildHall* hall : Guilds::In(player).Known(player.Id()))
        for (const auto& line : hall->chat)
            line->date = std::min(line->date, Now() * 1000);  // or later ones stand before
}

}  // namespace Practice
