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

// A day's naps share the chests of one night: as many as were found are missing until so many seconds later.
constexpr int64_t CHESTS_ARE_BACK = 20 * 3600;

// In minutes, like the useTime it is compared with. Only SleepBegin checks it, so a sleep that has
// begun is not refused at its end for running over.
int Allowance() {
    return Table::ConstInt("Sleep_AvailableTime_Default");
}

// What the sleeper was promised.
struct Dream {
    static constexpr const char* PAGE = "dream";

    // Keyed by stage. Laid once when the sleep begins and kept in the notes, so that SleepGet
    // shows the same chests that SleepEnd pays from.
    Sleep::Rewards boxes;
    int64_t allLay = 0;  // when no chest was missing last
    int found = 0;       // since then
    FIELDS(boxes, allLay, found);
};

struct Progress {
    Ref<Account::Reborn> pace;
    int bestStage = 0;
};

// The story keeps its record in the account itself, a planet in its own entry. A planet without an
// entry is refused, so callers need no null check.
Progress ProgressOn(const Account& account, int mapId) {
    if (mapId == STORY_MAP) return {account.reborn, account.maxLv};
    for (const auto& planet : account.maps)
        if (planet->mapID == mapId) return {planet->reborn, planet->maxLv};
    throw Refusal("__invalid_stage");
}

// Built anew from the account at each call, so sleep.begin and sleep.mapID must be set before.
// Without a guild the season is null.
SleepWalk WalkOf(Player& player) {
    const Sleep& sleep = *player.account->sleep;
    const Progress progress = ProgressOn(*player.account, sleep.mapID);
    return SleepWalk({.begin = sleep.begin,
                      .bestStage = progress.bestStage,
                      .returnStage = App::Game::SleepStageLimit(progress.bestStage),
                      .boxes = player.notes.Page<Dream>().boxes,
                      .pace = progress.pace,
                      .karmaBonus = App::Game::GameStats::Calculate(player.account, 0)->account.Get(STATS::SLEEP_KARMA),
                      .season = Guilds::In(player).Of(player.Id()) ? CurrentSeason() : nullptr});
}

// The ratios are parts of 10000, and what they leave over draws nothing. With ratios 6000 and
// 3000, a roll of 7000 falls to 1000 and then below zero, which picks the second box; a roll of
// 9500 ends at 500 and returns 0.
int DrawBox(TBL::Data::CSleepRewardBox row, Dice& dice) {
    int roll = dice.Below(0, 10000);
    for (int i = 0; i < row.RewardIDLength(); ++i)
        if ((roll -= row.RewardRatio(i)) < 0) return row.RewardID(i);
    return 0;
}

// Along one run, of which a sleep has several.
void LayChests(Player& player, Dream& dream) {
    const SleepWalk walk = WalkOf(player);
    Sleep::Rewards& boxes = dream.boxes;
    boxes.Clear();
    for (const auto [id, row] : Table::Reader().SleepRewardBox) {
        if (row.MapID() != player.account->sleep->mapID) continue;
        for (const int stage : Road::StagesOf(row, walk.StageLimit() - 1)) {
            const int box = DrawBox(row, player.dice);
            // An empty draw ends the whole row, not just this stage; the rows after it are still
            // laid.
            if (box < 1) break;
            boxes.Set(stage, Make<Sleep::Reward>());
            boxes[stage]->b = box;
        }
    }
    if (Now() - dream.allLay >= CHESTS_ARE_BACK) dream.allLay = Now(), dream.found = 0;
    // A chest lies there for each run of the night, so taking one away makes up for MostReturns()
    // + 1 found ones. With 5 found and 1 return, missing goes 5, 3, 1, -1, and three chests are
    // removed.
    for (int missing = dream.found; missing > 0 && !boxes.IsEmpty(); missing -= walk.MostReturns() + 1)
        boxes.Remove(boxes.begin()->first);
}

// Tickets first, as many as the player says, and diamonds for the rest.
void PayBonus(Player& player, const SleepBonus& bonus, const SleepEnd::Req& req, SleepEnd::Ack& ack) {
    Require(req.useBonusCount >= 0 && req.useBonusCount <= bonus.MostSteps());
    const int price = player.world.Read<EventNotes>().PriceOf(SHOP_EVENT::KARMA, 0, bonus.Price().usual);
    Require(req.bTicket >= 0 && req.bTicket <= req.useBonusCount);
    ack.remainTicket = player.Pay(ASSET::GOODNIGHT_TICKET, req.bTicket);
    // For 5 steps with 2 tickets, 3 are paid in diamonds. This assigns ack.remain, so SleepEnd may
    // append to it only afterwards.
    ack.remain = player.Remain(player.Pay(ASSET::DIAMOND, BigInteger(price) * (req.useBonusCount - req.bTicket)));
}

// Where play goes on: on the map that was being played.
void Resume(const Player& player, SleepEnd::Ack& ack) {
    ack.mapID = STORY_MAP;
    ack.map = player.PlayedPlanet();
    if (ack.map) {
        ack.mapID = ack.map->mapID;
    } else {
        // The story has no entry among the planets, so the reply gets one made for it, which is
        // not added to the account.
        ack.map = Make<Account::Map>();
        ack.map->mapID = STORY_MAP;
        ack.map->state = MAP_STATE_TYPE::PLAY;
    }
}

}  // namespace

HANDLE(SleepBegin) {
    Sleep& sleep = *player.account->sleep;
    const int mapId = std::max(STORY_MAP, req.mapID);
    const Progress progress = ProgressOn(*player.account, mapId);
    Require(sleep.state != SLEEP_STATE::ASLEEP && sleep.useTime < Allowance());
    Require(progress.bestStage >= Table::ConstInt("SleepMode_MaxStage_Limit"), "__invalid_stage");
    // RecordRun writes both rates at a return. Without them there is no pace to dream by.
    Require(progress.pace->stagePerMin > 0 && progress.pace->karmaPerMin > 0);

    sleep.state = +SLEEP_STATE::ASLEEP;
    sleep.begin = Now();
    sleep.mapID = mapId;
    ack.sleep = player.account->sleep;
    // Last, because the walk reads the begin and the map set above.
    LayChests(player, player.notes.Page<Dream>());
}

HANDLE(SleepGet) {
    Require(player.account->sleep->state == SLEEP_STATE::ASLEEP);
    ack.maxLv = WalkOf(player).StageLimit();
    ack.rewards = {player.notes.Page<Dream>().boxes};
}

// The span slept is walked at the recorded pace, the bonus steps are paid for, and then karma,
// boxes and ore are granted. The state check at the top keeps a night from being paid twice, since
// the state turns to AWAKE further down.
HANDLE(SleepEnd) {
    ack.sleep = player.account->sleep;
    Require(ack.sleep->state == SLEEP_STATE::ASLEEP, "__not_existed_reward");
    const SleepSpan span(*ack.sleep, Now());
    SleepWalk walk = WalkOf(player);
    walk.Walk(span);
    const SleepBonus bonus = walk.Bonus();
    ack.reborn = bonus.returns;
    ack.stageNo = walk.Stage();

    PayBonus(player, bonus, req, ack);
    const BigInteger karma = bonus.KarmaWith(req.useBonusCount);
    const int mapId = ack.sleep->mapID;
    ack.karma = player.Give(ASSET::KARMA, karma);
    ack.accum = player.Give(ASSET::KARMA_ACCUM, karma);
    ack.remain.push_back(player.Give(static_cast<ASSET>(static_cast<int>(ASSET::KARMA_ACCUM) + mapId), karma));
    ack.box = bonus.BoxesWith(req.useBonusCount);
    for (const auto& [box, count] : ack.box)
        if (count > 0) player.GrantBox(static_cast<int>(box), count);
    // Counts the boxes before the bonus steps, so paid steps do not make more chests missing next
    // time.
    player.notes.Page<Dream>().found += Total(bonus.boxes);
    ack.candy = walk.ore;
    const auto season = CurrentSeason();
    const int pot = Now() < season->mimic ? season->idx : season->idx + 1;  // the one that is open, or the next
    for (const auto& [kind, count] : walk.ore) Membership(player).self.AddCandy(pot, static_cast<int>(kind), count);
    player.Achieve(ACHIEVE_TYPE::REBRON, ack.reborn, 0, mapId);
    player.Did(Deed::RETURN, ack.reborn, mapId);

    ack.sleep->state = +SLEEP_STATE::AWAKE;
    const bool isSameDay = span.countedByDay.size() == 1;
    // Naps within one day add up, while a sleep that reaches into another day starts the count
    // again with today's part. After 90 minutes used, a nap of 3659 seconds gives 150.
    ack.sleep->useTime = (isSameDay ? ack.sleep->useTime : 0) + static_cast<int>(span.secondsToday / 60);
    int64_t& lastOnRoad = player.notes.Page<Road::Notes>().lastOnRoad;
    // Moves the mark on by the length of the sleep, so the time before it still counts. With a
    // mark of 1000, a begin of 1600 and now 9000, it becomes 8400, which leaves those 600 seconds.
    // The minimum keeps it out of the future.
    lastOnRoad = std::min(Now(), lastOnRoad + Now() - ack.sleep->begin);  // the night itself is paid
    ack.ticket = player.Tickets(CONTENT_PRICE_TYPE::PVP).As<PvPTicket>();
    Resume(player, ack);
}

}  // namespace Practice
