// A guild's gold, shop, bells and pot of ore.
#include "core/enums/GUILD_SEASON_STATE.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "practice/society/Raids.h"
#include "practice/society/Standings.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsShop.h"
#include "tables/rows/CCandy_Sum_Reward.h"
#include "tables/rows/CGoldenbell.h"
#include "tables/rows/CGuildGold.h"

namespace Practice {
namespace {

constexpr int WEAPON_DONATION = 4;  // a GuildGoldType
constexpr int BY_DAY = 2;

Ref<Asset> Spend(GuildHall& hall, int price) {
    Require(hall.golds >= price, NOT_ENOUGH);
    const auto balance = Make<Asset>();
    balance->idx = static_cast<int>(ASSET::GUILD_GOLD);
    balance->value = std::to_string(hall.golds -= price);
    balance->cost = std::to_string(price);
    return balance;
}

StringMap<int>& BoughtToday(GuildHall& hall) {
    if (std::exchange(hall.shopDay, Today()) != Today()) hall.bought.Clear();
    return hall.bought;
}

// The number of the season, which has to be in that phase.
int SeasonIn(GUILD_SEASON_STATE state) {
    const auto season = CurrentSeason();
    Require(season->state == static_cast<int>(state), "__guild_not_reward_period");
    return season->idx;
}

int DrawWeapon(Player& player, int grade) {
    std::vector<int> weapons;
    for (const auto [id, row] : Table::Reader().Arms)
        if (row.RealGrade() == grade && player.account->characters.Contains(1000 + row.Type())) weapons.push_back(id);
    return weapons.at(player.dice.Below(0, static_cast<int>(weapons.size())));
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

HANDLE(GuildArmDonation) {
    const auto [hall, self] = Membership(player);
    auto& donation = *player.account->guild->donation;
    if (!Global::Utils().IsToday(donation.date)) donation.count = 0;
    Require(req.count > 0 && req.count <= Table::ConstInt("WeaponDonation") - donation.count);

    TBL::Data::CGuildGold worth;
    for (const auto [id, row] : Table::Reader().GuildGold)
        if (row.GuildGoldType() == WEAPON_DONATION &&
            row.GuildGoldOpt() == Table::Reader().Arms[req.armIdx].RealGrade())
            worth = row;
    Require(static_cast<bool>(worth));

    ack.remain = player.TakeWeapon(req.armIdx, req.count)->_c;
    ack.stone = player.Give(ASSET::STONE, worth.StoneValue() * req.count);
    ack.donation = donation.count += req.count;
    ack.date = donation.date = Now();
    const int golds = worth.GuildGoldValue() * req.count;
    hall.golds += golds;
    self.Contribute(golds);
}

HANDLE(GuildContribution) {
    ack.season = CurrentSeason()->idx - req.prevIdx;
    for (const GuildMember& member : Membership(player).hall.members)
        if (member.IsIn())
            ack.data.Set(member.uuid,
                         {{1, req.type == BY_DAY ? member.byDay.GetOr(Today()) : member.byWeek.GetOr(ack.season)}});
}

HANDLE(GuildShopInfo) {
    ack.shops.emplace();
    for (const auto& [idx, count] : BoughtToday(Membership(player).hall)) {
        const auto item = ack.shops->emplace_back(Make<GuildShopInfo::Ack::Item>());
        item->idx = static_cast<int>(idx);
        item->count = count;
    }
}

// The master buys, and every member gets the box by mail.
HANDLE(GuildShopBuy) {
    const auto [hall, self] = Membership(player, GUILD_MEM_GRD::MASTER);
    const auto row = Table::Reader().ArmsShop[req.idx];
    ack.dayLimit = BoughtToday(hall).GetOr(req.idx) + 1;
    Require(row.SellType() == static_cast<int>(ASSET::GUILD_GOLD) && ack.dayLimit <= row.DayLimit());
    ack.golds = Spend(hall, row.Price());
    hall.bought.Add(req.idx, ack.dayLimit);
    for (GuildMember& member : hall.members) member.SendBox(hall.name, row.Name(), row.BoxID());
    hall.Write(player, self, GUILD_MSG_TYPE::SHOP_BUY, {std::to_string(req.idx)});
}

// Each bell rings once a season, on the day of the bells. Its ore counts for whoever rang it.
HANDLE(GuildGoldenBell) {
    const auto asset = static_cast<ASSET>(req.asset);
    Require(asset == ASSET::GUILD_GOLD || asset == ASSET::DIAMOND);
    const auto [hall, self] =
        Membership(player, asset == ASSET::DIAMOND ? GUILD_MEM_GRD::NORMAL : GUILD_MEM_GRD::ADMIN);
    const auto row = Table::Reader().Goldenbell[req.idx];
    const int season = SeasonIn(GUILD_SEASON_STATE::CALCULATING);
    if (std::exchange(hall.bellSeason, season) != season) hall.bells.Clear();
    Require(!hall.bells.Contains(req.idx), "__guild_bell_nomore_request");

    ack.remain = asset == ASSET::DIAMOND ? player.Pay(asset, row.Price()) : Spend(hall, row.GuildGoldPrice());
    ack.bell = hall.bells.Set(req.idx, Make<Guild::Bell>());
    ack.bell->uuid = self.uuid;
    ack.bell->asset = req.asset;
    for (int i = 0; i < row.CandyIDLength(); ++i)
        ack.candyList.push_back(self.AddCandy(season, row.CandyID(i), row.CandyCount(i)));
    hall.Write(player, self, GUILD_MSG_TYPE::GOLDEN_BELL, {std::to_string(req.idx), std::to_string(req.asset)});
}

HANDLE(GuildMimicCandy) {
    const auto [hall, self] = Membership(player);
    ack.season = CurrentSeason();
    ack.candy = hall.Candy(ack.season->idx);
    ack.join = self.candy.GetOr(ack.season->idx);
}

HANDLE(GuildMimicJoins) {
    for (const GuildMember& member : Membership(player).hall.members)
        ack.count += Total(Guilds::In(player).CandyOf(member.uid, CurrentSeason()->idx)) > 0;
}

// The pot pays the highest goal that it reached and the gifts of the bells, to those who put something in.
HANDLE(GuildMimicReward) {
    const auto [hall, self] = Membership(player);
    const int season = SeasonIn(GUILD_SEASON_STATE::REWARD);
    const int own = Total(self.candy.GetOr(season));
    Require(own > 0 && std::exchange(self.rewardedSeason, season) != season, "__guild_mimic_empty_box");

    const auto give = [&](auto row) {
        for (int i = 0; i < row.ArmIDLength(); ++i) {
            const int weapon = DrawWeapon(player, row.ArmID(i));
            player.Grant(REWARD_TYPE::ARMS, row.ArmReward(i), weapon);
            ack.gains.Add(weapon, ack.gains.GetOr(weapon) + row.ArmReward(i));
        }
    };
    const StringMap<int> pot = hall.Candy(season);
    TBL::Data::CCandy_Sum_Reward goal;
    for (const auto [id, row] : Table::Reader().Candy_Sum_Reward)
        if (pot.GetOr(row.CandyID()) >= row.CandySum()) goal = row;
    if (goal) give(goal);
    if (hall.bellSeason == season)
        for (const int64_t bell : hall.bells.Keys()) give(Table::Reader().Goldenbell[static_cast<int>(bell)]);
    Require(!ack.gains.IsEmpty(), "__guild_mimic_empty_box");

    ack.remain = player.Holding(ASSET::DIAMOND);
    ack.bestCandyRecord = player.account->bestCandyRecord = std::max(player.account->bestCandyRecord, own);
}

}  // namespace Practice
