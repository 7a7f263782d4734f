/*
 * Moves a player along the stages of the story or a planet and keeps the accounts of it: gold,
 * boxes, returns and time away. A Track gives both kinds of map the same shape, and its changes
 * land directly in the account. Notes hold what the server remembers between reports, such as the
 * gold it has seen and the stage it brought the party to. GrantOffline works out what an absence
 * earned and leaves it to Carry to book it; ApplyGold later squares the client's gold with those
 * notes.
 */
#include "practice/account/Road.h"

#include "engine/base/Numbers.h"
#include "model/rules/GameStats.h"
#include "model/rules/MapRules.h"
#include "model/rules/OfflinePace.h"
#include "model/units/UnitDesc.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmBox.h"
#include "tables/rows/CMapReward.h"
#include "tables/rows/CMapReward2.h"
#include "tables/rows/CMonster.h"
#include "tables/rows/CShop.h"

namespace Practice::Road {

FIELDS_OF(Doubling, mapId, returns, price, toStage, gold);
FIELDS_OF(Notes, bestAtReturn, doubling, goldSeen, goldGiven, stageGold, returnBonus, lastOnRoad, begun, fought, played,
          broughtTo, day, returnsThatDay);

namespace {

using GoldAction = AssetApplyGold::Req::Action;

constexpr int ANY_RETURN = -1;
constexpr int STAGES_AND_PLANETS = 1;    // Type2 of the achievements for cleared stages
constexpr int MINUTES_PER_DIAMOND = 10;  // of the price for doubling an offline reward
constexpr int CHEAPEST_DOUBLING = 10;
constexpr int DEAREST_DOUBLING = 100;

// The first box placed on a stage stays, so callers place the rows that matter more first. A box
// number below 1 leaves the stage free for later rows.
void Place(StageRewardMap& rewards, int stage, int boxId) {
    if (boxId < 1 || rewards.Contains(stage)) return;
    rewards.Add(stage, Make<StageReward>());
    rewards[stage]->_b = boxId;
}

// The ratios are parts of 10000. With 3000 and 5000, a roll of 3500 falls to 500 and then below
// zero, so the second box is drawn; 9000 outlasts both and gives 0, no box.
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
    // Taken before the level is overwritten, since both counters want the difference.
    const int gained = level - hero->level.ToInt();
    hero->level.SetValue(level);
    player.Achieve(ACHIEVE_TYPE::CHAR_LEVEL_UP, gained, idx);
    player.Did(Deed::CHARACTER_LV_UP, gained);
}

// Adds the bonus that the client reports, not below zero, to the one bought in the shop; the pace
// of the last run does the rest.
float OfflineSpeed(const Player& player, const ScenarioBegin::Req& report, const Account::Reborn& lastRun) {
    const double bonus = std::max(0.0f, report.stats.GetOr("MOV_SPD_OFFLINE_UP")) +
                         BoughtBuff(*player.account, SHOP_BUFF::MOV_SPD_OFFLINE_UP);
    return App::Data::OfflinePace(static_cast<float>(bonus), lastRun.stagePerMin).StagesPerMinute();
}

}  // namespace

// Adds up all shop items of the kind, each at its level; items without a table row count nothing.
double BoughtBuff(const Account& account, SHOP_BUFF kind) {
    double sum = 0;
    for (const auto& [idx, item] : account.shops) {
        const auto row = Table::Reader().Shop.Find(item->_i);
        if (row && row.Type() == kind) sum += App::Game::GameStats::GetShopBuffValue(item->_l, row);
    }
    return sum;
}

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

// Arriving at stage 8 with 5 cleared counts 2 more and sets nowMax to 7. The achievement comes
// first because it needs the old nowMax; going back gives a negative amount, which Achieve
// ignores. After the last stage nowMax still grows to it, while stage stays there.
void Track::MoveTo(int stageNo) const {
    player.Achieve(ACHIEVE_TYPE::STAGE_CLR, stageNo - 1 - nowMax, STAGES_AND_PLANETS, mapId);
    nowMax = std::max(nowMax, stageNo - 1);
    stage = std::min(stageNo, lastStage);
    maxLv = std::max(maxLv, stage);
}

// After Carry has brought the party to 20, reports below 19 are taken as outdated and ignored. The
// first from 19 upwards clears the mark and counts.
void Track::Follow(int stageNo) const {
    int& broughtTo = player.notes.Page<Notes>().broughtTo;
    if (stageNo < broughtTo - 1) return;  // the first fight there may be lost
    broughtTo = 0;
    MoveTo(stageNo);
}

void Notes::CountReturn(int mapId, int bestStage) {
    bestAtReturn.Add(mapId, std::max(bestStage, bestAtReturn.GetOr(mapId)));
    // The counts of an earlier day must go before this return is added.
    if (std::exchange(day, Today()) != Today()) returnsThatDay.Clear();
    returnsThatDay.Add(mapId, returnsThatDay.GetOr(mapId) + 1);
    goldSeen = goldGiven = 0;
    begun = fought = broughtTo = 0;
    played = 0;
    lastOnRoad = Now();
}

// Plain wins are told together: the others have taken as long.
void Notes::CountFights(int stageNo, int seconds) {
    // From begun 10, a report of stage 14 at 3 seconds adds 4 fights and 14 seconds. As begun only
    // rises here, the same stage told twice counts once.
    if (const int stages = stageNo - begun; stages > 0 && seconds > 0) {
        fought += stages;
        played += stages * (seconds + 0.5);  // it was cut off
    }
    begun = std::max(begun, stageNo);
}

// Absences shorter than the delay count as none.
int64_t Notes::TimeAway() const {
    const int64_t passed = Now() - lastOnRoad;
    return passed >= Table::ConstInt("OFFLINE_REWARD_DELAY") ? passed : 0;
}

// Leaves the mark alone once the absence is long enough for a reward; moving it would wipe out the
// time to be paid.
void Notes::HearOfRoad() {
    if (TimeAway() == 0) lastOnRoad = Now();
}

StageRewardMap StageRewards(Player& player, int mapId, int returns) {
    StageRewardMap rewards;
    // Rows for this very number of returns go first and so win over those for any.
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

// Unlike StageRewards, this keeps every box drawn, so several rows can each give one for the same
// stage.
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
    // Empty texts keep the values of earlier reports.
    if (!report.totalHp.empty()) player.account->totalHp = BigInteger(report.totalHp).ToNet();
    if (!report.golds.empty()) player.notes.Page<Notes>().stageGold = BigInteger(report.golds);
    player.notes.Page<Notes>().returnBonus = report.stats.GetOr("REBIRTH_REWARD");
    for (const auto& [idx, text] : report.param) player.Hero(static_cast<int>(idx))->param = text;
}

void ApplyGold(Player& player, const AssetApplyGold::Req& sync) {
    Notes& notes = player.notes.Page<Notes>();
    // Two sums run side by side: expected starts from the stored balance, purse from the larger of
    // that and the gold seen before. Purse decides whether an action can be paid.
    BigInteger expected = player.Balance(ASSET::GOLD), purse = notes.goldSeen.max(expected);

    for (const auto& action : sync.actions) {
        const BigInteger value(action->value);
        if (action->type == GoldAction::LEVEL_UP) {
            // A purchase sent again is skipped with its price, so it isn't charged twice.
            if (action->param <= player.Hero(action->idx)->level.ToInt()) continue;  // it is bought already
            Require(value <= 0);
            LevelUp(player, action->idx, action->param);
        } else {
            Require(value >= 0);
        }
        if (const auto monster = Table::Reader().Monster.Find(action->idx);
            monster && action->type == GoldAction::MONSTER)
            player.Achieve(ACHIEVE_TYPE::KILL_MON, 1, static_cast<int>(App::KindOfKill(monster)));

        expected += value;
        // With 100 in the purse, a price of 101 still passes and leaves 0.
        purse += value + 1;  // the wallet rounds what an action cuts off
        Require(purse >= 0, NOT_ENOUGH);
    }
    // What the client's total lacks of that has not reached it, and does so when it loads the account.
    const BigInteger reported(sync.golds), missing = expected - reported;
    // A gap of up to one per action is put down to rounding. With 3 actions, 1000 expected and 900
    // reported, 100 are missing: of 250 given, 100 stay open and the balance becomes 1000. With
    // 998 reported nothing stays open and the balance is 998.
    notes.goldGiven = missing > std::ssize(sync.actions) ? notes.goldGiven.min(missing) : 0;
    player.SetBalance(ASSET::GOLD, reported + notes.goldGiven);
    notes.goldSeen = purse;
}

// Pays the highest reward up to the stage and leaves lower ones: with boxes at 5 and 10, stage 12
// takes the one at 10. Without any, the reply stays untouched.
void ClaimStageReward(Player& player, StageRewardMap& rewards, int stage, ScenarioEnd::Ack& ack) {
    int64_t found = 0;
    for (const auto& [no, reward] : rewards)
        if (no <= stage && reward->_b > 0) found = std::max(found, no);
    if (found == 0) return;
    ack.boxID = rewards[found]->_b;
    rewards.Remove(found);
    ack.isOpen = HoldsHero(ack.boxID) || Table::GenData().InstOpenBox.Contains(ack.boxID);
    ack.rewardList = ack.isOpen ? player.OpenBox(ack.boxID) : RewardList{player.GrantBox(ack.boxID)};
}

Ref<OffRewards> Carry(const Track& track, int toStage, const BigInteger& gold) {
    Player& player = track.player;
    // A copy, because MoveTo changes track.stage below.
    const int fromStage = track.stage;
    Notes& notes = player.notes.Page<Notes>();
    // Must come before Give, or the balance would already contain the gold and it would be counted
    // twice.
    notes.goldSeen = notes.goldSeen.max(player.Balance(ASSET::GOLD)) + gold;
    player.Give(ASSET::GOLD, gold);
    // Stages passed this way were not fought, so CountFights must not count them.
    notes.begun = std::max(notes.begun, toStage);

    const auto earned = Make<OffRewards>();
    earned->golds = gold.ToNet();
    earned->stage = toStage - fromStage;
    earned->stageNo = toStage;
    // From 10 to 13 this collects stages 10, 11 and 12. Boxes with a hero stay in place for
    // ClaimStageReward, which opens them.
    for (int stage = fromStage; stage < toStage; ++stage) {
        const Ref<StageReward> reward = track.stageReward.GetOr(stage);
        if (!reward || reward->_b < 1 || HoldsHero(reward->_b)) continue;
        track.stageReward.Remove(stage);
        player.GrantBox(reward->_b);
        earned->box.Add(reward->_b, earned->box.GetOr(reward->_b) + 1);
    }
    if (toStage > fromStage) notes.broughtTo = toStage;
    track.MoveTo(toStage);
    return earned;
}

Ref<CheckOffReward::Ack> GrantOffline(const Track& track, const ScenarioBegin::Req& report, int64_t seconds) {
    Player& player = track.player;
    // The stages still open up to the client's best or the map's end, whichever is lower; never
    // negative.
    const int from = track.stage, room = std::max(0, std::min(report.maxLv, track.lastStage) - from);
    // Ten minutes at 0.8 stages a minute give 8, unless there is less room. From stage 40 with
    // room for 10, doubling then leads to 50 and not 56.
    const int stages = std::min(room, ToInt(seconds / 60.0 * OfflineSpeed(player, report, track.reborn)));
    BigInteger gold = BigInteger(report.golds) * stages;
    if (report.quest && report.coolTime > 0) gold += BigInteger(*report.quest) * ToInt64(seconds / report.coolTime);

    const auto earned = Carry(track, from + stages, gold);
    earned->offTime = seconds;
    earned->doubleJump = from + std::min(room, 2 * stages);
    // Three hours cost 18; ten minutes would cost 1 and are raised to 10, a whole day 144 and is
    // cut to 100.
    earned->doubleCost = Clamp(ToInt(seconds / 60 / MINUTES_PER_DIAMOND), CHEAPEST_DOUBLING, DEAREST_DOUBLING);
    // Notes the terms of the offer together with the map and return count they were worked out
    // for.
    player.notes.Page<Notes>().doubling = {.mapId = track.mapId,
                                           .returns = track.reborn.count,
                                           .price = earned->doubleCost,
                                           .toStage = earned->doubleJump,
                                           .gold = gold};

    const auto offs = Make<CheckOffReward::Ack>();
    offs->rewards = earned;
    offs->stageNo = earned->stageNo;
    return offs;
}

}  // namespace Practice::Road
