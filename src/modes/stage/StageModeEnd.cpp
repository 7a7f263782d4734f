/*
 * Drives a stage frame by frame and settles it once it is won or lost. NextTick branches on the
 * state: END leads to FinishWon and FAIL to FinishLost, and both end the fight, pay out held
 * rewards and load the stage that comes next. Gold for kills is credited locally at once and
 * gathered in the shared AssetApplyGold request, which SyncForGolds copies for the server, alone
 * or inside an end report. Answers to a report arrive later, so their rewards may wait in
 * clearRewards until ApplyClearRewards takes them.
 */
#include "battle/kinds/Helper.h"
#include "battle/mode/Spread.h"
#include "core/links/Application.h"
#include "core/links/Panels.h"
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "model/rules/ArmBox.h"
#include "model/rules/MapRules.h"
#include "model/units/Unit.h"
#include "model/user/User.h"
#include "modes/stage/StageMode.h"
#include "net/connection/Ask.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/RewardNames.h"

namespace App::Game {

using Enum::ASSET;
using Enum::STAGE_STATE;
using GoldSync = Net::AssetApplyGold::Req;

namespace {

constexpr int SECONDS_BETWEEN_SYNCS = 5, LONGEST_UNTOLD = 15;
constexpr int BOSS_BEATEN_SOUND = 10063, LOST_SOUND = 10064, FRIEND_SOUND = 10014;

// Runs after the list has been applied, so the wording depends on the party slots as they stand by
// then.
void WelcomeFriends(const Net::RewardList& rewards) {
    for (const Ref<Net::RewardItem>& reward : rewards) {
        if (reward->type != static_cast<int>(Enum::REWARD_TYPE::CHARACTER)) continue;
        const std::string name = Util::GetRewardNameUIText(Enum::REWARD_TYPE::CHARACTER, reward->value);
        const bool isAlong = std::ranges::count(Global::Data::User().Slots(), reward->value) > 0;
        const char* news = isAlong ? "UI_FRIEND_JOINED" : "UI_FRIEND_WAITS";
        Core::Panels::Inst().ShowToast(Text::Format(Util::UIText(news), name));
        Table::PlaySound(FRIEND_SOUND);
    }
}

}  // namespace

void StageMode::NextTick() {
    // Stands before the pause check, so the picture's countdown is reached in a paused frame too.
    if (IsShowStill) CheckImageExpire();
    if (IsPause()) {
        ApplyClearRewards();  // the player is elsewhere, or on the way home
        if (helper) helper->HelperWorking(false);
        return;
    }
    if (State() == STAGE_STATE::IDLE) return;

    playTime += deltaTime;
    // While the story is waited for, the short circuit leaves gameTTL untouched. Once it falls
    // below 0, the switch further down reads the state anew, so the loss need not wait for another
    // frame.
    if (!WaitsForStory() && (gameTTL -= deltaTime) < 0) {
        SetState(STAGE_STATE::FAIL);
        ResetGameTTL();
    }

    switch (State()) {
        case STAGE_STATE::BATTLE:
        case STAGE_STATE::JUMP:
            StepDialogue();
            Works();
            return CheckRageMode();
        case STAGE_STATE::DANCE:
            StepDialogue();
            Works();
            // Kept beyond the state itself, because OnBattleEnd and ReportEnd read it when the
            // dance is over. Rage time does not run down here, as CheckRageMode belongs to the two
            // states above.
            isDanceStage = true;
            return;
        case STAGE_STATE::WAIT: return Spread::RunOn(*this, deltaTime);
        // A closed picture leads back to END with pImageList emptied, so a later tick gets to
        // FinishWon, or first to a picture that was missed earlier.
        case STAGE_STATE::END: return IsImageDue() ? ShowImage(STAGE_STATE::END) : FinishWon();
        case STAGE_STATE::FAIL: return FinishLost();
        default: return;
    }
}

// A player who reads the comic, looks at a picture or hears a dialogue out is not stuck.
bool StageMode::WaitsForStory() const {
    if (State() == STAGE_STATE::IMAGE) return true;
    const auto speaks = [](const Ref<Unit::GameUnit>& unit) { return static_cast<bool>(unit->Dialogue()); };
    // Before bEnd is set a dialogue does not stop the clock, and a party that talks in mid-fight
    // can still run out of time.
    return bEnd && (pDialogue || std::ranges::any_of(UnitsOf(Enum::UNIT_GROUP::PLAYER), speaks));
}

// An answer may have brought the party on during the fight. The server follows it back only from a report made there.
void StageMode::GoOnAt(int no) {
    // After a win at stage 40 the caller asks for 41. If Stage() has become 55 meanwhile, 55 is
    // loaded instead.
    if (const int stage = Global::Data::User().Stage(); stage != stageNo) {
        isSendBegin = true;
        no = stage;
    }
    Load(no, false);
}

void StageMode::FinishWon() {
    // NextTick returns early on IDLE, so the win is not settled a second time by a later tick.
    SetState(STAGE_STATE::IDLE);
    OnEnd(stageNo, true);
    ApplyClearRewards();
    ClearWithoutPC(false);  // what the monsters have summoned stays behind
    CheckEnablePC();
    // With a last stage of 500, a win at 499 goes on to 500, while a win at 500 loads 500 again.
    if (stageNo < Data::MapRules::LastStage(MapId())) return GoOnAt(stageNo + 1);

    // No next stage follows to count this one as won, and to be one nearer to the next bonus box.
    Global::Data::User().SetNowMax(stageNo);
    --Global::Info().IgnoreFever;
    Load(stageNo, false);
}

// After a time-out the monsters still stand on the field.
void StageMode::FinishLost() {
    StopStage();
    // CheckLoadStage leaves a running dialogue in place, so one kept from the lost fight would
    // silence the stage loaded next.
    pDialogue = {};
    OnEnd(stageNo, false);
    ApplyClearRewards();
    // A loss at stage 12 leads back to 11, and a loss at stage 1 repeats it.
    GoOnAt(std::max(stageNo - 1, 1));
}

// Each monster of the line-up pays an equal share of the stage's gold: 900 gold and 4 monsters
// give 225 a kill. Summoned units pay nothing, or they would raise the total. The lower bound of 1
// prevents a division by zero. The balance and the gathered action must get the same rounded
// figure.
void StageMode::OnUnitDead(Unit::GameUnit& unit) {
    if (unit.GENERIC() != Enum::UNIT_GENERIC::NPC_UNIT || unit.IsSummon()) return;
    const BigInteger gold = (StageGainGolds() / std::max(npcNum, 1)).Round();
    Global::Data::User().Assets()[ASSET::GOLD]->Calculator(gold);
    Net::AssetApplyGold::Inst().Add(GoldSync::Action::MONSTER, unit.Data()->Idx(), gold.ToNet());
}

void StageMode::OnBattleEnd(bool pcWin) {
    // A win without a boss stays silent.
    if (!pcWin || hasBoss) Table::PlaySound(pcWin ? BOSS_BEATEN_SOUND : LOST_SOUND);
    DestroyStartHouse();
    CloseMimic(!pcWin);
    GameMode::OnBattleEnd(pcWin);

    const Ref<Net::StageReward> reward = Global::Data::User().StageReward().GetOr(stageNo);
    // A report takes the gathered gold along, so gold is sent alone only if no report is due.
    // After a sync at second 100 that happens from second 115 on.
    if (rules.endCounter().ShouldReport(pcWin, isDanceStage, reward, Core::Application::Inst().ScenarioEndDelay()))
        ReportEnd(pcWin);
    else if (Global::Utils().Secs() >= prevSyncTime + LONGEST_UNTOLD)
        SyncForGolds(true);  // or the gold of several long fights would be lost with a killed game
}

void StageMode::ReportEnd(bool pcWin) {
    const Data::User& user = Global::Data::User();
    const auto req = Make<Net::ScenarioEnd::Req>(rules.endApi);
    // Marks the run this report belongs to. IsRewardUnclaimed compares it, so a refusal that
    // arrives after a rebirth does not throw the new run back to an old stage.
    req->reborn = user.Reborn()->count;
    req->stageNo = stageNo;
    req->bClear = pcWin;
    req->bDance = isDanceStage;
    // Null if nothing was gathered or the last sync is under five seconds old, hence the check
    // before TakeBack.
    req->goldSync = SyncForGolds(false);
    isSendBegin = true;

    // Both callbacks hold a Ref to the mode, which keeps it alive until the answer comes. It may
    // have stopped running by then, so the handlers ask IsRunning().
    Ask<Net::ScenarioEnd>(
        req, [self = Ref(this)](const Net::ScenarioEnd::Ack& ack) { self->OnEndRecv(ack); },
        [self = Ref(this), req](const std::string& result) {
            if (result == Net::Result::EXPIRED) return;
            if (self->IsRewardUnclaimed(*req)) self->LoadForce(req->stageNo, false);
            if (req->goldSync) Net::TakeBack(result);
        });
}

void StageMode::OnEndRecv(const Net::ScenarioEnd::Ack& ack) {
    if (ack.candy) Global::Data::User().Assets()[ack.candy->idx]->SetCost(ack.candy->value);
    if (ack.boxID == 0) return;

    ApplyClearRewards();  // in the order of their coming, since a list names balances
    clearRewards = ack.rewardList;
    const bool isLate = !IsRunning() || !bEnd;
    // The list is held back only if isOpen is 1 and the finished stage is still on the field.
    // FinishWon, FinishLost, a paused tick or the next answer with a box then applies it.
    if (ack.isOpen != 1 || isLate) ApplyClearRewards();
    if (isLate) ReportParty();  // the next fight was begun without a friend who has joined now
}

// A stage whose reward was refused is played again, however far the party has come meanwhile.
bool StageMode::IsRewardUnclaimed(const Net::ScenarioEnd::Req& req) const {
    const Data::User& user = Global::Data::User();
    if (!IsRunning() || req.bClear != 1 || req.reborn != user.Reborn()->count) return false;
    const Ref<Net::StageReward> found = user.StageReward().GetOr(req.stageNo);
    // A box or mimic candy that is still listed for the stage means its reward has not been handed
    // out.
    return found && (found->BoxID() > 0 || found->MimicCandy() > 0);
}

// The member is emptied before the list is applied, so a list is used once even if applying it
// fails. Without a held list the call does nothing, which lets NextTick make it in every paused
// frame.
void StageMode::ApplyClearRewards() {
    const auto held = std::exchange(clearRewards, std::nullopt);
    if (!held) return;
    Guard("StageMode.ApplyClearRewards", [&] {
        Global::Box::Arms().ApplyRewardList(*held);
        WelcomeFriends(*held);
    });
}

void StageMode::ReportGold() {
    // Gets past the gap between syncs, which bForce alone does not do.
    prevSyncTime = 0;
    SyncForGolds(true);
}

// bForce decides who sends, not whether the gap is kept: true sends the request here and returns
// null, false hands it to the caller to send along. Null also comes back if the user is not
// loaded, the gap has not passed or nothing was gathered.
Ref<GoldSync> StageMode::SyncForGolds(bool bForce) {
    Data::User& user = Global::Data::User();
    const int64_t now = Global::Utils().Secs();
    if (!user.IsLoaded() || now < prevSyncTime + SECONDS_BETWEEN_SYNCS) return nullptr;
    // Set before the check for actions, so an attempt with nothing to send starts a new gap as
    // well.
    prevSyncTime = now;

    GoldSync& gathered = Net::AssetApplyGold::Inst();
    if (gathered.actions.empty()) return nullptr;
    // A copy, so that kills added later do not change a request already on its way.
    const Ref<GoldSync> req = gathered.Clone();
    req->golds = user.Assets()[ASSET::GOLD]->Value().ToNet();
    if (helper) {
        req->helper = Make<GoldSync::Helper>();
        req->helper->golds = StageGainGolds().ToNet();
        req->helper->quest = QuestReward().ToNet();
        req->helper->coolTime = QuestCoolTime();
        req->helper->progress = ToInt(helper->NowTime());
        req->SetHelperLv(helper->Data()->Level());
    }
    if (!bForce) return req;

    const auto isLevelUp = [](const Ref<GoldSync::Action>& action) { return action->type == action->LEVEL_UP; };
    if (std::ranges::any_of(req->actions, isLevelUp))
        Guard("StageMode.SyncForGolds", [&] { user.RegisterNotification(false); });
    Ask<Net::AssetApplyGold>(req, nullptr, Net::TakeBack);
    return nullptr;
}

}  // namespace App::Game
