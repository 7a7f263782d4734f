#include "core/links/Panels.h"

#include "core/links/Popups.h"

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

}  // namespace Core
