/*
 * Opens the event window unasked when it has not yet done so since login, the stored time has
 * passed and the player's ScenarioReborn count is at least 1.
 */
#include "screens/events/EventPopupRule.h"

#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/system/Prefs.h"
#include "model/user/User.h"
#include "net/connection/ServerNotices.h"
#include "ui/panels/Panel.h"

namespace EventUtil {
namespace {

// Whether the window may still open by itself: once after each login.
struct AutomaticWindow : Object {
    AutomaticWindow() {
        App::Net::ServerNotices::Inst().LoggedIn.Add(this, [this] { enabled = true; });
    }
    bool enabled = true;
};

}  // namespace

void ShowEventPopupConditionally(const Action& periodAction) {
    using enum App::Enum::UI_PANEL;
    bool& enabled = Service<AutomaticWindow>().enabled;
    if (!enabled) return;

    const std::string key = "NEXT_SHOW_EVENT_TIME" + Global::Data::User().Uid();
    // A time that is missing or is no number counts as 0, so the window is due at once.
    const bool due = TryParseInt64(Prefs::GetString(key)).value_or(0) <= Global::Utils().Secs();
    if (!due || Global::Data::User().ScenarioReborn()->count < 1) return periodAction();

    App::UI::Panel& panels = Global::UI::Panel();
    // With either window open neither the popup nor `periodAction` comes, and `enabled` stays true
    // for a later call.
    if (panels.IsOpen(RETRUNED_PANEL) || panels.IsOpen(EVENT_PANEL)) return;
    enabled = false;
    panels.ShowPanel(EVENT_PANEL);
    // Opened at 15:00, it stores 0:00 of the next day, under this user's own key.
    Prefs::SetString(key, Text::Of(Global::CUtils::ToSecs(Global::Utils().ToLocalTime().Date().AddDays(1))));
}

}  // namespace EventUtil
