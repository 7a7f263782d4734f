// The dungeons: a key, or several at once, for a way through one of them.
#include "net/operations/Dungeons.h"

#include "core/enums/ACHIEVE_STAGE.h"
#include "model/rules/Dungeons.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "practice/account/Fight.h"
#include "tables/lookups/Dungeon.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CDungeonData.h"
#include "tables/rows/CDungeonHold.h"

namespace Practice {
namespace {

using App::Data::DUNGEON_TO_CLAIM;
using App::Data::DUNGEON_UNDER_WAY;
using TBL::Data::CDungeonData;

bool Holds(const std::vector<int>& list, int value) {
    return std::ranges::find(list, value) != list.end();
}

CDungeonData RowOf(const Dungeon& run) {
    return Table::GenData().Dungeon.Get(run.Index(), run.NowLevel());
}

// An event for this dungeon, or one for ID 0, which stands for all of them, opens it on any
// weekday.
bool IsOpen(Player& player, const CDungeonData& row) {
    const EventMap& events = *player.world.Read<EventNotes>().events;
    return events.IsActiveEvent(SHOP_EVENT::DUNGEON, row.ID()) || events.IsActiveEvent(SHOP_EVENT::DUNGEON, 0) ||
           row.Openday(Global::Utils().ToLocalTime().DayOfWeek()) == 1;
}

// The run that is paid for and in that state.
Dungeon& RunOf(Player& player, int idx, int state) {
    const Ref<Dungeon> run = player.account->dungeons.GetOr(idx);
    Require(run && run->State() == state);
    return *run;
}

// The columns give the chance of each grade, from grade 1.
int DrawGrade(Dice& dice, const std::vector<int>& chances, const std::vector<int>& growth, int level) {
    // Each chance grows with the level and counts as 0 once it falls below. Chances of 70, 25 and
    // 5 with a growth of -2, 1 and 1 are 60, 30 and 10 at level 6, and the sums 60, 90 and 100. A
    // draw of 59 gives grade 1, 60 gives grade 2 and 95 gives grade 3. A grade without a chance
    // adds nothing to the sum and is passed over.
    std::vector<int> sums;
    int total = 0;
    for (size_t i = 0; i < chances.size(); ++i)
        sums.push_back(total += std::max(chances[i] + growth.at(i) * (level - 1), 0));
    return 1 + static_cast<int>(std::ranges::upper_bound(sums, dice.Below(0, total)) - sums.begin());
}

// A weapon for one of the account's heroes.
int DrawWeapon(Player& player, const Dungeon& run) {
    const CDungeonData row = RowOf(run);
    // The grade is drawn before the weapons are gathered, so the number of weapons in a grade does
    // not change its chance.
    const int grade = DrawGrade(player.dice, row.RewardArmRatio(), row.RewardArmRatioInc(), run.NowLevel());
    std::vector<int> weapons;
    for (const auto& arms : Table::GenData().Arms[grade])
        if (player.account->characters.Contains(Table::GenData().CharType.GetOr(arms.Type())))
            weapons.push_back(arms.ID());
    return weapons.at(player.dice.Below(0, static_cast<int>(weapons.size())));
}

int DrawBox(Player& player, const Dungeon& run) {
    const CDungeonData row = RowOf(run);
    const int grade = DrawGrade(player.dice, row.FinalRewardRatio(), row.FinalRewardRatioInc(), run.NowLevel());
    // Grades count from 1, the columns of boxes from 0.
    return row.FinalRewardBoxID(grade - 1);
}

// Each route that ends in a weapon gets its own. The entries also show IsNext which ways are open,
// and DungeonClear hands out the one of the route that was taken.
void PromiseWeapons(Player& player, Dungeon& run) {
    run._rr.Clear();
    for (const auto& stage : Table::GenData().Dungeon.Levels[run.Index()])
        if (stage.RewardArm() == 1) run.SetReward(stage.Route(), DrawWeapon(player, run));
}

// The next stage is where the run stands, or beyond a fork the first stage of any way that is still open.
bool IsNext(const Dungeon& run, int stage) {
    // A stage that is not yet cleared has to be won first, and may be tried again. Only behind a
    // fork does the run stay on a cleared stage: from a fork at stage 3, stage 4 of the same
    // dungeon is allowed on any route that still has its promised weapon.
    if (!Holds(run.Clears(), run.LastStage())) return stage == run.LastStage();
    const auto fork = Table::Reader().DungeonLevelData[run.LastStage()];
    const auto row = Table::Reader().DungeonLevelData.Find(stage);
    return row && fork.Fork() == 1 && row.DungeonLevelSetID() == fork.DungeonLevelSetID() &&
           row.Stage() == fork.Stage() + 1 && run.RouteReward().Contains(row.Route());
}

// Everything of a chain waits until the player has chosen what to keep.
void FillChain(Player& player, Dungeon& run, int weapon) {
    // A chain of 3 gives the promised weapon, two more that are drawn now, and three boxes, with
    // equal boxes added up under one key.
    Dungeon::ContinueReward& rewards = Own(run.continueRwd);
    rewards.count = App::Data::DungeonArmCount(RowOf(run), run.NowLevel());
    for (int i = 0; i < run.continueCnt; ++i) {
        rewards.arms.push_back(i == 0 ? weapon : DrawWeapon(player, run));
        const int box = DrawBox(player, run);
        rewards.box.Set(box, rewards.box.GetOr(box) + 1);
    }
    // The stage is only noted as cleared for now. DungeonRewardGet takes the note back and calls
    // AddClear once the chain is claimed.
    run._c.push_back(run.LastStage());
    run._t = DUNGEON_TO_CLAIM;
}

}  // namespace

// Entering changes nothing; the keys are paid in DungeonLevelUp.
HANDLE(DungeonIn) {}

// A player who asks twice has begun one run: it is paid for until its first stage is won.
HANDLE(DungeonLevelUp) {
    const auto row = Table::GenData().Dungeon.Get(req.idx, 1);
    // A count of 0 or less means a single run. The length of a chain must have a row in
    // DungeonHold, which later prices the redrawing of its weapons.
    const int runs = std::max(req.continueCnt, 1);
    Require(row && Table::Reader().DungeonHold.Contains(runs));
    Require(IsOpen(player, row), "__dungeon_closed");
    player.CheckParty(req.joins, Table::ConstInt("Char_Slot_Dungeon"));

    Ref<Dungeon> run = player.account->dungeons.GetOr(req.idx);
    if (!run) player.account->dungeons.Add(req.idx, run = Make<Dungeon>(req.idx));
    Require(run->State() != DUNGEON_TO_CLAIM);
    // A single run is stored as 0 and a chain of 3 as 3. The stored value is compared below, so
    // that a run paid for with one key cannot be turned into a chain without paying.
    const int chain = runs > 1 ? runs : 0;
    const bool isPaid = run->State() == DUNGEON_UNDER_WAY && run->Clears().empty() && run->continueCnt == chain;
    if (!isPaid) {
        player.PayTickets(CONTENT_PRICE_TYPE::DUNGEON, runs);
        Fight::GiveUp(player, GAME_MODE::DUNGEON);
    }

    // The level is read before Reset and put back after it, so a new run starts from the level
    // reached so far.
    const int level = run->NowLevel();
    run->Reset();
    run->SetNowLevel(level);
    // Every run begins on route 0 at stage 1, before any fork.
    run->SetNext(Table::GenData().Dungeon.Levels[req.idx].Find(0, 1).ID());
    run->rage->count = Table::ConstInt("Dungeon_Rage_Init");
    run->rage->backup->count = -1;
    run->_j = req.joins;
    run->_t = DUNGEON_UNDER_WAY;
    run->continueCnt = chain;
    ack.dungeon = run;
    ack.ticket = player.account->dungeonTicket;
}

// The depth is settled with the first stage, and with it what the ways promise.
HANDLE(DungeonBegin) {
    Dungeon& run = RunOf(player, req.idx, DUNGEON_UNDER_WAY);
    Require(IsNext(run, req.stageNo));
    player.CheckParty(req.joins, Table::ConstInt("Char_Slot_Dungeon"));
    if (run.Clears().empty()) {
        Require(req.level >= 1 && req.level <= run.MaxLevel());
        // The level has to be set before the weapons are promised, because their grades are drawn
        // from the row and growth of that level.
        run.SetNowLevel(req.level);
        PromiseWeapons(player, run);
    }
    // After the first stage the level is fixed, and a request that names another is refused.
    Require(req.level == run.NowLevel());
    run._j = req.joins;
    run.SetNext(req.stageNo);
    ack.gameKey = Fight::Begin(player, GAME_MODE::DUNGEON, req.stageNo);
}

HANDLE(DungeonClear) {
    Dungeon& run = RunOf(player, req.idx, DUNGEON_UNDER_WAY);
    // The fight was begun for one stage, so its key clears that stage and no other.
    Require(Fight::End(player, GAME_MODE::DUNGEON, req.gameKey).subject == req.clear && req.clear == run.LastStage());
    Require(req.rage && req.rage->count >= 0 && req.rage->count <= Table::ConstInt("Dungeon_Rage_Count"));
    run.rage = req.rage;
    ack.item = &run;

    const auto stage = Table::Reader().DungeonLevelData[req.clear];
    // A stage without a weapon lies on the way and pays nothing. At a fork the run stays where it
    // is, and the next DungeonBegin chooses the way.
    if (stage.RewardArm() != 1) {
        run.AddClear(req.clear);
        const auto next = Table::GenData().Dungeon.Levels[req.idx].Find(stage.Route(), stage.Stage() + 1);
        if (stage.Fork() != 1 && next) run.SetNext(next.ID());
        return;
    }
    // A chain is fought once but counts for the achievement as often as it was paid for.
    player.Achieve(ACHIEVE_TYPE::STAGE_CLR, std::max(run.continueCnt, 1), static_cast<int>(ACHIEVE_STAGE::DUNGEON));
    const int weapon = run.RouteReward()[stage.Route()];
    // Nothing is granted yet for a chain, and the answer names no box or weapon.
    if (run.continueCnt > 1) return FillChain(player, run, weapon);
    ack.boxID = DrawBox(player, run);
    ack.arm = weapon;
    ack.count = App::Data::DungeonArmCount(RowOf(run), run.NowLevel());
    player.GrantBox(ack.boxID);
    player.Grant(REWARD_TYPE::ARMS, ack.count, ack.arm);
    run.AddClear(req.clear);
}

// Draws the weapons of the routes that are still open anew.
HANDLE(DungeonReset) {
    Dungeon& run = RunOf(player, req.idx, DUNGEON_UNDER_WAY);
    Require(!run.RouteReward().IsEmpty());
    ack.remain = player.Remain(player.Pay(ASSET::DIAMOND, Table::ConstInt("Dungeon_Reward_Reset_Price")));
    // Only the weapons are replaced, so the same routes stay open.
    for (auto& [route, weapon] : run._rr) weapon = DrawWeapon(player, run);
    ack.dungeon = &run;
}

// The same for the weapons of a chain, but for those that the player keeps.
HANDLE(DungeonResetReward) {
    Dungeon& run = RunOf(player, req.idx, DUNGEON_TO_CLAIM);
    std::vector<int>& weapons = run.continueRwd->arms;
    // The locks are positions in the list, not weapon IDs. Each must be in range and named once,
    // and at least one weapon must be left to draw.
    for (const int kept : req.locks)
        Require(kept >= 0 && kept < std::ssize(weapons) && std::ranges::count(req.locks, kept) == 1);
    Require(req.locks.size() < weapons.size());

    // The price rises with what is kept: the row is the number of locks plus one, so keeping none
    // reads row 1 and keeping two reads row 3.
    const auto price = Table::Reader().DungeonHold[static_cast<int>(req.locks.size()) + 1];
    ack.remain = player.Remain(player.Pay(ASSET::DIAMOND, price.Price()));
    for (int i = 0; i < std::ssize(weapons); ++i)
        if (!Holds(req.locks, i)) weapons[i] = DrawWeapon(player, run);
    ack.rewards = run.continueRwd;
}

HANDLE(DungeonRewardGet) {
    Dungeon& run = RunOf(player, req.idx, DUNGEON_TO_CLAIM);
    // The rewards are taken out of the run as they are handed over, so the run no longer holds
    // them afterwards.
    ack.rewards = std::exchange(run.continueRwd, nullptr);
    for (const auto& [box, count] : ack.rewards->box) player.GrantBox(static_cast<int>(box), count);
    for (const int weapon : ack.rewards->arms) player.Grant(REWARD_TYPE::ARMS, ack.rewards->count, weapon);
    run.continueCnt = 0;
    // The note made by FillChain is removed first, so that AddClear enters the stage once.
    std::erase(run._c, run.LastStage());
    run.AddClear(run.LastStage());
    ack.dungeon = &run;
}

}  // namespace Practice
