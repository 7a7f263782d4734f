#include "modes/common/WayHome.h"

#include "core/enums/POPUP_STATE.h"
#include "core/links/Panels.h"
#include "net/protocol/Result.h"
#include "tables/texts/UIText.h"

namespace App::Game {

void GoHomeBecause(const std::string& result) {
    if (result == Net::Result::EXPIRED) return;
    constexpr bool BY_ITSELF = true;  // after a minute
    Core::Panels::Inst().Show(Enum::UI_PANEL::POPUP_PANEL,
                              {Enum::POPUP_STATE::ERROR, Util::UIText("UI_ETC_140"), Util::ErrorText(result),
                               Action([] { Core::Panels::Inst().LoadStageScene(false); }), BY_ITSELF});
}

}  // namespace App::Game
