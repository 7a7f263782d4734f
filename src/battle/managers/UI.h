#pragma once

#include "engine/base/Event.h"

namespace App::Manager {

// Binds the events of the player, the guild and the running mode to the panel manager's PanelRelays. Each call takes
// the place of the one before, so nothing is heard twice.
class UI : public Object {
public:
    // The player's and the guild's events.
    void SetMode();

    // The wallet alone, for the sleep scene.
    void SetAssetMode();

    // The events of the mode that runs now.
    void SetBattleEvt();
};

}  // namespace App::Manager

namespace Global::Manager {
App::Manager::UI& UI();
}
