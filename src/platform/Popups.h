#pragma once

#include <string>

#include "core/enums/POPUP_STATE.h"
#include "engine/base/Event.h"

// The message popups of the outside services, titled as notices. They wait for their turn here, so that none is
// lost with its scene.
namespace Platform::Popups {

using App::Enum::POPUP_STATE;

// The action runs once, however the popup is left: by its button or by the back key.
void Show(POPUP_STATE state, std::string text, Action action = nullptr);
// With a second button. The back key is the first.
void ShowChoice(std::string text, Action action, std::string otherText, Action other);
void ShowRetry(Action retry);
// Nothing that is still awaited matters any more: the busy panel ends.
void ShowQuit(POPUP_STATE state, std::string text);

// The busy panel.
void BeginBusy();
void EndBusy();

}  // namespace Platform::Popups
