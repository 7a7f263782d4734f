/*
 * Hosts a duel: the arena is shown at once, but the mode loads only after the server has answered
 * the start request without an error.
 */
#include "app/scenes/PvP.h"

#include "model/user/User.h"
#include "modes/common/WayHome.h"
#include "modes/pvp/PvP.h"
#include "ui/panels/Panel.h"

DESCRIBE(PvP) {}

void PvP::Begin() {
    const auto mode = Play(Make<App::Game::PvP>());
    App::Data::User& user = Global::Data::User();
    if (!user.pvpNext) throw GameError("There is no opponent");
    mode->ShowArena();
    Global::UI::Panel().ShowSmallConnectingPanel();
    // The answer comes after Begin has returned, so the load needs an Attempt of its own.
    user.PvPGameStart({this, [this, mode](const std::exception* error) {
                           Global::UI::Panel().EndSmallConnectingPanel();
                           if (!error) return Attempt([&] { mode->Load(); });
                           App::Game::GoHomeBecause(error->what());
                       }});
}
