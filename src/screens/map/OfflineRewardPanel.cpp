#include "screens/map/OfflineRewardPanel.h"

#include "battle/managers/Battle.h"
#include "core/links/RunningBattle.h"
#include "core/settings/CInfo.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/widgets/TableLayout.h"
#include "model/rules/Runs.h"
#include "model/user/OffRewards.h"
#include "model/user/User.h"
#include "modes/stage/PeriodPackages.h"
#include "modes/stage/StageMode.h"
#include "net/connection/Ask.h"
#include "net/connection/ServerNotices.h"
#include "screens/events/EventPopupRule.h"
#include "screens/rewards/Finds.h"
#include "ui/panels/CoroutineManager.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/UIButtonSet.h"

DESCRIBE(OfflineRewardPanel) {
    FIELD(buttonConfirm, buttonBonus, offLimitTexts, stageTitleTables, labelBoxes, labelCandies, LBBounsButtonTitle,
          LBStartStage1, LBStage, LBGold, LBStartStage2, LBJumpStage, LBJumpGold, labelOffer, labelBubble, labelWay,
          arrowReached);
    CLICK(buttonConfirm, ClosePanel);
    CLICK(buttonBonus, BonusBtnClick);
}

namespace {

using namespace App::Net;

constexpr const char* AFTER_CLOSING = "WaitAndShowEventPanel";

void CheckPeriodPackageItem() {
    if (!Global::Info().PeriodPackageOnedayDeny()) App::Game::PeriodPackages::CheckPeriodPackageItem(true);
    Global::Info().IsPeriodPackageAlarm = true;
}

Routine WaitAndShowEventPanel() {
    const auto isEngaged = [] {
        const auto& mode = Global::Manager::Battle().Now();
        const bool isRiding = mode && mode->State() == App::Enum::STAGE_STATE::JUMP;  // which has been paid for
        return isRiding || !Global::UI::Panel().IsNoneControl();
    };
    do co_await Wait::Seconds(1);
    while (isEngaged());
    Global::UI::Panel().CoroutineManager().Del(AFTER_CLOSING);
    const auto road = Global::Manager::Battle().Now().As<App::Game::StageMode>();
    if (road && road->IsOffRewardDue()) co_return;  // another absence is told first
    EventUtil::ShowEventPopupConditionally(CheckPeriodPackageItem);
}

bool CanRush(const App::Game::GameMode& mode) {
    using enum App::Enum::GAME_MODE;
    return (mode.Mode() == SCENARIO || mode.Mode() == PLANET) && !mode.IsEnd() && !mode.IsJumperDie() &&
           mode.State() == App::Enum::STAGE_STATE::BATTLE;
}

// The party has been sent home, or a planned return follows within seconds and takes the gold away.
bool IsDoubleInVain(const OffRewards& rewards) {
    constexpr int LAST_STEPS = 3;
    const Ref<App::Game::GameMode>& mode = Global::Manager::Battle().Now();
    if (mode->IsPausedBy(Core::Pauser::REPORT) || mode->IsPausedBy(Core::Pauser::RETURN)) return true;
    const App::Data::ReturnReservation plan = Global::Data::User().GetReturnReservation();
    return rewards.doubleJump <= rewards.stageNo && plan.isReturnReservation &&
           plan.reservationStage < rewards.stageNo + LAST_STEPS;
}

}  // namespace

void OfflineRewardPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    isDoubleWanted = false;
    SetData();
}

void OfflineRewardPanel::OpenAniEndEvent() {
    TSBasePanel::OpenAniEndEvent();
    for (const auto& table : stageTitleTables) table->Reposition();
}

void OfflineRewardPanel::SetData() {
    const OffRewards& rewards = Global::Data::OffRewards();
    for (const Ref<Node>& node : {LBStartStage1->GetNode(), arrowReached}) node->SetActive(rewards.stage > 0);
    LBStartStage1->SetText(Text::Of(rewards.stageNo - rewards.stage));
    LBStage->SetText(Text::Of(rewards.stageNo));
    labelWay->SetKey(rewards.stage > 0 ? "UI_OFFLINE_DESC_TEXT" : "UI_OFFLINE_STOOD_TEXT");
    for (const Ref<Node>& marker : offLimitTexts)
        marker->SetActive(rewards.stage > 0 && rewards.doubleJump <= rewards.stageNo);
    carries = rewards.carries;
    farthest = std::max(rewards.doubleJump, Global::Info().MaxEnableLv);
    ShowOffer(rewards);
    ShowFinds(rewards);
    SetButton(rewards);
}

void OfflineRewardPanel::SetButton(const OffRewards& rewards) {
    const BigInteger price = Global::Manager::Battle().Now()->GetOffDoubleCost();
    const bool isInVain = IsDoubleInVain(rewards);
    labelBubble->SetKey(isInVain ? "UI_OFFLINE_BUBBLE_HOME" : "UI_OFFLINE_BUBBLE_TEXT");
    canDouble = !isInVain && Global::Data::User().Assets()[App::Enum::ASSET::DIAMOND]->CheckCost(price);
    using enum UIButtonSet::ButtonState;
    buttonBonus->Get<UIButtonSet>()->SetData(canDouble ? Enabled : Disabled, price.ToDisplay(false));
}

// The party fights on beneath the window, and the double leads on from where it has come meanwhile.
void OfflineRewardPanel::MoveOffer() {
    OffRewards& rewards = Global::Data::OffRewards();
    const int ahead = Global::Data::User().Stage() - rewards.stageNo;
    if (ahead <= 0) return;
    rewards.stageNo += ahead;
    rewards.doubleJump = std::min(rewards.doubleJump + ahead, farthest);
    ShowOffer(rewards);
    if (!isDoubleWanted) SetButton(rewards);
}

void OfflineRewardPanel::ShowOffer(const OffRewards& rewards) {
    const int extra = std::max(rewards.doubleJump - rewards.stageNo, 0);
    LBBounsButtonTitle->SetKey(extra > 0 ? "UI_OFFLINE_REWARD_TEXT_01" : "UI_OFFLINE_REWARD_TEXT_02");
    labelOffer->SetKey(extra > 0 ? "UI_RELOGIN_TITLE_2" : "UI_RELOGIN_TITLE_3");
    stageTitleTables.back()->GetNode()->SetActive(extra > 0);
    LBStartStage2->SetText(Text::Of(rewards.doubleJump - extra));
    LBJumpStage->SetText(Text::Of(rewards.doubleJump));
}

void OfflineRewardPanel::ShowFinds(const OffRewards& rewards) {
    LBGold->SetText(rewards.gainGolds().ToDisplay(false));
    LBJumpGold->SetText((rewards.gainGolds() * 2).ToDisplay(false));

    Finds::ShowBoxes(labelBoxes, rewards.box, "+{0}");
    Finds::ShowOres(labelCandies, rewards.candy);
    constexpr float PALE = 0.35f;
    for (const auto* labels : {&labelBoxes, &labelCandies})
        for (const Ref<Label>& label : *labels) label->GetNode()->Parent()->alpha = label->GetText() == "0" ? PALE : 1;
}

void OfflineRewardPanel::ClosePanel() {
    if (IsClosing()) return;
    if (isDoubleWanted) return Double(false);  // which closes it
    Global::Data::OffRewards().Clear();
    App::UI::Panel& panels = Global::UI::Panel();
    panels.SetCameraBlur(false);
    panels.ToggleMainUI(true, true);
    panels.CoroutineManager().Replace(AFTER_CLOSING, WaitAndShowEventPanel());
    EndPanel();
}

// The party may just be on its way to the stage that it has reached.
void OfflineRewardPanel::BonusBtnClick() {
    isDoubleWanted = canDouble;
    if (canDouble) labelBubble->SetKey("UI_OFFLINE_BUBBLE_WAIT");
    OnFrame();
}

void OfflineRewardPanel::OnFrame() {
    if (!IsClosing()) MoveOffer();
    if (isDoubleWanted && !IsClosing() && CanRush(*Global::Manager::Battle().Now())) Double(true);
}

// The game may be closed before the next fight begins.
void OfflineRewardPanel::OnFocus(bool gained) {
    if (!gained && isDoubleWanted) ClosePanel();
}

void OfflineRewardPanel::Double(bool rides) {
    isDoubleWanted = false;
    const Ref<App::Game::GameMode> mode = Global::Manager::Battle().Now();
    const OffRewards& rewards = Global::Data::OffRewards();
    const bool leadsOn = rewards.doubleJump > 0 && rewards.stageNo < rewards.doubleJump, jumps = leadsOn && rides;
    if (jumps) mode->JumpOffReward();

    Ref<DoubleOffReward::Req> request = Make<DoubleOffReward::Req>();
    if (Global::Data::User().IsPlayingMap()) request = Make<MapDoubleOffReward::Req>();
    request->carries = carries;
    const auto refused = [jumps](const std::string& result) {
        if (result == "__not_existed_reward") return;
        App::Net::ShowRefusal(result);
        if (jumps) ServerNotices::Inst().ReloadWanted();  // the party is ahead of what was paid for
    };
    const auto run = [] {
        return std::pair(Global::Data::User().CurrentMapID(), Global::Data::User().Reborn()->count);
    };
    const auto take = [=, begun = run(), mode = Lease(mode)](const DoubleOffReward::Ack& ack) {
        if (run() != begun) return ServerNotices::Inst().ReloadWanted();  // it was for one that is over
        App::Data::Take(ack);
        if (leadsOn && !jumps) Core::RunningBattle::Inst().LoadForce(ack.stageNo, true);
        // Before such a late answer the party has landed where it set out.
        if (jumps && mode && mode == Global::Manager::Battle().Now() && mode->State() != App::Enum::STAGE_STATE::JUMP)
            mode->OnJumpKeyEvent();
    };
    Ask<DoubleOffReward>(request, take, refused);
    ClosePanel();
}
