// The caves: a run costs a ticket, is saved at every event, and gives what its boxes hold when it ends.
#include "net/operations/Caves.h"

#include "core/enums/CAVE_BOOSTER.h"
#include "core/enums/CAVE_EVENT_TYPE.h"
#include "engine/base/Numbers.h"
#include "model/caves/CaveEventManager.h"
#include "practice/Handler.h"
#include "practice/account/CaveNotes.h"
#include "practice/society/DayReward.h"
#include "tables/rows/CCaveRank.h"

namespace Practice {
namespace {

using App::Data::CaveEventManager;
using App::Enum::CAVE_BOOSTER;
using App::Enum::CAVE_EVENT_TYPE;

constexpr int BOOSTERS = 0;  // among the categories of CaveBuffInfo

CaveNotes& NotesOf(Player& player) {
    return player.notes.Page<CaveNotes>();
}

// Refuses when no run is under way. The reference points into the data that Store replaces, so a
// handler that calls Store has to fetch the run after it, as CaveGetRewards does.
CaveData& RunOf(Player& player) {
    CaveNotes& notes = NotesOf(player);
    Require(notes.isRunning);
    return *notes.info->data;
}

bool Has(const std::vector<int>& list, int wanted) {
    return std::ranges::find(list, wanted) != list.end();
}

// The run's dice, as they stood when it was saved.
CaveEventManager DiceOf(const CaveData& run) {
    // The dice are built anew from the saved run at each call, and the run is only read. What a
    // caller draws from them therefore moves nothing that is saved, and the next call begins at
    // the same point.
    CaveEventManager dice;
    dice.InitFromSaveData(run, CaveEventManager::CaveAt(run.distance));
    return dice;
}

// A run that is left before its first save goes on with the same track.
void NameFirstEvent(CaveData& run) {
    // Store demands a seedIndex no lower than this one, and OpenEvent looks up the eventId, so
    // both have to be filled in before the client's first report.
    const CaveEventManager dice = DiceOf(run);
    run.seedIndex = dice.RandomIndex();
    run.trackId = dice.CurrentTrackIdx();
    run.eventId = dice.GetCaveEvent(0).Idx();
}

// An idx of 0 is an empty place in the party. It is kept, so that the places stay in order, but no
// hero is looked up for it.
Ref<CaveMember> NewMember(const Player& player, int idx) {
    const auto member = Make<CaveMember>();
    member->Init();
    member->idx = idx;
    if (idx != 0) member->grade = player.Hero(idx)->grade.ToInt();
    return member;
}

// A box can come from a cave in two ways: as the reward for clearing an event, or as the value of
// an event that is itself a box.
bool IsInSomeCave(int boxId) {
    return std::ranges::any_of(Table::Reader().CaveEvent.Values(), [=](const auto& event) {
        const bool isBox = event.EventType() == static_cast<int>(CAVE_EVENT_TYPE::BOX);
        return event.ClearReward() == boxId || (isBox && ToInt(event.Value()) == boxId);
    });
}

// Each stretch has one box at most, and one more behind its fork.
void CheckBoxes(const CaveData& before, const CaveData& now) {
    // The stretch that the player stands in counts as well. At two and a half times SLOT_METRES
    // the division gives 2, so there are 3 stretches and at most 6 boxes; at distance 0 there may
    // already be 2.
    const int stretches = ToInt(now.distance) / CaveEventManager::SLOT_METRES + 1;
    Require(now.GetRewardCount() >= before.GetRewardCount() && now.GetRewardCount() <= 2 * stretches);
    for (const Ref<RewardItem>& box : now.rewards.value_or(RewardList()))
        Require(box->type == static_cast<int>(REWARD_TYPE::ARMS_BOX) && box->count == 1 && IsInSomeCave(box->value));
}

// Takes over what the client reports, if it can follow from what it reported before.
void Store(Player& player, const Ref<CaveData>& now) {
    CaveData& run = RunOf(player);
    // The seed has to stay the same, while the place in the dice, the distance and the time may
    // stand still or grow but not go back.
    Require(now && now->seed == run.seed && now->seedIndex >= run.seedIndex);
    Require(now->distance >= run.distance && now->playTime >= run.playTime);
    // The party is compared by idx alone and in order, so the other values of a member may change
    // during the run.
    Require(std::ranges::equal(now->pcList, run.pcList, {}, &CaveMember::idx, &CaveMember::idx));
    Require(Table::Reader().CaveEvent.Contains(now->eventId) && Table::Reader().CaveTrack.Contains(now->trackId));
    CheckBoxes(run, *now);

    // The resting heroes are those noted when the run began, whatever the report says.
    now->banList = run.banList;
    // While a toss is noted, the count of videos comes from the kept run, so that saving does not
    // bring back the one video that CaveReDrawLuckyCoin allows for a coin.
    if (now->luckyCoinToss != 0) now->luckyCoinAdCount = run.luckyCoinAdCount;
    // This comes last because run refers to the very data that is replaced here.
    NotesOf(player).info->data = now;
}

// Gives the row of the event the run stands at, and refuses if the run has ended or the event is
// of another type. The stall and the coin both go through here.
TBL::Data::CCaveEvent OpenEvent(const CaveData& run, CAVE_EVENT_TYPE type) {
    const auto event = Table::Reader().CaveEvent.Find(run.eventId);
    Require(event && !run.isEnd && event.EventType() == static_cast<int>(type));
    return event;
}

// Where the dice stand after the coins that the player sees.
int ShownToss(const CaveData& run) {
    // Replays the player's draws in the same order: first the offers, then one party member for
    // each offer that is aimed at a single character. Which member comes up does not matter here;
    // the draw is made because the place of the dice afterwards is the result.
    const auto event = OpenEvent(run, CAVE_EVENT_TYPE::LUCKY_COIN);
    CaveEventManager dice = DiceOf(run);
    for (const auto& offer : dice.PickLuckyCoinCaveBuffInfo(ToInt(event.Value())))
        if (offer.TargetCharacter() == 1) dice.PickPartyMemberIndex(1);
    return dice.RandomIndex();
}

RewardList OpenBoxes(Player& player, const CaveData& run, bool hasStoneBonus) {
    RewardList found;
    int stones = 0;
    for (const Ref<RewardItem>& box : run.rewards.value_or(RewardList()))
        for (const Ref<RewardItem>& reward : player.OpenBox(box->value)) {
            found.push_back(reward);
            if (reward->type == static_cast<int>(REWARD_TYPE::CAVE_STONE)) stones += reward->count;
        }
    // The bonus is reckoned from the stones of all boxes together, not box by box. If the rate
    // were 0.5, 30 stones would bring 15 more as an entry of their own; without the booster or
    // without stones there is no such entry.
    const int bonus = ToInt(hasStoneBonus ? stones * Table::Const("Cave_BoosterbonusRate") : 0);
    if (bonus > 0) found.push_back(player.Grant(REWARD_TYPE::CAVE_STONE, bonus));
    return found;
}

// Time and distance are each raised on their own, so the two records may come from different runs.
// The distance is cut to whole units before it is compared: 1234.9 counts as 1234. Standings gets
// the run itself, with its distance uncut.
void NoteRecord(Player& player, const CaveData& run) {
    CaveRecord& record = *player.account->caveRecord;
    record.playTimeRecord = std::max(record.playTimeRecord, run.playTime);
    const float distance = std::floor(run.distance);
    record.distanceRecord = std::max(record.distanceRecord, distance);
    Standings::Note(player, run);
}

// CaveGetData and CaveRankingReward both come through here, so a reward can be collected without
// the data having been asked for first.
Ref<RankingReward> CavePlaceReward(Player& player) {
    return RewardOfYesterday(player, player.account->caveRankingReward, &Standing::caveDistance,
                             Table::Reader().CaveRank, [](RankingReward& reward, auto band) {
                                 reward.rewardBoxId = band.RewardBoxID();
                                 reward.count = band.RewardRate();
                             });
}

}  // namespace

HANDLE(CaveGetData) {
    ack.caveInfo = NotesOf(player).info;
    ack.record = player.account->caveRecord;
    ack.caveBanCharacter = RestingOn(Global::Utils().ToLocalTime());
    ack.rankingReward = CavePlaceReward(player);
}

HANDLE(Caveinit) {
    CaveNotes& notes = NotesOf(player);
    Require(!notes.isRunning && req.data);
    // Empty places are left out of the party that is checked, but they stay in the run's pcList.
    // Every check stands before the ticket is paid, so a refused party costs nothing.
    std::vector<int> party;
    for (const Ref<CaveMember>& member : req.data->pcList)
        if (member->idx != 0) party.push_back(member->idx);
    player.CheckParty(party, Table::ConstInt("Cave_PartyMember_Max"));
    const std::vector<int> resting = RestingOn(Global::Utils().ToLocalTime());
    for (const int idx : party) Require(!Has(resting, idx), "__cave_day_off");
    player.PayTickets(CONTENT_PRICE_TYPE::CAVE_TICKET);

    const auto run = Make<CaveData>();
    // A seed set beforehand serves for one run and is then cleared. As 0 means that none is set,
    // the dice draw from 1 upwards.
    run->seed = std::exchange(notes.nextSeed, 0);
    if (run->seed == 0) run->seed = player.dice.Below(1, std::numeric_limits<int>::max());
    for (const Ref<CaveMember>& member : req.data->pcList) run->pcList.push_back(NewMember(player, member->idx));
    run->banList = resting;
    run->dashGauge = Table::Const("Cave_DashGuage_Init");
    run->rage = Make<Rage>();
    run->rage->count = Table::ConstInt("Cave_RageGuage_Init");
    // This time is in milliseconds, while Now() counts seconds.
    run->rage->last = static_cast<double>(Now()) * 1000;

    notes.isRunning = true;
    notes.info->shopBuyList = nullptr;
    notes.info->data = run;
    ack.caveInfo = Make<CCaveInfo>();
    // The answer is a deep copy, taken before NameFirstEvent changes the run. The client thus gets
    // the run without its first track and event, which it works out from the seed.
    Json::DecodeInto(Json::Encode(*notes.info), *ack.caveInfo);
    NameFirstEvent(*run);
}

HANDLE(CaveSaveData) {
    Store(player, req.data);
}

HANDLE(CaveGetRewards) {
    // The last report has to pass the same checks as any save before it is rewarded.
    Store(player, req.data);
    CaveNotes& notes = NotesOf(player);
    CaveData& run = *notes.info->data;
    NoteRecord(player, run);
    ack.isUseStoneBonusBooster = Has(notes.info->booster, +CAVE_BOOSTER::STONE_BONUS);
    ack.rewardList = OpenBoxes(player, run, ack.isUseStoneBonusBooster);
    player.Tickets(CONTENT_PRICE_TYPE::CAVE_TICKET);
    ack.remainTicket = player.account->caveTicket;

    notes.isRunning = false;
    notes.info->booster.clear();
    notes.info->shopBuyList = nullptr;
    // The party is copied before the data is replaced, since run refers to that data. NewMember
    // reads the grades again, so the next run begins with the heroes as they are now.
    std::vector<Ref<CaveMember>> party;  // which the next run begins with
    for (const Ref<CaveMember>& member : run.pcList) party.push_back(NewMember(player, member->idx));
    notes.info->data = Make<CaveData>();
    notes.info->data->pcList = party;
}

HANDLE(CaveBuyBooster) {
    // Boosters are bought between runs, each once, and last until CaveGetRewards clears the list.
    CaveNotes& notes = NotesOf(player);
    const auto row = Table::Reader().CaveBuffInfo.Find(req.Idx);
    Require(row && row.Category() == BOOSTERS && !notes.isRunning && !Has(notes.info->booster, req.Idx));
    if (req.isDiamond) ack.remainDiamond = player.Remain(player.Pay(ASSET::DIAMOND, row.Cost()));
    notes.info->booster.push_back(req.Idx);
    ack.booster = notes.info->booster;
    ack.isDiamond = req.isDiamond;
}

// Only what the run's own dice have put on the stall, and each box once.
HANDLE(CaveBuyGoods) {
    // The stall is drawn again from the saved run, so it shows the same goods at every purchase
    // until the next save.
    const CaveData& run = RunOf(player);
    const auto goods = DiceOf(run).PickCaveShopProduct(OpenEvent(run, CAVE_EVENT_TYPE::SHOP));
    const auto row = std::ranges::find(goods, req.Idx, &TBL::Data::CCaveShop::Idx);
    Require(row != goods.end());
    // The list is null when a run begins. It belongs to one distance: a box bought at 300 is
    // refused a second time at 300, while a purchase at 600 starts with an empty list.
    CCaveInfo::ShopBuyList& bought = Own(NotesOf(player).info->shopBuyList);
    if (bought.dist != req.distance) bought.list.clear();
    bought.dist = req.distance;
    Require(!Has(bought.list, req.Idx));

    ack.remainDiamond = player.Remain(player.Pay(ASSET::DIAMOND, row->Cost()));
    bought.list.push_back(req.Idx);
    ack.shopBuyList = NotesOf(player).info->shopBuyList;
    ack.rewardList = {player.GrantBox(row->BoxID())};
}

// One video for each coin; diamonds as often as the player likes.
HANDLE(CaveReDrawLuckyCoin) {
    CaveData& run = RunOf(player);
    Require(req.luckyCoinToss == ShownToss(run));
    // Only the video is counted. The first finds the count at 0 and leaves it at 1, so a second
    // for the same coin is refused.
    if (req.isDiamond)
        ack.remainDiamond = player.Remain(player.Pay(ASSET::DIAMOND, Table::ConstInt("Cave_LuckyCoinCost")));
    else
        Require(run.luckyCoinAdCount++ == 0);
    run.luckyCoinToss = req.luckyCoinToss;
    ack.luckyCoinAdCount = run.luckyCoinAdCount;
}

HANDLE(CaveRankingGet) {
    // Both days are read by the same distance and described in the same way, so the two lines can
    // be compared.
    const auto line = [&](const Standings::List& list) {
        return OwnLine<CaveRanking>(player, list, &Standing::caveDistance, &Standing::DescribeWalk);
    };
    ack.current = line(player.world.Read<Standings>().today);
    ack.previous = line(player.world.Read<Standings>().yesterday);
}

HANDLE(CaveRankingReward) {
    // There may be no reward at all, or one that is not due; the client gets the same message for
    // both.
    const Ref<RankingReward> reward = CavePlaceReward(player);
    Require(reward && reward->IsDue(), "__not_existed_reward");
    ack.rewardList = {player.GrantBox(reward->rewardBoxId, reward->count)};
    reward->isReward = 1;
}

}  // namespace Practice
