/*
 * Makes the raid mode the running one and loads it immediately.
 */
#include "app/scenes/Raid.h"

#include "modes/raid/Raid.h"

DESCRIBE(Raid) {}

void Raid::Begin() {
    Play(Make<App::Game::Raid>())->Load();
}
