#include "battle/kinds/Mimic.h"
#include "battle/managers/Battle.h"
#include "core/links/Application.h"
#include "core/settings/CInfo.h"
#include "engine/base/Numbers.h"
#include "engine/motion/tween/Tweens.h"
#include "model/social/Guild.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "modes/stage/BeginChores.h"
#include "modes/stage/PeriodPackages.h"
#include "modes/stage/StageMode.h"
#include "net/connection/Ask.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/StageScreens.h"

namespace App::Game {

using Enum::UI_PANEL;

namespace {

constexpr float OFF_REWARD_DELAY = 1;
constexpr float GUILD_NOTICE_DELAY = 0.5f;

void TakeLuckyCoin(const Ref<Net::LuckyCoin>& coin) {
    Global::Data::User().SetLuckyCoin(coin);
    if (auto* main = Global::UI::Panel().LoadAs<UI::IMainPanel>(UI_PANEL::MAIN_PANEL)) main->SetLuckyCoinData();
}

}  // namespace

void StageMode::ShowMimic() {
    isMimic = Global::Data::Guild().IsEnableMimic(stageNo);
    if (!isMimic) return;
    Data::User& user = Global::Data::User();
    Unit::Mimic::Inst().Show(user.StageReward()[stageNo]->MimicCandy(), this);
    if (rules.candyForgetsLastEgg && user.eggIdxLatest > 0) user.eggIdxLatest = 0;
}

void StageMode::CloseMimic(bool instantly) {
    if (std::exchange(isMimic, false)) Unit::Mimic::Inst().Close(instantly);
}

// Loads send none while a report is under way; the first one after its answer tells where the party has come to.
void StageMode::ReportBegin() {
    if (beginReport.Prepare(*this, ToInt(std::exchange(playTime, 0))) || IsNamedStage()) isSendBegin = true;
    if (isSendBegin && reporting.IsOpen())
        SendBegin(std::exchange(Global::Info().isReborn, false) ? AFTER_RETURN : BY_LOAD, nullptr);
}

// The stages that are reported even when nothing has changed.
bool StageMode::IsNamedStage() const {
    Data::User& user = Global::Data::User();
    const Data::ReturnReservation reserved = user.GetReturnReservation();
    return stageNo == Global::Notifier().RebornMinStage() || stageNo == Global::Info().MaxEnableLv ||
           stageNo == user.MaxLv() || unreadSince > 0 ||
           (reserved.isReturnReservation && stageNo == reserved.reservationStage + 1);
}

// The handler keeps the mode alive: what the reply brings belongs to the account, whatever has become of the scene.
void StageMode::SendBegin(int forReborn, Action onSuccess, Handler<const std::string&> onRefused) {
    ApplyClearRewards();  // whoever joins as the stage ends comes along
    beginReport.NoteParty();
    // A copy, which no later load changes: it must not run ahead of what is told of the stages between.
    const auto req = Make<BeginReport::Req>(*beginReport.record);
    req->gainStone = std::exchange(gainStone, 0);
    isSendBegin = false;
    Ask<Net::ScenarioBegin>(
        req,
        [=, self = Ref(this)](const Net::ScenarioBegin::Ack& ack) {
            BeginReport::Req& latest = *self->beginReport.record;
            if (latest.stageNo != req->stageNo) self->isSendBegin = true;
            if (!self->isSendBegin) latest.param.Clear();
            Guard("StageMode.OnBeginRecv", [&] { self->OnBeginRecv(ack, *req, forReborn); });
            onSuccess();
        },
        [self = Ref(this), req, onRefused](const std::string& result) {
            self->OnBeginFailed(result, *req);
            onRefused(result);
        },
        {.gate = reporting.IsOpen() ? &reporting : nullptr});
}

void StageMode::ReportParty() {
    const Data::User& user = Global::Data::User();
    if (!user.IsLoaded() || user.IsPlayingMap() != rules.followsMapRow) return;
    if (beginReport.NoteParty()) SendBegin(BY_LOAD, nullptr);
}

void StageMode::OnBeginFailed(const std::string& result, const BeginReport::Req& req) {
    isSendBegin = true;
    if (result != Net::Result::EXPIRED) gainStone += req.gainStone;
    if (result == "__expired_time") Core::Application::Inst().Reload();
}

void StageMode::OnBeginRecv(const Net::ScenarioBegin::Ack& ack, const BeginReport::Req& req, int forReborn) {
    Guard("StageMode.OnBeginRecv", [&] {
        if (rules.refreshesMenuDots) BeginChores::RefreshMenuDots();
        BeginChores::RefreshMainScreen();
    });
    LastStageNo = req.stageNo;

    Data::User& user = Global::Data::User();
    if (ack.stageReward) user.ApplyStageReward(*ack.stageReward);
    if (ack.stone)
        user.Assets()[Enum::ASSET::STONE]->SetCost(ack.stone->value);
    else
        gainStone += req.gainStone;
    Global::Data::Guild().Season = ack.season;

    const bool alarm = BeginChores::FollowGuildSeason(ack.season, forReborn);
    const bool showsOffReward = TakeOffReward(ack.offs, forReborn);
    if (IsRunning() && forReborn != BEFORE_REQUEST && !showsOffReward) AutoReturnReservation(req.stageNo);
    if (alarm && !showsOffReward && !Global::UI::Panel().IsOpen(UI_PANEL::GUILD_PANEL))
        BeginChores::DelayEventAlarm(GUILD_NOTICE_DELAY);
    if (ack.luckyCoin) TakeLuckyCoin(ack.luckyCoin);
}

// What was found counts at once. True when its window is going to open, as no offer or notice may come before that.
bool StageMode::TakeOffReward(const Ref<Net::CheckOffRewardAck>& offs, int forReborn) {
    if (offs) {
        Global::Data::User().ApplyOffReward(*offs, false);
        Global::UI::Panel().End(UI_PANEL::OFFLINE_REWARD_PANEL);  // its offer was for the absence before
    }
    if (!offs || forReborn == BEFORE_REQUEST) {
        PeriodPackages::CheckPeriodPackageItem(false);
        return false;
    }
    Global::Info().IsPeriodPackageAlarm = true;
    WaitForShowOffReward();
    return true;
}

// The party follows, if it still fights on the road by then, and the window opens.
void StageMode::WaitForShowOffReward() {
    Tweens::Later(OFF_REWARD_DELAY, [] {
        const auto road = Global::Manager::Battle().Now().As<StageMode>();  // the scene may have been loaded anew
        if (road && road->IsRunning() && !road->IsPausedBy(Core::Pauser::RETURN))
            Global::Data::User().FollowOffReward();
    });
}

}  // namespace App::Game
