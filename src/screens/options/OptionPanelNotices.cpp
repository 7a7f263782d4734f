// What may reach the player while the game is closed: the publisher's news, by day and at night, and the party's own
// reminders.
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "model/rules/QuietHours.h"
#include "model/user/User.h"
#include "model/user/Zone.h"
#include "platform/manager/VRELManager.h"
#include "screens/options/OptionPanel.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

namespace {

using Global::Data::User;

constexpr float PALE = 0.5f;  // what needs the news to be on

// The law wants the date of each change to be shown.
void Toast(const char* key) {
    const std::string today = Global::Utils().ToLocalTime().ToString("yyyy.MM.dd");
    Global::UI::Panel().ShowToast(Text::Format(Util::UIText(key), today));
}

bool IsToastOpen() {
    return Global::UI::Panel().IsOpen(App::Enum::UI_PANEL::SHORT_TIME_PANEL);
}

}  // namespace

void OptionPanel::ClickPushBtn() {
    if (IsToastOpen()) return;
    const bool on = !isNoticePush;
    Toast(on ? "UI_NOTICE_NOTI_ON" : "UI_NOTICE_NOTI_OFF");
    if (!on) VRELManager::shared()->unregisterLocalPushAll();
    SendConsent(on, on && isNightPush);
}

void OptionPanel::ClickNightPushBtn() {
    if (IsToastOpen() || !isNoticePush) return;
    const bool on = !isNightPush;
    Toast(on ? "UI_NIGHT_NOTI_ON" : "UI_NIGHT_NOTI_OFF");
    if (!on && App::Data::IsNight(Global::Utils().Secs())) VRELManager::shared()->unregisterLocalPushAll();
    SendConsent(isNoticePush, on);
}

void OptionPanel::ClickLocalPushBtn() {
    if (IsToastOpen() || !isNoticePush) return;
    int& reminders = User().Option()->_p;
    reminders = reminders == 0;
    Toast(reminders ? "UI_GAME_NOTICE_NOTI_ON" : "UI_GAME_NOTICE_NOTI_OFF");
    if (!reminders) VRELManager::shared()->unregisterLocalPushAll();
    ApplyOption();
    ShowReminders();
}

// The rows show what the publisher has agreed to, so a failure leaves them as they were.
void OptionPanel::SendConsent(bool byDay, bool atNight) {
    VRELManager::shared()->setRemotePush(byDay, atNight, On(this, &Self::onVRELManagerGetRemotePush));
}

void OptionPanel::onVRELManagerGetRemotePush(bool success, const std::string&, const vrel::RemotePush& consent) {
    if (!success) return;
    Global::Info().IsGamePush = isNoticePush = consent.isAgreeNotice;
    Global::Info().IsNightPush = isNightPush = consent.isAgreeNight;
    ShowConsent();
    if (!isNoticePush) EndReminders();
}

void OptionPanel::ShowConsent() {
    optionList[PUSH].prefab->SetActive(true);
    optionList[PUSH].SetState(isNoticePush);
    optionList[NIGHT_PUSH].prefab->SetActive(Util::GetGlobalZoneID() == App::Data::QUIET_ZONE);
    optionList[NIGHT_PUSH].SetState(isNightPush);
    for (const auto item : {NIGHT_PUSH, GAME_PUSH}) optionList[item].prefab->alpha = isNoticePush ? 1 : PALE;
}

// Reminders need the consent to the news. While nobody knows of it, they stay as the player has chosen.
void OptionPanel::EndReminders() {
    int& reminders = User().Option()->_p;
    if (std::exchange(reminders, 0) == 1) ApplyOption();
    ShowReminders();
}

void OptionPanel::ShowReminders() {
    optionList[GAME_PUSH].SetState(User().Option()->_p == 1);
}
