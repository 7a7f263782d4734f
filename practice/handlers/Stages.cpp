// The stages of all maps, time away, gold, and the helper's dance.
//
// An absence is the time since the road was last heard of, whatever screen stood open, less the nights asleep. The next
// begin report of a player who has returned pays it: stages at the pace of a party alone, their gold and boxes, and the
// helper's quests. Only the latest can be doubled.
#include "core/enums/SHOP_BUFF.h"
#include "core/enums/SLEEP_STATE.h"
#include "engine/base/Numbers.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "practice/account/Road.h"
#include "practice/society/Ore.h"

namespace Practice {
namespace {

using Road::Track;

constexpr int MOST_STONES = 1000;  // found on a stage, or by a dance

void CheckStage(const Track& track, int reborn, int stageNo) {
    Require(reborn == track.reborn.count, "__invalid_reborn");
    const int reachable = std::max(track.maxLv, track.stage) + Road::MOST_STAGES_UNTOLD;
    Require(stageNo >= 1 && stageNo <= std::min(reachable, track.lastStage), "__invalid_stage");
}

// Before that the client would neither show nor apply it.
bool EarnsOffline(const Track& track) {
    return track.mapId != STORY_MAP || track.reborn.count >= 2 || (track.reborn.count == 1 && track.stage >= 2);
}

void SyncGold(Player& player, const AssetApplyGold::Req& sync) {
    player.notes.Page<Road::Notes>().HearOfRoad();
    // A report from before a return speaks of gold and levels that are gone.
    if (sync.reborn == Track::OfPlayed(player).reborn.count) Road::ApplyGold(player, sync);
}

// The most diamonds that dances can pay in a day: with the lantern for it, and as if a monthly package ran whenever
// the account has ever bought anything.
int DanceLimit(const Account& account) {
    const double limit = Table::Const("STAGE_BOX_CASH_LIMIT") + Road::BoughtBuff(account, SHOP_BUFF::DANCE_RATE_UP);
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
    notes.CountFights(req.stageNo, req.playTime);
    track.Follow(req.stageNo);
    Road::StoreReport(player, req);

    const int64_t away = notes.TimeAway();
    if (away > 0 && EarnsOffline(track) && player.account->sleep->state != SLEEP_STATE::ASLEEP) {
        notes.lastOnRoad = Now();
        ack.offs = Road::GrantOffline(track, req, away);
    }
    notes.HearOfRoad();
    Require(req.gainStone >= 0);
    ack.stone = player.Give(ASSET::STONE, std::min(req.gainStone, MOST_STONES));
    ack.stageReward = Ore::RewardsAlong(track);
    if (ack.offs) ack.offs->stageReward = ack.stageReward;
    ack.season = CurrentSeason();
}

void End(const Track& track, const ScenarioEnd::Req& req, ScenarioEnd::Ack& ack) {
    CheckStage(track, req.reborn, req.stageNo);
    track.player.notes.Page<Road::Notes>().HearOfRoad();
    track.Follow(req.stageNo);
    if (req.goldSync) SyncGold(track.player, *req.goldSync);
    if (req.bClear != 1) return;
    if (req.stageNo > track.nowMax) ack.candy = Ore::Gather(track.player, req.stageNo);
    track.Follow(req.stageNo + 1);
    Road::ClaimStageReward(track.player, track.stageReward, req.stageNo, ack);
}

// The reply holds only what doubling adds.
void DoubleOffline(const Track& track, DoubleOffReward::Ack& ack) {
    Player& player = track.player;
    const Road::Doubling offer = std::exchange(player.notes.Page<Road::Notes>().doubling, {});
    Require(offer.mapId == track.mapId && offer.returns == track.reborn.count, "__not_existed_reward");
    ack.remain = player.Remain(player.Pay(ASSET::DIAMOND, offer.price));
    ack.rewards = Road::Carry(track, std::max(track.stage, offer.toStage), offer.gold);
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
    DoubleOffline(Track::OfStory(player), ack);
}

HANDLE(MapDoubleOffReward) {
    DoubleOffline(Track::OfPlanet(player), ack);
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
