/*
 * Shows what an absence brought and carries out the offer to double it. Init fills the window from
 * the shared OffRewards, and OnFrame keeps the offer in step with a party that goes on fighting. A
 * tap on the bonus button only reports the stage; after that OnFrame waits for a fight that allows
 * the jump and calls Double. Confirming and doubling both end in ClosePanel, which clears the
 * shared rewards, so whatever is needed from them has to be read before.
 */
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
#include "net/connection/Ask.h"
#include "net/connection/ServerNotices.h"
#include "screens/common/ReportStage.h"
#include "screens/events/EventPopupRule.h"
#include "screens/rewards/Finds.h"
#include "ui/panels/CoroutineManager.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/UIButtonSet.h"

DESCRIBE(OfflineRewardPanel) {
    FIELD(buttonConfirm, buttonBonus, offLimitTexts, stageTitleTables, labelBoxes, labelCandies, LBBounsButtonTitle,
          LBStartStage1, LBStage, LBGold, LBStartStage2, LBJumpStage, LBJumpGold);
    CLICK(buttonConfirm, ClosePanel);
    CLICK(buttonBonus, BonusBtnClick);
}

namespace {

using namespace App::Net;

// ClosePanel starts the routine under this name and the routine removes itself by it, so both must
// use the same one.
constexpr const char* AFTER_CLOSING = "WaitAndShowEventPanel";

void CheckPeriodPackageItem() {
    if (!Global::Info().PeriodPackageOnedayDeny()) App::Game::PeriodPackages::CheckPeriodPackageItem(true);
    Global::Info().IsPeriodPackageAlarm = true;
}

Routine WaitAndShowEventPanel() {
    const auto isEngaged = [] {
        const bool isRiding = Global::Manager::Battle().Now()->State() == App::Enum::STAGE_STATE::JUMP;  // paid for
        return isRiding || !Global::UI::Panel().IsNoneControl();
    };
    // The first look comes after a second, not at once, and is repeated each second until no jump
    // is running and the panels report no control.
    do co_await Wait::Seconds(1);
    while (isEngaged());
    Global::UI::Panel().CoroutineManager().Del(AFTER_CLOSING);
    EventUtil::ShowEventPopupConditionally(CheckPeriodPackageItem);
}

// A false answer only delays the double, as OnFrame asks again in the next frame while the wish
// stands.
bool CanRush(const App::Game::GameMode& mode) {
    using enum App::Enum::GAME_MODE;
    return (mode.Mode() == SCENARIO || mode.Mode() == PLANET) && !mode.IsEnd() && !mode.IsJumperDie() &&
           mode.State() == App::Enum::STAGE_STATE::BATTLE && !mode.IsPausedBy(Core::Pauser::REPORT);  // on the way home
}

}  // namespace

void OfflineRewardPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // A wish left over from an earlier opening would start the double without a tap.
    isDoubleWanted = false;
    SetData();
}

void OfflineRewardPanel::OpenAniEndEvent() {
    TSBasePanel::OpenAniEndEvent();
    for (const auto& table : stageTitleTables) table->Reposition();
}

void OfflineRewardPanel::SetData() {
    const OffRewards& rewards = Global::Data::OffRewards();
    for (const Ref<Node>& marker : offLimitTexts) marker->SetActive(rewards.doubleJump <= rewards.stageNo);
    // The start is worked back from the stage reached: at stage 120 with 20 gained it reads 100.
    // With nothing gained the whole line is hidden.
    LBStartStage1->SetText(Text::Of(rewards.stageNo - rewards.stage));
    LBStartStage1->GetNode()->Parent()->SetActive(rewards.stage > 0);
    LBStage->SetText(Text::Of(rewards.stageNo));
    ShowWayOn();
    ShowFinds(rewards);

    const BigInteger price = Global::Manager::Battle().Now()->GetOffDoubleCost();
    // Settled once for this opening; BonusBtnClick relies on it and does not ask for the price
    // again.
    canDouble = Global::Data::User().Assets()[App::Enum::ASSET::DIAMOND]->CheckCost(price);
    using enum UIButtonSet::ButtonState;
    buttonBonus->Get<UIButtonSet>()->SetData(canDouble ? Enabled : Disabled, price.ToDisplay(false));
}

// The party fights on beneath the window, perhaps past the stage that was offered: then the gold alone is for sale.
void OfflineRewardPanel::ShowWayOn() {
    const int extra = App::Data::StagesToDouble();
    const int goal = Global::Data::OffRewards().doubleJump;
    LBBounsButtonTitle->SetKey(extra > 0 ? "UI_OFFLINE_REWARD_TEXT_01" : "UI_OFFLINE_REWARD_TEXT_02");
    stageTitleTables.back()->GetNode()->SetActive(extra > 0);
    // The start moves up as the party advances: with a goal of 150 and 10 stages left it shows
    // 140.
    LBStartStage2->SetText(Text::Of(goal - extra));
    LBJumpStage->SetText(Text::Of(goal));
}

void OfflineRewardPanel::ShowFinds(const OffRewards& rewards) {
    LBGold->SetText(rewards.gainGolds().ToDisplay(false));
    LBJumpGold->SetText((rewards.gainGolds() * 2).ToDisplay(false));

    Finds::ShowBoxes(labelBoxes, rewards.box, "+{0}");
    Finds::ShowOres(labelCandies, rewards.candy);
    // The label's text decides what is hidden, so this has to follow both calls above.
    for (const auto& labels : {labelBoxes, labelCandies})
        for (const Ref<Label>& count : labels) count->GetNode()->Parent()->SetActive(count->GetText() != "0");
}

void OfflineRewardPanel::ClosePanel() {
    if (IsClosing()) return;
    Global::Data::OffRewards().Clear();
    App::UI::Panel& panels = Global::UI::Panel();
    panels.SetCameraBlur(false);
    panels.ToggleMainUI(true, true);
    // The routine belongs to the panel system's manager, not to this window, because it has to go
    // on after the window is gone.
    panels.CoroutineManager().Replace(AFTER_CLOSING, WaitAndShowEventPanel());
    EndPanel();
}

// The report may find another absence, which ends this offer. If not, the party may still be on its way to the stage
// that it has reached.
void OfflineRewardPanel::BonusBtnClick() {
    // Without stages left only gold would be sold, so a player who refuses gold has nothing to
    // buy.
    if (!canDouble || (App::Data::StagesToDouble() == 0 && Global::Data::User().RefusesGold())) return;
    // The answer may come after the window is gone, hence the lease and its check.
    const auto reported = [self = Lease(this)](auto&&) {
        if (self) self->isDoubleWanted = true;
    };
    ReportStage(reported, App::Net::ShowRefusal);
}

void OfflineRewardPanel::OnFrame() {
    if (IsClosing() || !Global::Data::User().IsLoaded()) return;
    ShowWayOn();
    // This comes last because Double closes the window; the IsClosing check above then keeps later
    // frames from asking twice.
    if (isDoubleWanted && CanRush(*Global::Manager::Battle().Now())) Double();
}

void OfflineRewardPanel::Double() {
    const Ref<App::Game::GameMode> mode = Global::Manager::Battle().Now();
    // Kept before the jump, because the refusal below arrives later, when the number of stages
    // left may have changed.
    const bool jumps = App::Data::StagesToDouble() > 0;
    if (jumps) mode->JumpOffReward();

    Ref<DoubleOffReward::Req> request = Make<DoubleOffReward::Req>();
    // The map's request travels through the same Ask, so it has to derive from
    // DoubleOffReward::Req and is answered by the same Ack.
    if (Global::Data::User().IsPlayingMap()) request = Make<MapDoubleOffReward::Req>();
    const auto refused = [jumps](const std::string& result) {
        if (result == "__not_existed_reward") return;
        App::Net::ShowRefusal(result);
        if (jumps) ServerNotices::Inst().ReloadWanted();  // the party is ahead of what was paid for
    };
    Ask<DoubleOffReward>(
        request, [](const DoubleOffReward::Ack& ack) { App::Data::Take(ack); }, refused);
    // The window does not wait for the answer, which is why the two callbacks above hold nothing
    // of it.
    ClosePanel();
}
