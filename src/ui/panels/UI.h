#pragma once

#include "engine/base/Ref.h"

namespace App::Manager {

// Lets the panel manager hear of the player, the guild and the running mode. A scene's host binds it at its start,
// since each scene begins with no listeners; binding twice changes nothing.
class UI {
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
