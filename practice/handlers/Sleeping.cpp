// A sleep pays karma, boxes and ore for runs that the party dreams. The run that it left goes on as it was.
#include "net/operations/Sleeping.h"

#include "core/enums/SLEEP_STATE.h"
#include "core/enums/STATS.h"
#include "engine/base/Numbers.h"
#include "model/rules/GameStats.h"
#include "model/rules/SleepRules.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "practice/account/Road.h"
#include "practice/society/Guilds.h"
#include "tables/rows/CSleepRewardBox.h"

namespace Practice {
namespace {

using App::Game::SleepBonus;
using App::Game::SleepSpan;
using App::Game::SleepWalk;

// Minutes of the day that a full night leaves and that any sleep leaves, or one could not go to bed before midnight.
constexpr int LEFT_FOR_THE_EVENING = 60, LEFT_FOR_GOING_TO_BED = 1;

int Allowance() {
    return Table::ConstInt("Sleep_AvailableTime_Default");
}

// On one map. A nap leaves it for the next sleep to go on with.
struct Night {
    int64_t began = 0;
    SleepWalk::Runs runs;
    FIELDS(began, runs);
};

// What the sleeper was promised.
struct Dream {
    static constexpr const char* PAGE = "dream";

    Sleep::Rewards boxes;
    int64_t gid = 0;       // the guild that gets the ore, also when it removes them in their sleep
    int64_t timeAway = 0;  // before, and not paid yet
    int orePaid = 0;       // the season whose pot has it already
    StringMap<int> ore;    // as much as it has
    StringMap<Night> nights;
    FIELDS(boxes, gid, timeAway, orePaid, ore, nights);
};

struct Progress {
    Ref<Account::Reborn> pace;
    int bestStage = 0;
};

Progress ProgressOn(const Account& account, int mapId) {
    if (mapId == STORY_MAP) return {account.reborn, account.maxLv};
    for (const auto& planet : account.maps)
        if (planet->mapID == mapId) return {planet->reborn, planet->maxLv};
    throw Refusal("__invalid_stage");
}

GuildHall* GuildOf(Player& player) {
    const int64_t gid = player.notes.Page<Dream>().gid;
    Guilds& guilds = Guilds::In(player);
    return gid > 0 ? guilds.Find(gid) : guilds.At(player, Now());  // one may have said yes in the night
}

SleepWalk WalkOf(Player& player, const Ref<Guild::Season>& season = CurrentSeason()) {
    const Sleep& sleep = *player.account->sleep;
    const Dream& dream = player.notes.Page<Dream>();
    const Progress progress = ProgressOn(*player.account, sleep.mapID);
    return SleepWalk({.begin = sleep.begin,
                      .bestStage = progress.bestStage,
                      .returnStage = App::Game::SleepStageLimit(progress.bestStage),
                      .boxes = dream.boxes,
                      .runs = dream.nights.GetOr(sleep.mapID).runs,
                      .pace = progress.pace,
                      .karmaBonus = App::Game::GameStats::Calculate(player.account, 0)->account.Get(STATS::SLEEP_KARMA),
                      .season = GuildOf(player) ? season : nullptr});
}

// In place of what the pot has of this night: too much of one whose end is heard of late.
void PutIntoPot(Player& player, const StringMap<int>& ore, int season) {
    GuildHall* guild = GuildOf(player);
    if (!guild) return;
    GuildMember& self = *guild->Find(player.Id());
    Dream& dream = player.notes.Page<Dream>();
    if (dream.orePaid == season)
        for (const auto& [kind, count] : dream.ore) self.AddCandy(season, static_cast<int>(kind), -count);
    for (const auto& [kind, count] : ore) self.AddCandy(season, static_cast<int>(kind), count);
    dream.orePaid = season;
    dream.ore = ore;
}

struct PotCloses {
    static constexpr const char* NAME = "pot_closes";
    int64_t sleepBegan = 0;
    Ref<Guild::Season> season;
    FIELDS(sleepBegan, season);
};

// After this week's has closed, that of the next.
Ref<Guild::Season> NextToClose() {
    const auto season = CurrentSeason();
    if (season->mimic > Now()) return season;
    const int64_t length = season->end - season->begin;
    for (int64_t* moment : {&season->begin, &season->mimic, &season->end}) *moment += length;
    ++season->idx;
    return season;
}

// What a sleeper has found by then is in it, whenever they wake. Without a guild it waits for one that says yes.
WHEN_DUE(PotCloses) {
    const Sleep& sleep = *player.account->sleep;
    if (sleep.state != SLEEP_STATE::ASLEEP || sleep.begin != due.sleepBegan || !GuildOf(player)) return;
    SleepWalk walk = WalkOf(player, due.season);
    walk.Walk(SleepSpan(sleep, due.season->mimic - 1));
    PutIntoPot(player, walk.ore, due.season->idx);
}

int DrawBox(TBL::Data::CSleepRewardBox row, Dice& dice) {
    int roll = dice.Below(0, 10000);
    for (int i = 0; i < row.RewardIDLength(); ++i)
        if ((roll -= row.RewardRatio(i)) < 0) return row.RewardID(i);
    return 0;
}

Sleep::Rewards DrawBoxes(Player& player, int mapId, int returnStage) {
    Sleep::Rewards boxes;
    for (const auto [id, row] : Table::Reader().SleepRewardBox) {
        if (row.MapID() != mapId) continue;
        for (const int stage : Road::StagesOf(row, returnStage)) {
            const int box = DrawBox(row, player.dice);
            if (box < 1) break;
            boxes.Set(stage, Make<Sleep::Reward>());
            boxes[stage]->b = box;
        }
    }
    return boxes;
}

// As the player saw it at the tap, perhaps a picture old: the night is worth more with each minute.
SleepBonus BonusAtTap(const Player& player, SleepWalk walk) {
    constexpr int64_t LAST_PICTURE = 3;
    walk.Walk(SleepSpan(*player.account->sleep, Now() - LAST_PICTURE));
    return walk.Bonus();
}

// Tickets first, as many as the player says, and diamonds for the rest.
void PayBonus(Player& player, const SleepBonus& atTap, const SleepEnd::Req& req, SleepEnd::Ack& ack) {
    const int regular = App::Data::PriceOfDoubling(atTap.karma, STORY_MAP).usual;
    const int price = player.world.Read<EventNotes>().PriceOf(SHOP_EVENT::KARMA, 0, regular);
    Require(req.bTicket >= 0 && req.bTicket <= req.useBonusCount);
    ack.remainTicket = player.Pay(ASSET::GOODNIGHT_TICKET, req.bTicket);
    ack.remain = player.Remain(player.Pay(ASSET::DIAMOND, BigInteger(price) * (req.useBonusCount - req.bTicket)));
}

// Where play goes on: on the map that was being played.
void Resume(const Player& player, SleepEnd::Ack& ack) {
    ack.mapID = STORY_MAP;
    ack.map = player.PlayedPlanet();
    if (ack.map) {
        ack.mapID = ack.map->mapID;
    } else {
        ack.map = Make<Account::Map>();
        ack.map->mapID = STORY_MAP;
        ack.map->state = MAP_STATE_TYPE::PLAY;
    }
}

}  // namespace

HANDLE(SleepBegin) {
    Sleep& sleep = *player.account->sleep;
    const int mapId = std::max(STORY_MAP, req.mapID);
    ack.sleep = player.account->sleep;
    if (sleep.state == SLEEP_STATE::ASLEEP && sleep.mapID == mapId) return;  // asked again after a locked phone
    const Progress progress = ProgressOn(*player.account, mapId);
    Require(sleep.state != SLEEP_STATE::ASLEEP && sleep.useTime < Allowance());
    Require(progress.bestStage >= Table::ConstInt("SleepMode_MaxStage_Limit"), "__invalid_stage");
    Require(progress.pace->stagePerMin > 0 && progress.pace->karmaPerMin > 0);

    sleep.state = +SLEEP_STATE::ASLEEP;
    sleep.begin = Now();
    sleep.mapID = mapId;
    Dream& dream = player.notes.Page<Dream>();
    dream.gid = player.account->guild->gid;
    Road::CountHoursAtHome(player);
    dream.timeAway = player.TakeTimeAway();
    const int64_t since = Now() - dream.nights.GetOr(mapId).began;
    if (since < 0 || since >= Table::ConstInt("Sleep_InSleepTime_Max") * 60) dream.nights.Set(mapId, {.began = Now()});
    dream.boxes = DrawBoxes(player, mapId, WalkOf(player).StageLimit());
    dream.orePaid = 0;
    const auto season = NextToClose();
    player.Plan(season->mimic, PotCloses{Now(), season});
}

HANDLE(SleepGet) {
    Require(player.account->sleep->state == SLEEP_STATE::ASLEEP);
    const Dream& dream = player.notes.Page<Dream>();
    ack.maxLv = WalkOf(player).StageLimit();
    ack.rewards = {dream.boxes};
    ack.runs = dream.nights.GetOr(player.account->sleep->mapID).runs;
}

HANDLE(SleepEnd) {
    ack.sleep = player.account->sleep;
    Require(ack.sleep->state == SLEEP_STATE::ASLEEP, "__not_existed_reward");
    const SleepSpan span(*ack.sleep, Now());
    SleepWalk walk = WalkOf(player);
    walk.Walk(span);
    const SleepBonus bonus = walk.Bonus(), atTap = BonusAtTap(player, walk);
    ack.reborn = bonus.returns;
    ack.stageNo = walk.Stage();

    Require(req.useBonusCount >= 0 && req.useBonusCount <= bonus.MostSteps());
    PayBonus(player, atTap, req, ack);
    // Who has paid for all of the night gets all of it, also when another run has ended since.
    const bool isForAll = req.useBonusCount > 0 && req.useBonusCount >= atTap.MostSteps();
    const int steps = isForAll ? bonus.MostSteps() : req.useBonusCount;
    const BigInteger karma = bonus.KarmaWith(steps);
    const int mapId = ack.sleep->mapID;
    ack.karma = player.Give(ASSET::KARMA, karma);
    ack.accum = player.Give(ASSET::KARMA_ACCUM, karma);
    ack.remain.push_back(player.Give(static_cast<ASSET>(static_cast<int>(ASSET::KARMA_ACCUM) + mapId), karma));
    ack.box = bonus.BoxesWith(steps);
    for (const auto& [box, count] : ack.box)
        if (count > 0) player.GrantBox(static_cast<int>(box), count);
    ack.candy = walk.ore;
    Dream& dream = player.notes.Page<Dream>();
    const auto season = CurrentSeason();
    if (season->idx != dream.orePaid || Now() < season->mimic) PutIntoPot(player, walk.ore, season->idx);
    dream.nights.Set(mapId, {dream.nights.GetOr(mapId).began, walk.AllRuns()});
    player.Achieve(ACHIEVE_TYPE::REBRON, ack.reborn, 0, mapId);
    player.Did(Deed::RETURN, ack.reborn, mapId);

    player.CallOff<PotCloses>();
    ack.sleep->state = +SLEEP_STATE::AWAKE;
    ack.sleep->useTime =
        static_cast<int>(span.secondsToday / 60) + (span.countedByDay.size() == 1 ? ack.sleep->useTime : 0);
    const int left = span.isFull ? LEFT_FOR_THE_EVENING : LEFT_FOR_GOING_TO_BED;
    ack.sleep->useTime = std::min(ack.sleep->useTime, Allowance() - left);
    player.TakeTimeAway(dream.timeAway);  // the night itself is paid
    Road::Notes& road = player.notes.Page<Road::Notes>();
    if (road.justReturned) road.StandStill(Now() - road.lastOnRoad);
    ack.ticket = player.Tickets(CONTENT_PRICE_TYPE::PVP).As<PvPTicket>();
    Resume(player, ack);
}

}  // namespace Practice
