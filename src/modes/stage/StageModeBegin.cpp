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

bool IsBeginner() {
    const Data::User& user = Global::Data::User();
    const int returns = user.ScenarioReborn()->count;
    return returns < 1 || (returns == 1 && user.Stage() < 2);
}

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

// A report that still waits for its turn tells of this stage instead.
void StageMode::ReportBegin() {
    if (beginReport.Prepare(*this, ToInt(std::exchange(playTime, 0))) || IsNamedStage()) isSendBegin = true;
    if (isSendBegin && loadReport.IsOpen())
        SendBegin(std::exchange(Global::Info().isReborn, false) ? AFTER_RETURN : BY_LOAD, nullptr);
}

// These are reported even when nothing has changed.
bool StageMode::IsNamedStage() const {
    Data::User& user = Global::Data::User();
    const Data::ReturnReservation reserved = user.GetReturnReservation();
    return stageNo == Global::Notifier().RebornMinStage() || stageNo == Global::Info().MaxEnableLv ||
           stageNo == user.MaxLv() || unreadSince > 0 ||
           (reserved.isReturnReservation && stageNo == reserved.reservationStage + 1);
}

// The handler keeps the mode alive: what the reply brings belongs to the account, whatever has become of the scene.
void StageMode::SendBegin(int forReborn, Action onSuccess, Handler<const std::string&> onRefused) {
    if (forReborn == BY_LOAD) ApplyClearRewards();  // a return by hand takes along who joins as the stage ends
    beginReport.NoteParty();
    // Of the party alone. Its answer can be missed, and an absence waits for a stage that is loaded.
    const bool isAside = forReborn == BEFORE_REQUEST, isCopy = isAside || !loadReport.IsOpen();
    const Ref<BeginReport::Req> req = beginReport.Take(isCopy);
    req->gainStone = std::exchange(gainStone, 0);
    if (isAside) req->playTime = BeginReport::Req::ASIDE;
    Ask<Net::ScenarioBegin>(
        req,
        [=, self = Ref(this), stage = req->stageNo](const Net::ScenarioBegin::Ack& ack) {
            if (!isAside) self->isSendBegin = req->stageNo != stage;  // perhaps too late for the later one
            Guard("StageMode.OnBeginRecv", [&] { self->OnBeginRecv(ack, *req, forReborn); });
            onSuccess();
        },
        [self = Ref(this), req, onRefused](const std::string& result) {
            self->OnBeginFailed(result, *req);
            onRefused(result);
        },
        {.reads = isAside, .gate = isCopy ? nullptr : &loadReport});
}

void StageMode::ReportParty() {
    const Data::User& user = Global::Data::User();
    if (!user.IsLoaded() || user.IsPlayingMap() != rules.followsMapRow) return;
    if (beginReport.NoteParty()) SendBegin(BEFORE_REQUEST, nullptr);
}

void StageMode::OnBeginFailed(const std::string& result, const BeginReport::Req& req) {
    isSendBegin = true;
    beginReport.PutBack(req);
    gainStone += req.gainStone;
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
    if (IsRunning() && forReborn != BEFORE_REQUEST) AutoReturnReservation(stageNo);  // an absence may still be due
    if (alarm && !showsOffReward && !Global::UI::Panel().IsOpen(UI_PANEL::GUILD_PANEL))
        BeginChores::DelayEventAlarm(GUILD_NOTICE_DELAY);
    if (ack.luckyCoin) TakeLuckyCoin(ack.luckyCoin);
}

// True when its screen is going to open; no offer or notice may then come before it.
bool StageMode::TakeOffReward(const Ref<Net::CheckOffRewardAck>& offs, int forReborn) {
    const bool byLoad = forReborn == BY_LOAD || forReborn == AFTER_RETURN;
    if (offs && byLoad && !(rules.pampersBeginners && IsBeginner())) {
        Global::Info().IsPeriodPackageAlarm = true;
        WaitForShowOffReward(offs);
        return true;
    }
    PeriodPackages::CheckPeriodPackageItem(false);
    if (offs && !byLoad) Global::Data::User().ApplyOffReward(offs, false);
    return false;
}

// What was found is there at once. The party follows a moment later, unless it has come home meanwhile.
void StageMode::WaitForShowOffReward(const Ref<Net::CheckOffRewardAck>& offs) {
    const auto run = [] {
        const Data::User& user = Global::Data::User();
        return std::tuple(user.data, user.CurrentMapID(), user.IsLoaded() ? user.Reborn()->count : 0);
    };
    Global::Data::User().TakeOffFinds(*offs);
    isOffRewardDue = true;
    Tweens::Later(OFF_REWARD_DELAY, [self = Ref(this), offs, run, begun = run()] {
        self->isOffRewardDue = false;
        if (run() == begun) self->ShowOffReward(offs);
    });
}

// By now another scene may run. Only this map's road is moved on.
void StageMode::ShowOffReward(const Ref<Net::CheckOffRewardAck>& offs) {
    Data::User& user = Global::Data::User();
    const auto now = Global::Manager::Battle().Now().As<StageMode>();
    user.FollowOffReward(*offs, now && now->IsRunning() && now->Mode() == Mode());
    if (!IsRunning() || user.Stage() >= offs->stageNo) return;
    StopStage();
    Load(offs->stageNo, false);
}

}  // namespace App::Game
