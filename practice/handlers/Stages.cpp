// The stages of all maps, time away, gold, and the helper's dance.
#include "core/enums/SHOP_BUFF.h"
#include "core/enums/SLEEP_STATE.h"
#include "engine/base/Numbers.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "practice/account/Road.h"
#include "practice/society/Ore.h"
#include "tables/rows/CShop.h"

namespace Practice {
namespace {

using Road::Track;

constexpr int MOST_STONES = 1000;  // found on a stage, or by a dance

void CheckStage(const Track& track, int reborn, int stageNo) {
    Require(reborn == track.reborn.count, "__invalid_reborn");
    const int reachable = std::max(track.maxLv, track.stage) + Road::MOST_STAGES_UNTOLD;
    Require(stageNo >= 1 && stageNo <= std::min(reachable, track.lastStage), "__invalid_stage");
}

// Plain wins are told together, and what lay on them the client may not have heard of yet: ore is found all the same, a
// chest comes with a later win.
void CountWins(const Track& track, int stageNo) {
    for (int stage = track.nowMax + 1; stage < stageNo; ++stage) Ore::Gather(track.player, stage);
    track.PassChests(stageNo);
}

// Before that the client would neither show nor apply it.
bool EarnsOffline(const Track& track) {
    return track.mapId != STORY_MAP || track.reborn.count >= 2 || (track.reborn.count == 1 && track.stage >= 2);
}

void SyncGold(Player& player, const AssetApplyGold::Req& sync) {
    player.notes.Page<Road::Notes>().lastOnRoad = Now();
    const Track track = Track::OfPlayed(player);
    // One that was taken before a return speaks of gold and levels that are gone.
    if (sync.reborn == track.reborn.count) Road::ApplyGold(player, sync, track.stage);
}

// The most diamonds that dances can pay in a day: with the lantern for it, and as if a monthly package ran whenever
// the account has ever bought anything.
int DanceLimit(const Account& account) {
    double limit = Table::Const("STAGE_BOX_CASH_LIMIT");
    for (const auto& [idx, item] : account.shops) {
        const auto row = Table::Reader().Shop.Find(item->_i);
        if (row && row.Type() == SHOP_BUFF::DANCE_RATE_UP) limit += Road::BuffValue(row, item->_l);
    }
    return RoundToInt(limit) + (account.iapHistory.IsEmpty() ? 0 : Table::ConstInt("STAGE_BOX_Plus_Value"));
}

void Dance(Player& player, const HelperDanceReward::Req& req, HelperDanceReward::Ack& ack) {
    DanceReward& daily = *player.account->danceReward;
    daily._c = daily.Count();
    daily._d = Global::Utils().ToLocalTime().ToString("yyyy-M-d");
    Require(player.account->helper != 0, NOT_OWNED);
    Require(req.count >= 0);

    if (req.asset == static_cast<int>(ASSET::DIAMOND)) {
        const int diamonds = Clamp(DanceLimit(*player.account) - daily._c, 0, req.count);
        daily._c += diamonds;
        ack.remain = player.Remain(player.Give(ASSET::FREE_DIAMOND, diamonds));
    } else if (req.count > 0) {
        Require(req.asset == static_cast<int>(ASSET::STONE) && req.count <= MOST_STONES);
        ack.remain = player.Remain(player.Give(ASSET::STONE, req.count));
    }
    player.Achieve(ACHIEVE_TYPE::DANCE_TIME, 1);
    ack.daily = player.account->danceReward;
}

void Begin(const Track& track, const ScenarioBegin::Req& req, ScenarioBegin::Ack& ack) {
    Player& player = track.player;
    CheckStage(track, req.reborn, req.stageNo);
    player.CheckParty(req.slots, Table::ConstInt("Char_Slot_Travel"));
    track.slots = req.slots;
    Road::Notes& notes = player.notes.Page<Road::Notes>();
    if (notes.runBegan == 0) notes.runBegan = Now();
    const bool comesFromElsewhere = req.playTime == 0;  // the first report since: no stage was played before
    if (comesFromElsewhere && notes.lastOnRoad > 0) notes.StandStill(Now() - notes.lastOnRoad);
    if (req.playTime != ScenarioBegin::Req::ASIDE) notes.lastOnRoad = Now();
    CountWins(track, req.stageNo);
    track.Follow(req.stageNo, req.carries);
    Road::StoreReport(player, req);

    // What has passed since the first return waits for the first stage that earns it, and a night for the morning.
    const bool waits = req.playTime == ScenarioBegin::Req::ASIDE || (track.reborn.count > 0 && !EarnsOffline(track)) ||
                       player.account->sleep->state == SLEEP_STATE::ASLEEP;
    int64_t away = waits ? 0 : player.TakeTimeAway();
    const auto& start = track.mapId == STORY_MAP ? player.account->startScenarioDesc : player.PlayedPlanet()->startDesc;
    const bool isFirstStage = track.nowMax == 0 || (start && track.nowMax < start->startStage);  // of a head start
    const bool goesOnAlone = req.maxLv > track.stage;
    if (isFirstStage && !goesOnAlone && player.account->reborn->count > 0) notes.awayBefore += std::exchange(away, 0);
    if (track.mapId == STORY_MAP && !waits && goesOnAlone) away += std::exchange(notes.awayBefore, 0);
    if (away > 0 && EarnsOffline(track)) ack.offs = Road::GrantOffline(track, req, away);
    Require(req.gainStone >= 0);
    ack.stone = player.Give(ASSET::STONE, std::min(req.gainStone, MOST_STONES));
    ack.stageReward = Ore::RewardsAlong(track);
    if (ack.offs) ack.offs->stageReward = ack.stageReward;
    ack.season = CurrentSeason();
}

void End(const Track& track, const ScenarioEnd::Req& req, ScenarioEnd::Ack& ack) {
    CheckStage(track, req.reborn, req.stageNo);
    track.player.notes.Page<Road::Notes>().lastOnRoad = Now();
    CountWins(track, req.stageNo);
    track.Follow(req.stageNo, req.carries);
    if (req.goldSync) SyncGold(track.player, *req.goldSync);
    if (req.bClear != 1) return;
    if (req.stageNo > track.nowMax) ack.candy = Ore::Gather(track.player, req.stageNo);
    track.Follow(req.stageNo + 1, req.carries);
    Road::ClaimStageReward(track.player, track.stageReward, req.stageNo, ack);
}

// The reply holds only what doubling adds.
void DoubleOffline(const Track& track, const DoubleOffReward::Req& req, DoubleOffReward::Ack& ack) {
    Player& player = track.player;
    auto& offers = player.notes.Page<Road::Notes>().doublings;
    const auto found = std::ranges::find_if(offers, [&](const Road::Doubling& offer) {
        const int wanted = req.carries > 0 ? req.carries : offers.back().carries;
        return offer.carries == wanted && offer.mapId == track.mapId && offer.returns == track.reborn.count;
    });
    Require(found != offers.end(), "__not_existed_reward");
    const Road::Doubling offer = *found;
    offers.erase(found);
    ack.remain = player.Remain(player.Pay(ASSET::DIAMOND, offer.price));
    // As far again from where the party has come meanwhile.
    const int from = std::max(track.stage, offer.fromStage);
    const int to = std::max(from, std::min(from + offer.toStage - offer.fromStage, offer.farthest));
    ack.rewards = Road::Carry(track, to, offer.gold);
    ack.stageNo = track.stage;
    ack.stageReward = Ore::RewardsAlong(track);
}

}  // namespace

HANDLE(ScenarioBegin) {
    Begin(Track::OfStory(player), req, ack);
}

HANDLE(MapBegin) {
    Begin(Track::OfPlanet(player), req, ack);
}

HANDLE(ScenarioEnd) {
    End(Track::OfStory(player), req, ack);
}

HANDLE(MapEnd) {
    End(Track::OfPlanet(player), req, ack);
}

HANDLE(DoubleOffReward) {
    DoubleOffline(Track::OfStory(player), req, ack);
}

HANDLE(MapDoubleOffReward) {
    DoubleOffline(Track::OfPlanet(player), req, ack);
}

HANDLE(AssetApplyGold) {
    SyncGold(player, req);
}

HANDLE(HelperDanceReward) {
    Dance(player, req, ack);
}

HANDLE(MapHelperDanceReward) {
    Dance(player, req, ack);
}

}  // namespace Practice
