#include "practice/account/Road.h"

#include "core/enums/SHOP_BUFF.h"
#include "engine/base/Numbers.h"
#include "model/rules/MapRules.h"
#include "model/units/UnitDesc.h"
#include "practice/society/Ore.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmBox.h"
#include "tables/rows/CMapData.h"
#include "tables/rows/CMapReward.h"
#include "tables/rows/CMapReward2.h"
#include "tables/rows/CMonster.h"
#include "tables/rows/CShop.h"

namespace Practice::Road {

FIELDS_OF(Doubling, carries, mapId, returns, price, fromStage, toStage, farthest, gold);
FIELDS_OF(Notes, bestAtReturn, doublings, goldSeen, goldGiven, stageGold, returnBonus, runBegan, lastOnRoad, played,
          carried, justReturned, awayBefore, day, returnsThatDay, timers, friends);

namespace {

using GoldAction = AssetApplyGold::Req::Action;

constexpr int ANY_RETURN = -1;
constexpr int STAGES_AND_PLANETS = 1;    // Type2 of the achievements for cleared stages
constexpr int MINUTES_PER_DIAMOND = 10;  // of the price for doubling an offline reward
constexpr int CHEAPEST_DOUBLING = 10;
constexpr int DEAREST_DOUBLING = 100;
constexpr size_t MOST_OFFERS = 3;

void Place(StageRewardMap& rewards, int stage, int boxId) {
    if (boxId < 1 || rewards.Contains(stage)) return;
    rewards.Add(stage, Make<StageReward>());
    rewards[stage]->_b = boxId;
}

int DrawBox(const TBL::Data::CMapReward2& row, Dice& dice) {
    int roll = dice.Below(0, 10000);
    for (int i = 0; i < row.RewardBoxIDLength(); ++i)
        if ((roll -= row.RewardRatio(i)) < 0) return row.RewardBoxID(i);
    return 0;
}

bool HoldsHero(int boxId) {
    const auto* rows = Table::GenData().ArmBox.GetBox(boxId);
    const auto isHero = [](const auto& row) { return row.EventType() == static_cast<int>(REWARD_TYPE::CHARACTER); };
    return rows && std::ranges::any_of(*rows, isHero);
}

void LevelUp(Player& player, int idx, int level) {
    const Ref<Character> hero = player.Hero(idx);
    Require(Table::Reader().QuestRef.Contains(level));
    const int gained = level - hero->level.ToInt();
    hero->level.SetValue(level);
    player.Achieve(ACHIEVE_TYPE::CHAR_LEVEL_UP, gained, idx);
    player.Did(Deed::CHARACTER_LV_UP, gained);
}

// Stages a minute: 1 and the bonuses, but no faster than a part of the last run's pace.
double OfflineSpeed(Player& player, const ScenarioBegin::Req& report, const Account::Reborn& pace) {
    double speed = 1 + std::max(0.0f, report.stats.GetOr("MOV_SPD_OFFLINE_UP"));
    for (const auto& [idx, item] : player.account->shops) {
        const auto row = Table::Reader().Shop.Find(item->_i);
        if (row && row.Type() == SHOP_BUFF::MOV_SPD_OFFLINE_UP) speed += BuffValue(row, item->_l);
    }
    return std::min<double>(speed, std::max(Table::Const("STAGE_PROGRESS_SPEED_PAR1") * pace.stagePerMin,
                                            Table::Const("STAGE_PROGRESS_SPEED_MAX")));
}

}  // namespace

Track Track::OfStory(Player& player) {
    Account& map = *player.account;
    return {player,      STORY_MAP, App::Data::MapRules::LastStage(STORY_MAP),
            *map.reborn, map.stage, map.nowMax,
            map.maxLv,   map.slots, map.stageReward};
}

Track Track::OfPlanet(Player& player) {
    const Ref<Account::Map> planet = player.PlayedPlanet();
    Require(static_cast<bool>(planet));
    return Of(player, *planet);
}

Track Track::OfPlayed(Player& player) {
    return player.PlayedPlanet() ? OfPlanet(player) : OfStory(player);
}

Track Track::Of(Player& player, Account::Map& map) {
    return {player,      map.mapID, App::Data::MapRules::LastStage(map.mapID),
            *map.reborn, map.stage, map.nowMax,
            map.maxLv,   map.slots, map.stageReward};
}

// Where the party could have gone home, more minutes count only as far as they have brought more karma: a stage that is
// won after an hour at a wall must not make the next nights poorer.
int64_t Track::PlayedUntil(int stage) const {
    const Notes& notes = player.notes.Read<Notes>();
    const int64_t all = Now() - notes.runBegan;
    const int homeFrom =
        mapId == STORY_MAP ? Table::ConstInt("REBORN_MIN_STAGE") : Table::Reader().MapData[mapId].MinStageForReborn();
    if (nowMax + 1 < homeFrom || notes.played <= 0) return all;
    const double growth = BaseKarma(*this, stage) / BaseKarma(*this, nowMax);
    return std::min(all, ToInt64((static_cast<double>(notes.played) + Carried()) * growth - Carried()));
}

double Track::Carried() const {
    return 60.0 * player.notes.Read<Notes>().carried / (reborn.stagePerMin > 0 ? reborn.stagePerMin : 1);
}

void Track::MoveTo(int stageNo) const {
    player.Achieve(ACHIEVE_TYPE::STAGE_CLR, stageNo - 1 - nowMax, STAGES_AND_PLANETS, mapId);
    if (stageNo - 1 > nowMax) player.notes.Page<Notes>().played = PlayedUntil(stageNo - 1);
    nowMax = std::max(nowMax, stageNo - 1);
    stage = std::min(stageNo, lastStage);
    maxLv = std::max(maxLv, stage);
}

void Track::Follow(int stageNo, int carries) const {
    MoveTo(carries < reborn.carries ? std::max(stageNo, stage) : stageNo);
}

void Track::PassChests(int stageNo) const {
    for (int stage = nowMax + 1; stage < stageNo; ++stage) {
        const Ref<StageReward> reward = stageReward.GetOr(stage);
        if (!reward || reward->_b < 1) continue;
        player.notes.Page<Notes>().friends.push_back(reward->_b);
        stageReward.Remove(stage);
    }
}

void Notes::CountReturn(int mapId, int bestStage) {
    bestAtReturn.Add(mapId, std::max(bestStage, bestAtReturn.GetOr(mapId)));
    if (std::exchange(day, Today()) != Today()) returnsThatDay.Clear();
    returnsThatDay.Add(mapId, returnsThatDay.GetOr(mapId) + 1);
    goldSeen = goldGiven = 0;
    justReturned = true;
}

void Notes::BeginRun() {
    runBegan = lastOnRoad = Now();
    played = carried = 0;
}

void Notes::StandStill(int64_t seconds) {
    for (int64_t* moment : {&runBegan, &lastOnRoad})
        if (*moment > 0) *moment = std::min(Now(), *moment + seconds);
}

StageRewardMap StageRewards(Player& player, int mapId, int returns) {
    StageRewardMap rewards;
    for (const int wanted : {returns, ANY_RETURN})
        for (const auto [id, row] : Table::Reader().MapReward)
            if (row.MapID() == mapId && row.Reborn() == wanted) Place(rewards, row.Stage(), row.BoxID());

    const int returnsToday = player.notes.Page<Notes>().ReturnsToday(mapId);
    for (const auto [id, row] : Table::Reader().MapReward2) {
        if (row.MapID() != mapId || returnsToday >= row.DayRebornLimit()) continue;
        for (const int stage : StagesOf(row, row.StageMax())) Place(rewards, stage, DrawBox(row, player.dice));
    }
    return rewards;
}

void LayChests(Player& player) {
    const Track track = Track::OfPlayed(player);
    for (const auto& [stage, chest] : StageRewards(player, track.mapId, track.reborn.count))
        if (stage > track.nowMax && !track.stageReward.Contains(stage)) track.stageReward.Add(stage, chest);
}

std::vector<int> BoxesOnTheWay(Player& player, int mapId, int toStage) {
    std::vector<int> boxes;
    for (const auto [id, row] : Table::Reader().MapReward2) {
        if (row.MapID() != mapId) continue;
        for ([[maybe_unused]] const int stage : StagesOf(row, toStage))
            if (const int box = DrawBox(row, player.dice); box > 0) boxes.push_back(box);
    }
    return boxes;
}

void StoreReport(Player& player, const ScenarioBegin::Req& report) {
    if (!report.totalHp.empty()) player.account->totalHp = BigInteger(report.totalHp).ToNet();
    if (!report.golds.empty()) player.notes.Page<Notes>().stageGold = BigInteger(report.golds);
    player.notes.Page<Notes>().returnBonus = report.stats.GetOr("REBIRTH_REWARD");
    for (const auto& [idx, text] : report.param) player.Hero(static_cast<int>(idx))->param = text;
    StoreTimers(player, report.buffs);
}

void StoreTimers(Player& player, const StringMap<Ref<ScenarioBegin::Req::BuffTime>>& reported) {
    // The client runs the timers of shop items; it may only let them run down. Of what was granted last it may not have
    // heard yet: then as many seconds pass as in its own list, where an item that has run out is missing. Nor has it
    // perhaps heard of all, if more is left than before: then those pass that it has used the item since its last
    // report.
    StringMap<float>& timers = player.notes.Page<Notes>().timers;
    const StringMap<float> before = std::exchange(timers, {});
    for (const auto& [idx, item] : player.account->shops) {
        if (item->_t <= 0) continue;
        const auto buff = reported.GetOr(idx);
        const float left = buff ? std::max(static_cast<float>(buff->ttl), 0.0f) : 0, last = before.GetOr(idx);
        item->_t = left > last ? std::min(std::max(left, std::floor(item->_t - buff->time)), item->_t)
                               : std::max(item->_t - (last - left), 0.0f);
        timers.Set(idx, std::min(left, item->_t));
    }
}

void ApplyGold(Player& player, const AssetApplyGold::Req& sync, int stage) {
    Notes& notes = player.notes.Page<Notes>();
    const bool justReturned = std::exchange(notes.justReturned, false);
    BigInteger expected = player.Balance(ASSET::GOLD), purse = notes.goldSeen.max(expected);

    for (const auto& action : sync.actions) {
        // What was gathered before a return leaves with the first sync after it.
        if (justReturned && action->stage > stage + STAGES_BETWEEN_REPORTS) continue;

        const BigInteger value(action->value);
        if (action->type == GoldAction::LEVEL_UP) {
            // A report whose answer was lost comes again inside the next one.
            if (action->param <= player.Hero(action->idx)->level.ToInt()) continue;
            Require(value <= 0);
            LevelUp(player, action->idx, action->param);
        } else {
            Require(value >= 0);
        }
        if (const auto monster = Table::Reader().Monster.Find(action->idx);
            monster && action->type == GoldAction::MONSTER)
            player.Achieve(ACHIEVE_TYPE::KILL_MON, 1, static_cast<int>(App::KindOfKill(monster)));

        expected += value;
        purse += value + 1;  // the wallet rounds what an action cuts off
        Require(purse >= 0, NOT_ENOUGH);
    }
    // What the client's total lacks of that has not reached it, and does so when it loads the account.
    const BigInteger reported(sync.golds), missing = expected - reported;
    notes.goldGiven = missing > std::ssize(sync.actions) ? notes.goldGiven.min(missing) : 0;
    player.SetBalance(ASSET::GOLD, reported + notes.goldGiven);
    notes.goldSeen = purse;
}

void ClaimStageReward(Player& player, StageRewardMap& rewards, int stage, ScenarioEnd::Ack& ack) {
    std::vector<int>& friends = player.notes.Page<Notes>().friends;
    if (const Ref<StageReward> reward = rewards.GetOr(stage); reward && reward->_b > 0) {
        ack.boxID = reward->_b;
        rewards.Remove(stage);
    } else if (!friends.empty()) {
        ack.boxID = friends.front();
        friends.erase(friends.begin());
    } else {
        return;
    }
    ack.isOpen = HoldsHero(ack.boxID) || Table::GenData().InstOpenBox.Contains(ack.boxID);
    ack.rewardList = ack.isOpen ? player.OpenBox(ack.boxID) : RewardList{player.GrantBox(ack.boxID)};
}

Ref<OffRewards> Carry(const Track& track, int toStage, const BigInteger& gold) {
    Player& player = track.player;
    const int fromStage = track.stage;
    Notes& notes = player.notes.Page<Notes>();
    notes.goldSeen = notes.goldSeen.max(player.Balance(ASSET::GOLD)) + gold;
    player.Give(ASSET::GOLD, gold);
    notes.carried += toStage - fromStage;
    // It may have been won a moment ago, which nobody has told yet.
    if (fromStage > track.nowMax && toStage > fromStage) Ore::Gather(player, fromStage);

    const auto earned = Make<OffRewards>();
    earned->golds = gold.ToNet();
    earned->stage = toStage - fromStage;
    earned->stageNo = toStage;
    earned->carries = ++track.reborn.carries;
    for (int stage = fromStage; stage < toStage; ++stage) {
        const Ref<StageReward> reward = track.stageReward.GetOr(stage);
        if (!reward || reward->_b < 1) continue;
        track.stageReward.Remove(stage);
        if (HoldsHero(reward->_b)) {
            notes.friends.push_back(reward->_b);
            continue;
        }
        player.GrantBox(reward->_b);
        earned->box.Add(reward->_b, earned->box.GetOr(reward->_b) + 1);
    }
    track.MoveTo(toStage);
    return earned;
}

Ref<CheckOffReward::Ack> GrantOffline(const Track& track, const ScenarioBegin::Req& report, int64_t seconds) {
    Player& player = track.player;
    const int from = track.stage, room = std::max(0, std::min(report.maxLv, track.lastStage) - from);
    const int stages = std::min(room, ToInt(seconds / 60.0 * OfflineSpeed(player, report, track.reborn)));
    BigInteger gold = BigInteger(report.golds) * stages;
    if (report.quest && report.coolTime > 0) gold += BigInteger(*report.quest) * ToInt64(seconds / report.coolTime);

    // So far the party may have come before the game was closed, and told nobody of the ore.
    for (int stage = std::max(from, track.nowMax) + 1; stage < from + std::min(stages, STAGES_BETWEEN_REPORTS); ++stage)
        Ore::Gather(player, stage);
    const auto earned = Carry(track, from + stages, gold);
    earned->offTime = seconds;
    earned->doubleJump = from + std::min(room, 2 * stages);
    earned->doubleCost = Clamp(ToInt(seconds / 60 / MINUTES_PER_DIAMOND), CHEAPEST_DOUBLING, DEAREST_DOUBLING);
    auto& offers = player.notes.Page<Notes>().doublings;
    if (offers.size() == MOST_OFFERS) offers.erase(offers.begin());
    offers.push_back({.carries = earned->carries,
                      .mapId = track.mapId,
                      .returns = track.reborn.count,
                      .price = earned->doubleCost,
                      .fromStage = earned->stageNo,
                      .toStage = earned->doubleJump,
                      .farthest = from + room,
                      .gold = gold});

    const auto offs = Make<CheckOffReward::Ack>();
    offs->rewards = earned;
    offs->stageNo = earned->stageNo;
    return offs;
}

void CountHoursAtHome(Player& player) {
    const Notes& notes = player.notes.Page<Notes>();
    if (!notes.justReturned || notes.lastOnRoad == 0) return;  // an older version has not kept since when
    const int64_t atHome = Now() - notes.lastOnRoad;
    if (atHome >= Table::ConstInt("OFFLINE_REWARD_DELAY")) player.TakeTimeAway(player.TakeTimeAway() + atHome);
}

double BuffValue(const TBL::Data::CShop& row, int level) {
    double value = level > 0 ? row.RewardInit() : 0;
    for (int i = 0; row.RewardLevel(i) > 0 && level >= row.RewardLevel(i); ++i) {
        const int last = row.RewardLevel(i + 1) > 0 ? std::min(level, row.RewardLevel(i + 1) - 1) : level;
        value += row.RewardInc(i) * (last - row.RewardLevel(i) + 1);
    }
    return value;
}

double BaseKarma(int stage) {
    const auto par = [](const char* name) -> double { return Table::Const(std::string("REBORN_REWARD_PAR") + name); };
    const double s = stage + 1;
    double karma = par("1") + par("2") * std::pow(std::min(par("4"), s), par("3")) + s * par("0");
    if (s > par("4")) karma += par("1_1") + par("2_1") * std::pow(s - par("4_1"), par("3_1"));
    return karma;
}

double BaseKarma(const Track& track, int stage) {
    if (Table::Reader().MapData[track.mapId].SoulFormula() == 0) return BaseKarma(stage);
    const int scaled = CeilToInt((stage + 1) * Table::Const("REBORN_PLANET_REWARD_PAR1"));
    return BaseKarma(scaled) / Table::Const("REBORN_PLANET_REWARD_PAR2");
}

}  // namespace Practice::Road
