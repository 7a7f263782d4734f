/*
 * Hosts the cave mode; on leaving, its items are removed and it is paused before ModeScene clears
 * the rest.
 */
#include "app/scenes/Cave.h"

#include "modes/cave/Cave.h"

DESCRIBE(Cave) {}

void Cave::Begin() {
    game = Play(Make<App::Game::Cave>());
    game->Init();
}

void Cave::OnLeave() {
    if (const auto left = std::exchange(game, nullptr)) {
        Guard("Cave.OnLeave", [&] {
            left->RemoveItems();
            left->SetModePause();
        });
    }
    ModeScene::OnLeave();
}
