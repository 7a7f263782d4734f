/*
 * Runs the sliding reminder on the main screen. SetStep words it for the next step and Show slides
 * it in; for a step that is not yet due, a delayed Leave slides it out again. One tween serves
 * both directions, so isLeaving tells OnArrived which one has just ended.
 */
#include "screens/events/startdash/StartDashAlarmPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/TweenKinds.h"
#include "model/rules/StartDashSteps.h"
#include "model/user/User.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

DESCRIBE(StartDashAlarmPanel) {
    FIELD(labelMsg);
    METHOD(Init, Show, SetStep, Leave, OnClick);
}

using App::Data::StartDashSteps::State;
using App::Data::StartDashSteps::Step;

namespace {

// The next present on the map being played; none when all are fetched.
std::optional<Step> NextStep() {
    const auto steps = App::Data::StartDashSteps::Of(Global::Data::User().CurrentPlayingMapId());
    const size_t next = NextOf(steps);
    return next < steps.size() ? std::optional(steps[next]) : std::nullopt;
}

}  // namespace

void StartDashAlarmPanel::OnCreate() {
    slide = GetNode()->Get<MoveTween>();
    slide->onFinished.Add(On(this, &StartDashAlarmPanel::OnArrived));
}

void StartDashAlarmPanel::Init() {
    SetStep();
    const auto next = NextStep();
    // A step whose stage still lies ahead gets its text but does not slide in by itself.
    if (next && next->state != State::AHEAD) Show();
}

void StartDashAlarmPanel::SetStep() {
    const auto next = NextStep();
    if (!next) return GetNode()->SetActive(false);
    const char* key = next->state == State::DUE       ? "UI_START_DASH_TIP_GET"
                      : next->state == State::REACHED ? "UI_START_DASH_TIP_HOME"
                                                      : "UI_START_DASH_TIP_REACH";
    labelMsg->SetText(Text::Format(Util::UIText(key), next->row.Stage(), next->row.BannerDesc()));
}

void StartDashAlarmPanel::Show() {
    constexpr float SECONDS_SHOWN = 5;
    const auto next = NextStep();
    if (!next) return;
    // Must be cleared before the tween restarts, or its arrival would hide the node.
    isLeaving = false;
    GetNode()->SetActive(true);
    slide->Restart();
    // A timer left from an earlier Show would otherwise cut this one short. A due present sets no
    // new timer and stays.
    CancelCall("Leave");
    if (next->state != State::DUE) CallLater("Leave", SECONDS_SHOWN);
}

void StartDashAlarmPanel::Leave() {
    isLeaving = true;
    slide->PlayReverse();
}

void StartDashAlarmPanel::OnArrived() {
    if (isLeaving) GetNode()->SetActive(false);
}

void StartDashAlarmPanel::OnClick() {
    Global::UI::Panel().ShowPanel(App::Enum::UI_PANEL::STARTDASH_PANEL);
}
