/*
 * Starts the scene by handing a fresh scenario mode to StageScene::Host.
 */
#include "app/scenes/Scenario.h"

#include "modes/Scenario.h"

DESCRIBE(Scenario) {}

void Scenario::OnGameStart() {
    Host(Make<App::Game::Scenario>(), "Scenario");
}
