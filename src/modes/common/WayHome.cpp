/*
 * Shows the error text of a refused request in a popup whose action loads the stage scene. An
 * expired result returns first, with neither popup nor change of scene.
 */
#include "modes/common/WayHome.h"

#include "core/links/Panels.h"
#include "core/links/Popups.h"
#include "net/protocol/Result.h"
#include "tables/texts/UIText.h"

namespace App::Game {

void GoHomeBecause(const std::string& result) {
    if (result == Net::Result::EXPIRED) return;
    Core::Panels::Inst().Show(Core::MessageOpening{.state = Enum::POPUP_STATE::ERROR,
                                                   .text = Util::ErrorText(result),
                                                   .action = [] { Core::Panels::Inst().LoadStageScene(false); },
                                                   .actsByItself = true});
}

}  // namespace App::Game
