/*
 * Hosts a new capsule kingdom mode and has it load itself.
 */
#include "app/scenes/CapsuleKingdom.h"

#include "modes/kingdom/CapsuleKingdom.h"

DESCRIBE(CapsuleKingdom) {}

void CapsuleKingdom::Begin() {
    Play(Make<App::Game::CapsuleKingdom>())->Load();
}
