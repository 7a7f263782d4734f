/*
 * Runs the power-saving screen: it lowers the frame rate, turns two cameras off and shows a few
 * status lines until the slider is pulled far enough. Init resets the widgets and starts the
 * repeated Refresh; saving itself begins when the opening animation has ended. OnFrame carries a
 * released slider to one of its ends, and the unlocked end calls EndPanel, which restores cameras
 * and frame rate before closing. The slide direction, slideUpDown, links the drag handler to that
 * movement.
 */
#include "screens/main/BlackoutPanel.h"

#include "battle/managers/Battle.h"
#include "core/links/Application.h"
#include "core/settings/GameOption.h"
#include "core/time/Culture.h"
#include "engine/base/Dice.h"
#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Loop.h"
#include "engine/system/Device.h"
#include "engine/widgets/Typewriter.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"
#include "ui/widgets/UISwipe.h"

DESCRIBE(BlackoutPanel) {
    FIELD(chargingObj, alarmObj, swipe, coinAnim, coinSprites, batterySprite, batteryChargingIcon, labelMapName,
          labelStage, labelGameState, labelBattery, labelDate, labelTime, labelTip, labelPvPTicket, labelDungeonTicket);
    METHOD(Refresh);
}

DESCRIBE(BlackoutPanelButtonEventListener) {
    FIELD(panel);
    METHOD(OnPress);
}

namespace {

constexpr int SAVING_FRAME_RATE = 30, USUAL_FRAME_RATE = 60;
constexpr int FULL_REFRESH_INTERVAL = 10, TIP_COUNT = 19;
constexpr float LOW_BATTERY = 0.15f;
constexpr float UNLOCK_ABOVE = 0.4f, SLIDE_SPEED = 3;
constexpr Color NORMAL_BATTERY{150 / 255.f, 150 / 255.f, 150 / 255.f, 1}, RED_BATTERY{1, 100 / 255.f, 100 / 255.f, 1};

std::string TicketLine(int count, bool isFull, int64_t next, int parts) {
    const std::string when = isFull ? Util::UIText("UI_ETC_067") : Util::ConvertSecToTimeString(next, parts);
    return Text::Format("{0} ({1})", count, when);
}

// Frame rate and both cameras change together, so each call with true needs one with false later.
// A battle mode must exist, as it is used without a test.
void SavePower(bool on) {
    Loop::SetFrameRate(on ? SAVING_FRAME_RATE : USUAL_FRAME_RATE);
    Global::UI::Panel().SetEnabledUICamera(!on);
    Global::Manager::Battle().Now()->SetEnabledMainCamera(!on);
}

}  // namespace

void BlackoutPanel::OnCreate() {
    swipe->onDragFinished.Add(On(this, &BlackoutPanel::OnUnlockSliderDragFinished));
}

void BlackoutPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    UpdateMainWidgetAnchors();
    bg->SetEnabled(true);
    // The last unlocking left the slider at 1, so it goes back to the start along with its
    // direction.
    slideUpDown = 0;
    swipe->SetEnabled(true);
    swipe->SetValue(0);
    swipe->Redraw();
    SetCoinAnim(true);
    Core::Application::Inst().StopBGM();
    // Zero makes the first Refresh a full one.
    timer = 0;
    UpdateGameState(false);
    CallRepeating("Refresh", 0, 1);
}

// The saving waits for the end of the animation, which would otherwise run at the reduced rate.
void BlackoutPanel::OpenAniEndEvent() {
    TSBasePanel::OpenAniEndEvent();
    SavePower(true);
    ConvertBackground();
    bg->SetEnabled(false);  // the camera's ground has its colour, and takes no drawing
}

void BlackoutPanel::EndPanel() {
    // Keeps a second call during closing from going through all this again.
    if (IsClosing()) return;
    SavePower(false);
    bg->SetEnabled(true);
    TSBasePanel::EndPanel();
}

void BlackoutPanel::Refresh() {
    if (!GetNode()->IsActive()) return;
    // The tip, battery and clock change on one call in ten: the full call sets 10 and counts down
    // to 9, the ninth call after it reaches 0, and the tenth is full again.
    if (timer < 1) {
        ConvertBackground();
        ShowTip();
        ShowBattery();
        ShowClock();
        timer = FULL_REFRESH_INTERVAL;
    }
    --timer;

    const auto& user = Global::Data::User();
    // Until the account is loaded, just the lines above that need no user data are filled.
    if (!user.IsLoaded()) return;
    labelMapName->SetText(Text::Format("<{0}>", user.CurrentMapName()));
    labelStage->SetText(std::to_string(user.Stage()));
    DisplayDungeonTicketAssetValue();
}

void BlackoutPanel::ShowTip() {
    // The range ends one past the last tip, giving energy_saving_tip1 to energy_saving_tip19.
    labelTip->SetText(Util::UIText(Text::Format("energy_saving_tip{0}", Dice::Looks().Below(1, TIP_COUNT + 1))));
    labelTip->GetNode()->Get<Typewriter>()->ResetToBeginning();
}

void BlackoutPanel::ShowBattery() {
    const Device::Battery battery = Device::Inst().ReadBattery();
    labelBattery->SetText(Text::Format("{0:0}%", battery.level * 100));
    batterySprite->SetFill(battery.level);
    batteryChargingIcon->SetFill(battery.level);
    chargingObj->SetActive(battery.charging);
    // The colour depends on the level alone, charging or not: 0.15 is still red, 0.16 is grey.
    labelBattery->tint = batterySprite->tint = battery.level <= LOW_BATTERY ? RED_BATTERY : NORMAL_BATTERY;
}

void BlackoutPanel::ShowClock() {
    const LocalTime now = LocalTime::DeviceNow();
    labelDate->SetText(GameOption::CurrentCultureInfo().LongDate(now));
    labelTime->SetText(now.ToString("HH:mm"));
}

void BlackoutPanel::DisplayDungeonTicketAssetValue() {
    const auto& keys = Global::UI::Data().Dungeon();
    const int next = keys.TicketRemain();
    labelDungeonTicket->SetText(TicketLine(keys.ticket(), next < 1, next, Util::HOURS_MINUTES_SECONDS));
}

void BlackoutPanel::DisplayPVPAssetInfo(PVP_STAT state, int64_t remain) {
    auto& tickets = *Global::Data::User().PvPTicket();
    // While the state is CHARGING the time is shown even when nothing remains; the full text needs
    // another state and less than one left.
    const bool isFull = state != PVP_STAT::CHARGING && remain < 1;
    labelPvPTicket->SetText(TicketLine(tickets.Count(), isFull, tickets.Remain(), Util::MINUTES_SECONDS));
}

void BlackoutPanel::UpdateGameState(bool isStuck) {
    const char* advice = Global::Notifier().IsWayHomeOpen() ? "energy_saving_stuck" : "energy_saving_stuck_early";
    labelGameState->SetText(isStuck ? Util::UIText(advice) : "");
    alarmObj->SetActive(isStuck);
}

void BlackoutPanel::SetCoinAnim(bool play) {
    coinAnim->SetEnabled(play);
    // At rest the last coin stays visible and the others are hidden.
    for (const Ref<Node>& coin : coinSprites) coin->SetActive(play || coin == coinSprites.back());
}

void BlackoutPanel::OnUnlockSliderDragFinished() {
    // A release while the bar already slides does not turn it round. From rest, 0.5 goes on to
    // unlock, while 0.4 or less slides back.
    if (slideUpDown == 0) slideUpDown = swipe->Value() > UNLOCK_ABOVE ? 1 : -1;
}

void BlackoutPanel::UpdateSwipe() {
    if (slideUpDown == 0) return;
    // The speed is in bar lengths per second: from 0.5 at 30 frames a second it gains 0.1 a frame
    // and unlocks after five. The last step may pass the end, so the value is set to exactly 1 or
    // 0.
    const float value = swipe->Value() + slideUpDown * SLIDE_SPEED * Time::Delta();
    const bool unlocked = slideUpDown > 0 && value > 0.999f, locked = slideUpDown < 0 && value < 0.001f;
    swipe->SetValue(unlocked ? 1 : locked ? 0 : value);
    if (unlocked || locked) slideUpDown = 0;
    if (unlocked) EndPanel();
}
