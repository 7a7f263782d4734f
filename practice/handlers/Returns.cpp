#include "net/operations/Returns.h"

#include "core/enums/DECK_SLOT.h"
#include "core/enums/SHOP_BUFF.h"
#include "core/enums/SLEEP_STATE.h"
#include "core/pools/GlobalPool.h"
#include "engine/base/Numbers.h"
#include "model/rules/DoublingPrice.h"
#include "model/rules/Duels.h"
#include "model/rules/GameStats.h"
#include "model/rules/MapRules.h"
#include "model/rules/PartyLevel.h"
#include "model/rules/ReturnKarma.h"
#include "model/rules/ReturnRules.h"
#include "model/rules/Weapons.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "practice/account/LuckyCoins.h"
#include "practice/account/Road.h"
#include "practice/society/Guilds.h"
#include "practice/society/Standings.h"
#include "tables/rows/CMapData.h"
#include "tables/rows/CShop.h"

namespace Practice {
namespace {

using Road::Track;

constexpr int HELL_EVENT_MAP = 4;
constexpr int POINTS_FOR_THE_GUILD = 10;
// The deck for returns may give more than the weapons that were last reported.
constexpr double DECK_ALLOWANCE = 3;

// Or the party would be paid for the same hours twice.
void RequireAwake(const Player& player) {
    Require(player.account->sleep->state != SLEEP_STATE::ASLEEP);
}

// The client's price holds when it is no less than the server's, give or take the rounding of one step. A planned
// return costs what its button said: for a stage, bonuses and a sale of that moment, which only the client knows.
BigInteger DoublingPrice(Player& player, int mapId, const GameReborn::Req& req, double ownKarma) {
    const BigInteger offered(req.price.value_or("0"));
    const int step = Table::ConstInt("REBORN_REWARD_PRICE");
    const auto [sale, item] = App::Data::SaleOfDoubling(mapId);
    Require(offered >= EventNotes::LowestPrice(sale, item, step));
    if (req.bTicket == 1) return offered;
    const double steps = std::floor(ownKarma / Table::Const("REBORN_REWARD_UNIT")) + 1;
    const int price = std::min(ToInt(steps * step), Table::ConstInt("REBORN_REWARD_MAX"));
    Require(offered >= player.world.Read<EventNotes>().PriceOf(sale, item, price) - step);
    return offered;
}

// The story map starts over too when a planet is left.
void StartOver(const Track& track) {
    Player& player = track.player;
    Account& account = *player.account;
    account.stage = track.stage = 1;
    account.nowMax = track.nowMax = 0;
    account.partyLv = std::max(account.partyLv, App::Data::PartyLevel::At(track.maxLv));
    for (const auto& planet : account.maps) planet->state = MAP_STATE_TYPE::STOP;
    account.luckyCoin = Make<LuckyCoin>();
    player.SetBalance(ASSET::GOLD, 0);
    for (const auto& [idx, hero] : account.characters) hero->level.SetValue(1);
    for (const auto& [idx, helper] : account.helpers) helper->level.SetValue(1);

    for (const int64_t idx : account.shops.Keys()) {
        const auto row = Table::Reader().Shop.Find(static_cast<int>(idx));
        if (row && row.Type() == SHOP_BUFF::CHAR_LVL_UP) account.shops.Remove(idx);
    }
}

void CountReturn(const Track& track) {
    ++track.reborn.count;
    track.reborn.last = Now();
    track.reborn.lastStage = std::min(track.nowMax + 1, track.lastStage);
    track.player.notes.Page<Road::Notes>().CountReturn(track.mapId, track.maxLv);
    track.player.Achieve(ACHIEVE_TYPE::REBRON, 1, 0, track.mapId);
    track.player.Did(Deed::RETURN, 1, track.mapId);
    if (GuildHall* hall = Guilds::In(track.player).Of(track.player.Id()))
        hall->Find(track.player.Id())->Contribute(Contribution::RETURN, POINTS_FOR_THE_GUILD);
}

// A night pays by the pace of the last run: as if all its stages had been won as fast as those that were fought for.
void RecordRun(const Track& track, double karma) {
    const Road::Notes& notes = track.player.notes.Read<Road::Notes>();
    Account::Reborn& record = track.reborn;
    const double pace = notes.fought > 0 ? 60 * notes.fought / notes.played : record.stagePerMin;
    CountReturn(track);
    const double minutes = pace > 0 ? std::max(1.0, record.lastStage / pace) : 1;
    record.karmaPerMin = static_cast<float>(karma / minutes);
    record.stagePerMin = static_cast<float>(std::round(record.lastStage / minutes * 100) / 100);  // shown as it is
}

// The return that reaches the party level for duels puts the player into a league, with the party as the team and what
// it wears as the loadout for duels.
Ref<PvP> EnterLeague(const Track& track) {
    Account& account = *track.player.account;
    if (account.partyLv < Table::ConstInt("PvP_StartLevel") || !account.pvp->team.empty()) return nullptr;
    account.pvp->team = track.slots;
    account.pvp->league = App::Data::LeagueAt(account.partyLv);
    App::Data::MakeDuelDeck(account);
    return account.pvp;
}

void CheckKarma(const Track& track, const BigInteger& karma, int factor) {
    const double bonus = 1 + track.player.notes.Page<Road::Notes>().returnBonus;
    const double base = App::Game::ReturnKarma::Base(track.mapId, track.nowMax);
    Require(karma >= 0 && karma.ToDouble() <= base * bonus * DECK_ALLOWANCE * factor);
}

// Pays the karma and begins a new cycle.
template <class Ack>
void Reap(const Track& track, const BigInteger& karma, Ack& ack) {
    Player& player = track.player;
    StartOver(track);
    track.stageReward = Road::StageRewards(player, track.mapId, track.reborn.count);
    ack.karma = player.Give(ASSET::KARMA, karma);
    ack.accumTotal = player.Give(ASSET::KARMA_ACCUM, karma);
    ack.accumMap = player.Give(static_cast<ASSET>(static_cast<int>(ASSET::KARMA_ACCUM) + track.mapId), karma);
    ack.season = CurrentSeason();
    ack.pvp = EnterLeague(track);
    ack.reborn = Ref<Account::Reborn>(&track.reborn);
    ack.mapTicket = player.Tickets(CONTENT_PRICE_TYPE::MAP).As<MapTicket>();
    Standings::Arrive(player);  // the next request may come on another day
}

template <class Ack>
void Return(const Track& track, int minStage, const GameReborn::Req& req, Ack& ack) {
    Player& player = track.player;
    RequireAwake(player);
    Require(req.reborn == track.reborn.count, "__invalid_reborn");
    Require(track.nowMax + 1 >= minStage, "__invalid_stage");

    BigInteger karma(req.reward);
    CheckKarma(track, karma, req.bDouble == 1 ? 2 : 1);

    const double own = karma.ToDouble() / (req.bDouble == 1 ? 2 : 1);  // what the party brings by itself
    if (req.bDouble == 1)
        ack.remain = player.Remain(player.Pay(ASSET::DIAMOND, DoublingPrice(player, track.mapId, req, own)));
    if (req.bTicket == 1) ack.ticket = player.Pay(ASSET::REBORN_TICKET, 1);
    const bool coupon = Table::Reader().MapData[track.mapId].EXPCouponAble() == 1 &&
                        player.Balance(ASSET::REBORN_KARMA_X10_BUFF_ITEM) > 0;
    ack.karma10xBuffItem = player.Pay(ASSET::REBORN_KARMA_X10_BUFF_ITEM, coupon ? 1 : 0);

    RecordRun(track, own);  // a night must not be doubled with the return before it
    Reap(track, coupon ? karma * App::Data::COUPON_FACTOR : karma, ack);
}

Ref<Account::Map> PlanetEntry(const Account& account, int mapId) {
    const auto found = std::ranges::find_if(account.maps, [&](const auto& map) { return map->mapID == mapId; });
    return found == account.maps.end() ? nullptr : *found;
}

Ref<Account::Map> LandOn(Player& player, int mapId) {
    Ref<Account::Map> planet = PlanetEntry(*player.account, mapId);
    if (!planet) {
        planet = player.account->maps.emplace_back(Make<Account::Map>());
        Json::DecodeInto(
            R"({"reborn": {}, "stage": 1, "maxLv": 1, "rage": {"count": 1}, "startDesc": {"startStage": 1}})", *planet);
        planet->mapID = mapId;
    }
    planet->state = MAP_STATE_TYPE::PLAY;
    return planet;
}

// Adds rewards up to one entry for each thing, with the record that was made last.
void AddUp(RewardList& totals, const RewardList& rewards) {
    for (const auto& reward : rewards) {
        const auto same = std::ranges::find_if(
            totals, [&](const auto& total) { return total->type == reward->type && total->value == reward->value; });
        if (same == totals.end()) {
            totals.push_back(reward);
        } else {
            (*same)->count += reward->count;
            (*same)->_result = reward->_result;
        }
    }
}

// The head start of a run that has not begun: the dragon eats, and sets the party down at a later stage. By all that
// its keeper's page adds up: skills, weapons and clothes.
void FlyAhead(const Track& track, MapIn::Ack& ack) {
    Player& player = track.player;
    Require(track.reborn.count > 0 && track.nowMax == 0);
    const int keeper = player.Hero(Global::Pool::GetBramwickIndex())->idx;
    const Stats bonus = App::Game::GameStats::Calculate(player.account, 0)->chars.At(keeper)->stats;
    const int food = Table::ConstInt("StartStageFood_Default") - ToInt(bonus.Get(STATS::FOOD_COST_REDUCTION));
    ack.remainDragonFood = player.Pay(ASSET::DRAGON_FOOD_1, std::max(food, Table::ConstInt("StartStageFood_Min")));

    const int nearest = ToInt(Table::Const("StartStageMin_Default") + bonus.Get(STATS::START_STAGE_MIN));
    const int farthest = ToInt(Table::Const("StartStageMax_Default") + bonus.Get(STATS::START_STAGE_MAX));
    const int landing = std::min(player.dice.Below(nearest, std::max(nearest, farthest) + 1), track.maxLv);
    ack.rewards = Road::Carry(track, landing, 0);
}

}  // namespace

HANDLE(GameReborn) {
    const Track track = Track::OfStory(player);
    Return(track, Table::ConstInt("REBORN_MIN_STAGE"), req, ack);
    ack.stageNo = track.stage;
    ack.stageReward = track.stageReward;
    ack.level = player.account->partyLv;
}

HANDLE(MapGameReborn) {
    const Track track = Track::OfPlanet(player);
    Return(track, Table::Reader().MapData[track.mapId].MinStageForReborn(), req, ack);
    ack.gold = player.Holding(ASSET::GOLD);
}

// Trips to the last map that nobody watches: each takes a ticket, reaches a part of the best stage, opens the boxes on
// its way and ends in a doubled return.
HANDLE(MapGameRebornImmediately) {
    RequireAwake(player);
    const Ref<Account::Map> planet = PlanetEntry(*player.account, HELL_EVENT_MAP);
    Require(planet && req.playCount > 0);
    const Track track = Track::Of(player, *planet);
    const int reach = RoundToInt(static_cast<float>(track.maxLv) * Table::Const("STAGE_PROGRESS_PAR2"));
    Require(req.reborn == track.reborn.count, "__invalid_reborn");
    Require(track.reborn.count >= Table::ConstInt("InstantClear_ReqRebornCnt"), "__invalid_reborn");
    Require(reach >= Table::ConstInt("InstantClear_ReqOfflineMax") && req.offlineMaxStage == reach + 1,
            "__invalid_stage");
    if (!req.joins.empty()) player.CheckParty(req.joins, Table::ConstInt("Char_Slot_Travel"));
    player.PayTickets(CONTENT_PRICE_TYPE::MAP, req.playCount);

    track.nowMax = reach;
    const BigInteger karma(req.reward);
    CheckKarma(track, karma, 2 * req.playCount);
    for (int trip = 0; trip < req.playCount; ++trip) {
        for (const int box : Road::BoxesOnTheWay(player, track.mapId, reach)) {
            AddUp(ack.rewardList, player.OpenBox(box));
            ++ack.boxCount;
        }
        CountReturn(track);
    }
    Standings::Arrive(player);  // as long as the party stands there
    Reap(track, karma, ack);
    ack.gold = player.Holding(ASSET::GOLD);
}

// Where play goes on after a return.
HANDLE(MapIn) {
    const Account& account = *player.account;
    const auto row = Table::Reader().MapData[req.mapID];
    RequireAwake(player);
    Require(!player.PlayedPlanet() && App::Data::MapRules::IsOpen(account, row));
    // A return reserved to a planet that was never visited names nobody: the story's party goes.
    const std::vector<int> party = req.joins.empty() && req.mapID != STORY_MAP ? account.slots : req.joins;
    player.CheckParty(party, Table::ConstInt("Char_Slot_Travel"));
    if (row.EnterCost() > 0) player.PayTickets(CONTENT_PRICE_TYPE::MAP, row.EnterCost());

    if (req.mapID != STORY_MAP) {
        ack.map = LandOn(player, req.mapID);
        ack.map->joins = party;
    }
    const Track track = ack.map ? Track::OfPlanet(player) : Track::OfStory(player);
    LuckyCoins::Deal(player);
    track.slots = party;
    // A day has chests for so many runs, and this one may begin days after the return.
    if (track.nowMax == 0) track.stageReward = Road::StageRewards(player, track.mapId, track.reborn.count);
    if (req.isUseFood) {
        Require(row.Jumpable());
        FlyAhead(track, ack);
    }
    auto& start = ack.map ? ack.map->startDesc : player.account->startScenarioDesc;
    start = Make<Account::StartMapPlayDesc>();
    start->startStage = track.stage;
    ack.stageNo = track.stage;
    ack.stageReward = track.stageReward;
    ack.mapTicket = player.Tickets(CONTENT_PRICE_TYPE::MAP).As<MapTicket>();
}

}  // namespace Practice
