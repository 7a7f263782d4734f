/*
 * Shows the outcome of a finished mine run and leaves for the stage scene, by button, back key or
 * countdown. Init copies the last wave and the rewards from the opening data, reads kills and time
 * from the last mine battle, and then fills record, repeat offer and reward list from those
 * fields. A confirmed repeat goes through ReqObtainItem, whose answer replaces the rewards and has
 * SetReward draw the list again.
 */
#include "screens/mine/MineDefenseResultPanel.h"

#include "battle/managers/Battle.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ScrollView.h"
#include "model/rules/Fevers.h"
#include "model/rules/Places.h"
#include "model/user/User.h"
#include "modes/mine/MineDefence.h"
#include "screens/ranks/DamageRankContainer.h"
#include "screens/rewards/RewardInfoItem.h"
#include "screens/rewards/RewardTotals.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/WordStyle.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/CommonScreens.h"
#include "ui/panels/links/FightResults.h"

DESCRIBE(MineDefenseResultPanel) {
    FIELD(damageRankContainer, buttonClose, buttonOneMore, buttonDisable, objEmpty, periodObj, oneMoreObj,
          oneMoreDisable, scrollObj, progressObj, itemTable, objBestScore, labelLastWave, labelLastPlayTime,
          labelBestScore, labelOneMoreRewardDisable, scrollView);
    CLICK(buttonClose, ExitPanel);
    CLICK(buttonOneMore, OnClickOneMore);
    CLICK(buttonDisable, OnClickDisabled);
    // CallLater finds SetReward and ExitPanel by these names, so a renamed method needs its string
    // changed as well.
    METHOD(OnAnimEventDamageMeter1, OnAnimEventDamageMeter2, OnAnimEventDamageMeter3, OnAnimEventDamageMeter4,
           OnAnimEventDamageMeter5, OnAnimEventDamageMeter6, SetReward, ExitPanel);
}

namespace {

using App::Data::Fever;
using App::Enum::GAME_MODE;
using App::Net::MineRewardByTicket;
using Global::Data::User;

constexpr int END_SOUND = 10040;

}  // namespace

void MineDefenseResultPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto result = data.Get<App::UI::MineResultOpening>(0);
    // Both fields must be set before SetRecord, SetOneMore and SetReward, which take no arguments
    // and read them.
    lastWave = result.lastWave;
    rewards = result.rewards;
    Table::PlaySound(END_SOUND);

    const auto run = Global::Manager::Battle().Last(GAME_MODE::MINE_DEFENCE).As<App::Game::MineDefence>();
    damageRankContainer->SetData(GAME_MODE::MINE_DEFENCE, run->GetKill());
    labelLastWave->SetText(Text::Of(lastWave, "n0"));
    labelLastPlayTime->SetText(
        Util::ConvertSecToTimeString(static_cast<int64_t>(run->RecordTimer()), Util::MINUTES_SECONDS));
    SetRecord();
    oneMoreObj->SetActive(!rewards.empty());
    SetOneMore();
    SetReward();
    BeginCountdown();
}

// The server has noted a new record by itself.
void MineDefenseResultPanel::SetRecord() {
    const Ref<App::Net::Mine>& record = User().Mine();
    // The old best is read before it is overwritten, and a missing record counts as 0. With a best
    // of 40, wave 42 shows the badge and stores 42, while wave 40 shows no badge. A second call
    // for the same run would hide the badge, because the best has been raised by then.
    const int before = record ? record->bestWaveRecord : 0;
    objBestScore->SetActive(lastWave > before);
    if (record) record->bestWaveRecord = std::max(lastWave, before);
    labelBestScore->SetText(
        Text::Format(Util::UIText("UI_MINE_RESULT_BESTRECORD"), Text::Of(std::max(lastWave, before), "n0")));
}

void MineDefenseResultPanel::SetOneMore() {
    // Fever and ticket together show the working button. Without fever the substitute button stays
    // enabled, so that a tap can explain what is needed through OnClickDisabled. With fever but no
    // ticket it is disabled.
    const bool hasFever = App::Data::IsRunning(Fever::MINE), hasTicket = User().MineTicket()->Count() > 0;
    periodObj->SetActive(hasFever);
    buttonOneMore->SetActive(hasFever && hasTicket);
    oneMoreDisable->SetActive(!hasFever || !hasTicket);
    buttonDisable->Get<Button>()->SetEnabled(!hasFever);
    labelOneMoreRewardDisable->SetKey(hasFever ? "UI_ETC_301" : "UI_MINE_RESULT_PREMIUM_UNABLE");
    Util::ChangeStyle(labelOneMoreRewardDisable, hasFever ? "button-off" : "button");
}

// Runs at once from Init and, after a repeat, delayed by ReqObtainItem. It therefore also takes
// away the busy mark and brings the list back.
void MineDefenseResultPanel::SetReward() {
    progressObj->SetActive(false);
    objEmpty->SetActive(rewards.empty());
    scrollObj->SetActive(!rewards.empty());
    RewardInfoItem::ShowAll(RewardTotals::InOrder(RewardTotals::Sum(rewards)), itemTable, *scrollView);
    scrollView->contentPivot = Anchor::TOP;  // right below its heading
    scrollView->ResetPosition();
}

// Places count from 0, so the animation events 1 to 6 arrive here as 0 to 5.
void MineDefenseResultPanel::PlayKills(int place) {
    damageRankContainer->PlayAnimation(place);
}

void MineDefenseResultPanel::BeginCountdown() {
    // Cancelling first makes this a restart. Otherwise the earlier call would still close the
    // screen at its old time.
    CancelCall("ExitPanel");
    CallLater("ExitPanel", Table::Const("Mine_ResultWait"));
}

void MineDefenseResultPanel::ExitPanel() {
    Global::UI::Panel().LoadStageScene(false);
}

bool MineDefenseResultPanel::ActionAndroidBackButton() {
    ExitPanel();
    return true;
}

void MineDefenseResultPanel::OnClickOneMore() {
    // The countdown goes on while the question is open; only a yes starts it afresh.
    Global::UI::Panel().ShowPanel(
        App::UI::QuestionOpening{.title = "UI_MINE_RESULT_ISTANTCLEAR",
                                 .text = Text::Format(Util::UIText("UI_MINE_POPUP_RETRY"), lastWave),
                                 .yes = On(this, &Self::ReqObtainItem)});
}

void MineDefenseResultPanel::OnClickDisabled() {
    Global::UI::Panel().ShowError(Util::UIText("UI_MINE_POPUP_BUY_PREMIUM"));
}

// The busy mark between the two lists shows that the second is another one.
void MineDefenseResultPanel::ReqObtainItem() {
    constexpr float SECONDS_BETWEEN = 0.3f;
    BeginCountdown();
    const auto req = Make<MineRewardByTicket::Req>();
    req->idx = lastWave;
    // The answer may arrive after the screen has gone. What it brought is taken into the model
    // first, and only the drawing depends on the screen.
    const auto take = [self = Lease(this)](const MineRewardByTicket::Ack& ack) {
        App::Data::Take(ack);
        if (!self) return;
        // The new list replaces the old one instead of being added to it.
        self->rewards = ack.rewardList;
        self->SetOneMore();
        self->scrollObj->SetActive(false);
        self->progressObj->SetActive(true);
        self->CallLater("SetReward", SECONDS_BETWEEN);
    };
    Ask<MineRewardByTicket>(req, take, {.covered = true});
}
