// What a guild owns, who has given it, and the shop that spends it.
#include "model/social/GuildTreasury.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "practice/society/Raids.h"
#include "practice/society/Standings.h"
#include "tables/rows/CArmsShop.h"

namespace Practice {
namespace {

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
    const int ore = Total(Guilds::In(player).CandyOf(member.uid, season));
    if (isDay) return {{static_cast<int>(Contribution::MISSION), ore / DAYS}};
    return {{static_cast<int>(Contribution::ORE), ore}, {static_cast<int>(Contribution::RETURN), ore / DAYS * 10}};
}

}  // namespace

HANDLE(GuildGoldGet) {
    ack.golds = Membership(player).hall.golds;
}

HANDLE(GuildInfoGet) {
    const GuildHall& hall = Membership(player).hall;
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

// The master or an officer buys, and every member gets the box by mail.
HANDLE(GuildShopBuy) {
    const auto [hall, self] = Membership(player, GUILD_MEM_GRD::ADMIN);
    const auto row = Table::Reader().ArmsShop[req.idx];
    ack.dayLimit = BoughtToday(hall).GetOr(req.idx) + 1;
    Require(row.SellType() == static_cast<int>(ASSET::GUILD_GOLD));
    Require(ack.dayLimit <= row.DayLimit(), "__guild_shop_sold_out");
    ack.golds = hall.Spend(row.Price());
    hall.bought.Add(req.idx, ack.dayLimit);
    for (GuildMember& member : hall.members)
        if (member.IsIn()) member.Send(MailWithBox(hall.name, row.Name(), row.BoxID()));
    hall.Write(player, self, GUILD_MSG_TYPE::SHOP_BUY, {std::to_string(req.idx)});
}

}  // namespace Practice
