// What a guild owns, who has given it, and the shop that spends it.
#include "model/social/GuildTreasury.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "practice/society/Raids.h"
#include "practice/society/Standings.h"
#include "tables/rows/CArmsShop.h"

namespace Practice {
namespace {

using TBL::Data::CArmsShop;

constexpr int BY_DAY = 2;

StringMap<int>& BoughtToday(GuildHall& hall) {
    if (std::exchange(hall.shopDay, Today()) != Today()) hall.bought.Clear();
    return hall.bought;
}

// A day tells of missions and a week of ore, as the lists do, or their order would not be that of the sums on show. The
// rivals do as much for their guild as they bring it ore.
StringMap<int> PointsOf(Player& player, const GuildMember& member, int season, bool isDay) {
    constexpr int DAYS = 7;
    if (member.uid < Standing::FIRST_RIVAL) {
        StringMap<int> points = isDay ? member.days.GetOr(Today()) : member.weeks.GetOr(season);
        points.Remove(static_cast<int>(isDay ? Contribution::ORE : Contribution::MISSION));
        return points;
    }
    const int ore = Total(Guilds::In(player).CandyOf(member.uid, isDay ? season - 1 : season)), returns = ore / DAYS;
    if (isDay) {
        const LocalTime now = Global::Utils().ToLocalTime();
        const int64_t passed = now.Seconds() - now.Date().Seconds(), week = DAYS * LocalTime::secondsPerDay;
        return {{static_cast<int>(Contribution::RETURN), static_cast<int>(returns * passed / week) * 10}};
    }
    return {{static_cast<int>(Contribution::ORE), ore}, {static_cast<int>(Contribution::RETURN), returns * 10}};
}

// Every member gets the box by mail.
Ref<Asset> Buy(Player& player, GuildHall& hall, const GuildMember& buyer, CArmsShop ware) {
    const int bought = BoughtToday(hall).GetOr(ware.Index());
    Require(ware.SellType() == static_cast<int>(ASSET::GUILD_GOLD));
    Require(bought < ware.DayLimit(), "__guild_shop_sold_out");
    const Ref<Asset> golds = hall.Spend(ware.Price());
    hall.bought.Add(ware.Index(), bought + 1);
    for (GuildMember& member : hall.members)
        if (member.IsIn()) member.Send(MailWithBox(hall.name, ware.Name(), ware.BoxID()));
    hall.Write(player, buyer, GUILD_MSG_TYPE::SHOP_BUY, {std::to_string(ware.Index())});
    return golds;
}

// The dearest ware that the guild can have now.
CArmsShop BestWare(GuildHall& hall) {
    CArmsShop best;
    for (const auto ware : Table::Reader().ArmsShop.Values())
        if (ware.SellType() == static_cast<int>(ASSET::GUILD_GOLD) && ware.Price() <= hall.golds &&
            BoughtToday(hall).GetOr(ware.Index()) < ware.DayLimit() && (!best || ware.Price() > best.Price()))
            best = ware;
    return best;
}

}  // namespace

HANDLE(GuildGoldGet) {
    ack.golds = Membership(player).hall.golds;
}

// The masters of the made-up guilds spend the gold as soon as somebody looks in.
HANDLE(GuildInfoGet) {
    GuildHall& hall = Membership(player).hall;
    if (const GuildMember* master = hall.MadeUpMaster())
        while (const CArmsShop ware = BestWare(hall)) Buy(player, hall, *master, ware);
    const GuildRaids& raids = GuildRaids::Of(player, hall);
    ack.golds = hall.golds;
    ack.openDate = raids.openDate;
    ack.openNum = raids.openNum;
    if (!raids.IsRunning()) return;
    ack.grade = raids.raid->grade;
    ack.boss = raids.raid->boss;
}

// A copy is worth so many points as it brings the guild gold; the day's points have a limit. The line has no words in
// the chat, but makes everybody's client look at the guild anew.
HANDLE(GuildArmDonation) {
    const auto [hall, self] = Membership(player);
    auto& donation = *player.account->guild->donation;
    if (!Global::Utils().IsToday(donation.date)) donation.count = 0;

    const auto worth = App::Data::WorthOfGift(req.armIdx);
    Require(worth && worth.GuildGoldValue() > 0);
    Require(req.count > 0 &&
            req.count <= (Table::ConstInt("WeaponDonation") - donation.count) / worth.GuildGoldValue());

    const int points = worth.GuildGoldValue() * req.count;
    ack.remain = player.TakeWeapon(req.armIdx, req.count)->_c;
    ack.stone = player.Give(ASSET::STONE, worth.StoneValue() * req.count);
    ack.donation = donation.count += points;
    ack.date = donation.date = Now();
    hall.golds += points;
    self.Contribute(Contribution::WEAPON, points);
    hall.Write(player, self, GUILD_MSG_TYPE::EDIT_INFO);
}

HANDLE(GuildContribution) {
    ack.season = CurrentSeason()->idx - req.prevIdx;
    for (const GuildMember& member : Membership(player).hall.members)
        if (member.IsIn()) ack.data.Set(member.uuid, PointsOf(player, member, ack.season, req.type == BY_DAY));
}

HANDLE(GuildShopInfo) {
    ack.shops.emplace();
    for (const auto& [idx, count] : BoughtToday(Membership(player).hall)) {
        const auto item = ack.shops->emplace_back(Make<GuildShopInfo::Ack::Item>());
        item->idx = static_cast<int>(idx);
        item->count = count;
    }
}

HANDLE(GuildShopBuy) {
    const auto [hall, self] = Membership(player, GUILD_MEM_GRD::ADMIN);
    ack.golds = Buy(player, hall, self, Table::Reader().ArmsShop[req.idx]);
    ack.dayLimit = hall.bought.GetOr(req.idx);
}

}  // namespace Practice
