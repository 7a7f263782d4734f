/*
 * Hosts the mine and turns touches into knocks at the stone while the mode's touch bonus is on.
 */
#include "app/scenes/MineDefence.h"

#include "engine/draw/Camera.h"
#include "engine/widgets/Input.h"
#include "modes/mine/MineDefence.h"

DESCRIBE(MineDefence) {}

void MineDefence::Begin() {
    const auto mode = Play(Make<App::Game::MineDefence>());
    game = mode;
    mode->Init();
}

void MineDefence::OnMouseDown() {
    constexpr float FIELD_BOTTOM = -2.3f;
    const Ref<Camera> camera = Camera::Main();
    if (!game || !game->IsBeginTouchBonusMode() || !camera || game->IsPause()) return;
    // Measured in world units: y = -2 knocks, y = -3 does not.
    if (camera->ScreenToWorld(Input::Pointer()).y >= FIELD_BOTTOM) game->StoneTouch();
}
