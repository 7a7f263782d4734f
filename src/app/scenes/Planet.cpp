/*
 * Starts the scene by handing a fresh planet mode to StageScene::Host.
 */
#include "app/scenes/Planet.h"

#include "modes/Planet.h"

DESCRIBE(Planet) {}

void Planet::OnGameStart() {
    Host(Make<App::Game::Planet>(), "Planet");
}
