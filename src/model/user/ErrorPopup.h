#pragma once

#include <string>

#include "core/links/Application.h"
#include "core/links/Panels.h"
#include "net/protocol/Result.h"
#include "tables/texts/UIText.h"

namespace App::Data {

// Tells the player that a request failed; a result is the key of its own text. Nothing where the reload of the account
// tells it.
inline void ShowErrorPopup(const std::string& result) {
    const bool isUnknown = result == Net::Result::EXPIRED || result == Net::Result::UNREADABLE;
    if (isUnknown && Core::Application::Inst().IsReloading()) return;
    Core::Panels::Inst().ShowError(Util::ErrorText(result));
}

}  // namespace App::Data
