/*
 * Picks a tutorial lesson as a tip and shows its reward notice for a limited time. Init gathers
 * the lessons of the played map and picks one. CheckTipAlarm tells whether a tip is due, and
 * ShowTipAlarm notes the stage, so that the next one waits for another stretch of stages. From
 * then on OnPhysics moves the text and ends the display.
 */
#include "screens/help/TipAlarmPanel.h"

#include "core/links/RunningBattle.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "model/rules/TutorialMissions.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"

DESCRIBE(TipAlarmPanel) {
    FIELD(rewardShopIcon, rewardCommonIcon, rewardCharIcon, rewardLabel, rewardLabel_2, textClipPanel, tweenAni);
    FIELD(TextMoveSpeed, VisibleTime);
}

namespace {

using Global::Data::User;
using TBL::Data::CTutorial;
namespace Missions = App::Data::TutorialMissions;

constexpr int FIRST_LESSON = 1;

bool IsAhead(const CTutorial& row) {
    const Missions::Progress progress = Missions::ProgressOf(row);
    // The reward stage itself still counts: with enough returns, a player at stage 50 has a reward
    // at 50 ahead, but not one at 49.
    return progress.returns >= row.RewardConditionReborn() && row.RewardConditionStage() >= progress.stage;
}

bool IsAtHand(const CTutorial& row) {
    const Missions::Progress progress = Missions::ProgressOf(row);
    // Given the returns, a lesson that starts at stage 20 with its reward at 50 is at hand from 20
    // to 50, until it is claimed.
    return IsAhead(row) && progress.returns >= row.TutoConditionReborn() &&
           progress.stage >= row.TutoConditionStage() && !Missions::IsClaimed(row.Index());
}

bool IsDone(const CTutorial& row) {
    const Missions::Progress progress = Missions::ProgressOf(row);
    // At exactly the reward stage a lesson is both done and at hand, so it can be picked again
    // until it is claimed.
    return progress.returns >= row.TutoConditionReborn() && progress.stage >= row.RewardConditionStage();
}

const char* PresentIcon(const std::string& icon) {
    // The first match wins, so a name with both words gets the icon for "dia"; a name with neither
    // gets the last one.
    return Text::Contains(icon, "dia")     ? "icon_dia_01"
           : Text::Contains(icon, "honor") ? "icon_pcoin02"
                                           : "icon_sbox_a04";
}

}  // namespace

void TipAlarmPanel::Init() {
    // The list has to be there before a tip can be picked from it.
    SetTutorialByMapID();
    GetCurrentIndex();
    isVisible = isTextAniPlay = false;
    alarmPreStage = 0;
    GetNode()->SetActive(false);
}

void TipAlarmPanel::SetTutorialByMapID() {
    checktutoList.clear();
    for (const CTutorial row : Table::Reader().Tutorial.Values())
        if (Missions::IsOfPlayedMap(row) && IsAhead(row)) checktutoList.push_back(row);
    // Sorted by reward stage, so the first lesson at hand is the one whose reward comes soonest.
    std::ranges::stable_sort(checktutoList, {}, &CTutorial::RewardConditionStage);
}

void TipAlarmPanel::GetCurrentIndex() {
    auto tip = std::ranges::find_if(checktutoList, &IsAtHand);
    // With nothing at hand the first lesson steps in, if it is in the list. Otherwise the row is
    // left empty, which CheckTipAlarm and ShowTipAlarm test for.
    if (tip == checktutoList.end()) tip = std::ranges::find(checktutoList, FIRST_LESSON, &CTutorial::Index);
    tutorialTableInfo = tip == checktutoList.end() ? CTutorial() : *tip;
}

bool TipAlarmPanel::CheckTipAlarm() {
    if (tutorialTableInfo && IsDone(tutorialTableInfo)) GetCurrentIndex();
    if (!tutorialTableInfo) return false;

    const CTutorial& tip = tutorialTableInfo;
    if (Missions::ProgressOf(tip).returns < tip.TutoConditionReborn() || User().Stage() < tip.TutoConditionStage())
        return false;
    const int every = tip.TutoConditionDelay();
    // Whole division cuts the stages into stretches. With a delay of 10 and the last tip at stage
    // 12, stages 13 to 19 give 1 again and stay quiet, and stage 20 gives 2. A delay of 0 means no
    // tips and must be tested before dividing.
    return every != 0 && Core::RunningBattle::Inst().StageNo() / every != alarmPreStage / every;
}

void TipAlarmPanel::ShowTipAlarm() {
    if (!tutorialTableInfo) return;
    alarmPreStage = Core::RunningBattle::Inst().StageNo();
    deltaTime = 0;
    isVisible = true;
    GetNode()->SetActive(true);
    SetData();
    // An earlier HideTipAlarm may have left its callback here, which would switch the node off
    // when this forward run ends.
    tweenAni->onFinished.Clear();
    tweenAni->Restart();
}

void TipAlarmPanel::SetData() {
    const bool isHero = tutorialTableInfo.AtlasName() == "Atlas/Common/Character Icon";
    rewardShopIcon->GetNode()->SetActive(false);
    rewardCharIcon->GetNode()->SetActive(isHero);
    rewardCommonIcon->GetNode()->SetActive(!isHero);
    rewardCommonIcon->SetSpriteName(PresentIcon(tutorialTableInfo.Icon()));

    const std::string words = Util::UIText(tutorialTableInfo.RewardNotice());
    for (const Ref<Label>& label : {rewardLabel, rewardLabel_2}) label->SetText(words);
    // Measured after SetText, since the width depends on the new words.
    const float width = rewardLabel->Size().x, view = textClipPanel->VisibleBox().Size().x;
    isTextAniPlay = width > view;
    rewardLabel_2->GetNode()->SetActive(isTextAniPlay);
    // A short line stands in the middle, a long one begins at the edge.
    const float start = std::max(width, view) / 2;
    // In a view 200 wide, a line of 120 is placed at 100. A line of 300 is placed at 150 and its
    // copy at 450, one full width further on.
    rewardLabel->GetNode()->SetLocalPosition({start, 0, 0});
    rewardLabel_2->GetNode()->SetLocalPosition({start + width, 0, 0});
}

void TipAlarmPanel::OnPhysics() {
    if (!isVisible) return;
    deltaTime += Time::Delta();
    if (deltaTime > VisibleTime) return HideTipAlarm();
    if (isTextAniPlay) MoveText(TextMoveSpeed * Time::Delta());
}

// The line runs in two copies: one that has left the view goes behind the other.
void TipAlarmPanel::MoveText(float way) {
    const float width = rewardLabel->Size().x;
    for (const Ref<Label>& label : {rewardLabel, rewardLabel_2}) {
        Vec3 at = label->GetNode()->LocalPosition() - Vec3(way, 0, 0);
        // With a width of 300, a copy that gets to -152 moves on to 448. Adding two widths instead
        // of setting a fixed place keeps the overshoot, so the gap between the copies stays the
        // same.
        if (at.x <= -width / 2) at.x += 2 * width;
        label->GetNode()->SetLocalPosition(at);
    }
}

void TipAlarmPanel::HideTipAlarm() {
    // Stops the clock and the text at once, while the node stays active until the reversed tween
    // has finished.
    isVisible = false;
    tweenAni->onFinished.Set({this, [this] { GetNode()->SetActive(false); }});
    tweenAni->PlayReverse();
}
