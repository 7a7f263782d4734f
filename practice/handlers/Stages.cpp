// The stages of the story map, gold, and the helper's dance.
#include "core/enums/SHOP_BUFF.h"
#include "engine/base/Numbers.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "practice/account/Road.h"
#include "tables/rows/CShop.h"

namespace Practice {
namespace {

constexpr int STAGES_AND_PLANETS = 1;  // Type2 of the achievements for cleared stages
constexpr int MOST_DANCE_STONES = 1000;

void CheckStage(const Account& account, int reborn, int stageNo) {
    Require(reborn == account.reborn->count, "__invalid_reborn");
    const int reachable = std::max(account.maxLv, account.stage) + Road::STAGES_BETWEEN_REPORTS;
    Require(stageNo >= 1 && stageNo <= std::min(reachable, Table::ConstInt("Stage_Max")), "__invalid_stage");
}

// The party stands on this stage, and so has cleared all before it.
void MoveTo(Player& player, int stageNo) {
    Account& account = *player.account;
    player.Achieve(ACHIEVE_TYPE::STAGE_CLR, stageNo - 1 - account.nowMax, STAGES_AND_PLANETS, STORY_MAP);
    account.nowMax = std::max(account.nowMax, stageNo - 1);
    account.stage = std::min(stageNo, Table::ConstInt("Stage_Max"));
    account.maxLv = std::max(account.maxLv, account.stage);
}

// Before that the client would neither show nor apply it.
bool EarnsOffline(const Account& account) {
    return account.reborn->count >= 2 || (account.reborn->count == 1 && account.stage >= 2);
}

void SyncGold(Player& player, const AssetApplyGold::Req& sync) {
    const auto planet =
        std::ranges::find_if(player.account->maps, [](const auto& map) { return map->state == MAP_STATE_TYPE::PLAY; });
    const bool story = planet == player.account->maps.end();
    // One that was taken before a return speaks of gold and levels that are gone.
    if (sync.reborn != (story ? player.account->reborn : (*planet)->reborn)->count) return;
    Road::ApplyGold(player, sync, story ? player.account->stage : (*planet)->stage);
}

// The most diamonds that dances can pay in a day: with the lantern for it, and as if a monthly package ran whenever
// the account has ever bought anything.
int DanceLimit(const Account& account) {
    double limit = Table::Const("STAGE_BOX_CASH_LIMIT");
    for (const auto& [idx, item] : account.shops) {
        const auto row = Table::Reader().Shop.Find(item->_i);
        if (row && row.Type() == static_cast<int>(SHOP_BUFF::DANCE_RATE_UP)) limit += Road::BuffValue(row, item->_l);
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
        Require(req.asset == static_cast<int>(ASSET::STONE) && req.count <= MOST_DANCE_STONES);
        ack.remain = player.Remain(player.Give(ASSET::STONE, req.count));
    }
    player.Achieve(ACHIEVE_TYPE::DANCE_TIME, 1);
    ack.daily = player.account->danceReward;
}

}  // namespace

HANDLE(ScenarioBegin) {
    Account& account = *player.account;
    CheckStage(account, req.reborn, req.stageNo);
    player.CheckParty(req.slots, Table::ConstInt("Char_Slot_Travel"));
    account.slots = req.slots;
    MoveTo(player, req.stageNo);
    Road::StoreReport(player, req);
    if (int64_t& began = player.notes.Page<Road::Notes>().runBegan; began == 0) began = Now();

    if (const int64_t away = player.TakeTimeAway(); away > 0 && EarnsOffline(account)) {
        ack.offs =
            Road::GrantOffline(player, req, away, *account.reborn, Table::ConstInt("Stage_Max"), account.stageReward);
        MoveTo(player, ack.offs->stageNo);
    }
    ack.stone = player.Give(ASSET::STONE, req.gainStone);
    ack.stageReward = account.stageReward;
    ack.season = CurrentSeason();
}

HANDLE(ScenarioEnd) {
    CheckStage(*player.account, req.reborn, req.stageNo);
    MoveTo(player, req.stageNo);
    if (req.goldSync) SyncGold(player, *req.goldSync);
    if (req.bClear != 1) return;

    MoveTo(player, req.stageNo + 1);
    Road::ClaimStageReward(player, player.account->stageReward, req.stageNo, ack);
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
