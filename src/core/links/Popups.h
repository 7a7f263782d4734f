#pragma once

#include <string>

#include "core/enums/POPUP_STATE.h"
#include "core/enums/UI_PANEL.h"
#include "engine/base/Event.h"
#include "engine/content/Texts.h"

// What the popups are opened with that every floor asks for.
namespace Core {

// A message, mostly with one button, for which Panels::ShowMessage is enough. The other ids that tell the player
// something take it too: Show(APPLICATION_QUIT, {MessageOpening{.text = "..."}}).
struct MessageOpening {
    static constexpr auto PANEL = App::Enum::UI_PANEL::POPUP_PANEL;

    App::Enum::POPUP_STATE state = App::Enum::POPUP_STATE::NORMAL;  // both look alike
    std::string title = Texts::OfKey("UI_ETC_140");                 // "Notice"
    std::string text;
    Action action;              // of the button
    bool actsByItself = false;  // after a minute; nothing but the action leads on
    bool hasFairy = false;
    std::string otherText;  // POPUP_PANEL only: a second button beside the first
    Action other;
};

// One line that goes by itself: Panels::ShowToast.
struct ToastOpening {
    static constexpr auto PANEL = App::Enum::UI_PANEL::SHORT_TIME_PANEL;

    std::string text;
};

}  // namespace Core
