/*
 * Turns short calls for messages, errors and toasts into openings whose PANEL tells Panels::Show
 * which screen to open, and pairs the refusal toast with its sound.
 */
#include "core/links/Panels.h"

#include "core/links/Popups.h"
#include "core/links/Refusal.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"

namespace Core {

void Panels::ShowMessage(const std::string& text, Action action) {
    Show(MessageOpening{.text = text, .action = std::move(action)});
}

void Panels::ShowError(const std::string& text, Action action) {
    Show(MessageOpening{.state = App::Enum::POPUP_STATE::ERROR, .text = text, .action = std::move(action)});
}

void Panels::ShowToast(const std::string& text) {
    Show(ToastOpening{text});
}

void PlayRefusal() {
    constexpr float VOLUME = 0.3f;
    GameOption::PlayEffect(Audio::Clip("Sound/ui_deny"), VOLUME);
}

void Refuse(const std::string& why) {
    // The sound is asked for even when another open toast makes ShowToast drop this one.
    PlayRefusal();
    Panels::Inst().ShowToast(why);
}

}  // namespace Core
