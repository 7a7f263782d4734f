/*
 * Writes the ribbon's labels and plays the jump between stages. UpdateInfo is the normal path: it
 * shows a stage, works out from the previous one whether the party was thrown back, renews the
 * goal and ends any jump. StartWarp begins the jump as a routine that reveals a title and counts
 * up, and leaves its result on screen until UpdateInfo or Init calls EndWarp. shownStage and
 * lostStage carry the history from one update to the next and feed the goal text.
 */
#include "screens/main/groups/MainPanelStageInfoGroup.h"

#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/widgets/TableLayout.h"
#include "engine/widgets/Typewriter.h"
#include "model/user/User.h"
#include "screens/main/groups/NextGoal.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(MainPanelStageInfoGroup) {
    FIELD(mainContainer, warpSet, antiMacroSet, fxPivot, tableCurrent, tableMaxRecord, labelMapName, labelCurrentStage,
          labelMaxRecordTitle, labelMaxRecord, labelGoal, labelJump, labelJumpStage, labelCurrentStage1,
          labelCurrentStage2);
}

namespace {

constexpr float TITLE_SECONDS = 1, COUNT_SECONDS = 1;

// In these hours the stage is written so that a macro cannot read it.
bool IsAntiMacroHour() {
    // The end hour is excluded and the window must lie within one day: 1 and 6 cover 01:00 to
    // 05:59, while a begin later than the end matches no hour.
    const int hour = Global::Utils().ToLocalTime().Hour();
    return hour >= Table::Const("AntiMacro_Begin") && hour < Table::Const("AntiMacro_End");
}

}  // namespace

void MainPanelStageInfoGroup::Init() {
    if (!fxWarp) fxWarp = Make<ZYUIPartclePlay>(fxPivot, "Effects/UI/eff_UI_rush");
    labelMapName->SetText(Text::Format("<{0}>", Global::Data::User().CurrentMapName()));
    tableCurrent->Reposition();
    EndWarp();
    SetMaxStage();
}

void MainPanelStageInfoGroup::SetMaxStage() {
    // This baseline stands still while MaxLv() may grow, which is what lets UpdateInfo count the
    // stages gained since.
    originMaxStage = Global::Data::User().MaxLv();
}

void MainPanelStageInfoGroup::UpdateInfo(int stage) {
    const bool night = IsAntiMacroHour();
    antiMacroSet->SetActive(night);
    labelCurrentStage->GetNode()->SetActive(!night);
    for (const Ref<Label>& label : {labelCurrentStage, labelCurrentStage1, labelCurrentStage2})
        label->SetText(std::to_string(stage));
    tableCurrent->Reposition();
    const int before = std::exchange(shownStage, stage);
    if (before < stage) Tweens::PunchScale(labelCurrentStage->GetNode(), Vec3::All(0.4f), 0.5f, 4);
    // One stage back counts as a defeat. Going from 120 to 119 sets lostStage to 120; returning to
    // 120 keeps it, and reaching 121 clears it. A longer jump to any other stage clears it too,
    // and showing the same stage again changes nothing.
    if (stage == before - 1)
        lostStage = before;
    else if (stage != before && stage != lostStage)
        lostStage = 0;

    // With a baseline of 500, stage 503 shows + 3 in the title and leaves the record label empty;
    // stage 500 or less shows the record itself.
    const int beyond = stage - originMaxStage;
    labelMaxRecordTitle->SetText(
        beyond > 0 ? Text::Format(Util::UIText("UI_REFRESH_BEST_STAGE_TEXT", "기록 갱신 중 (+ {0})"), beyond)
                   : Util::UIText("UI_BEST_STAGE_TEXT", "최고 기록 :"));
    labelMaxRecord->SetText(beyond > 0 ? "" : std::to_string(Global::Data::User().MaxLv()));
    ShowGoal();
    EndWarp();
}

void MainPanelStageInfoGroup::ShowGoal() {
    labelGoal->SetText(NextGoalText(shownStage, lostStage));
    tableMaxRecord->Reposition();
}

void MainPanelStageInfoGroup::StartWarp(int stages) {
    const Ref<MoveTween> drop = mainContainer->Get<MoveTween>();
    drop->Restart();
    warp.Stop();
    // The wait equals the length of the container's tween, so the title appears when that movement
    // is over.
    warp = Start(WarpProcess(stages, drop->duration));
}

// targetStage is the number of stages jumped, as StartWarp passes it, not the stage arrived at.
Routine MainPanelStageInfoGroup::WarpProcess(int targetStage, float wait) {
    co_await Wait::Seconds(wait);
    warpSet->SetActive(true);
    labelJumpStage->SetText("");
    fxWarp->Play();
    labelJump->SetText(Util::UIText("UI_STAGE_WARP"));
    labelJump->GetNode()->Get<Typewriter>()->ResetToBeginning();
    co_await Wait::Seconds(TITLE_SECONDS);

    labelJumpStage->GetNode()->Get<ScaleTween>()->Restart();
    // The loop stops short of the full second, so the exact number is set after it. Half way
    // through, a jump of 200 shows about 100.
    for (float elapsed = 0; elapsed + Time::PHYSICS_STEP <= COUNT_SECONDS; elapsed += Time::PHYSICS_STEP) {
        labelJumpStage->SetText(std::to_string(ToInt(targetStage * elapsed / COUNT_SECONDS)));
        co_await Wait::Physics();
    }
    labelJumpStage->SetText(std::to_string(targetStage));
    SettleCounter();
}

// A tween stopped midway would leave the number at an odd size, so the scale is put back by hand.
void MainPanelStageInfoGroup::SettleCounter() {
    labelJumpStage->GetNode()->Get<ScaleTween>()->SetEnabled(false);
    labelJumpStage->GetNode()->SetLocalScale(Vec3::One());
}

void MainPanelStageInfoGroup::OnEndWarpProcess() {
    UpdateInfo(Global::Data::User().Stage());
}

void MainPanelStageInfoGroup::EndWarp() {
    // The routine stops first; otherwise it could go on to show warpSet again after it has been
    // hidden here.
    warp.Stop();
    if (fxWarp) fxWarp->Stop();
    SettleCounter();
    warpSet->SetActive(false);
    mainContainer->Get<MoveTween>()->SetEnabled(false);
    mainContainer->SetLocalPosition({});
}
