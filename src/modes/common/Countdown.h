#pragma once

#include "engine/draw/Camera.h"

namespace App::Game {

// "3, 2, 1, go" is one long sound. It ends when the fight is held, and with the scene of that camera.
void PlayCountdown(const Ref<Camera>& camera);
void EndCountdown(const Ref<Camera>& camera);

}  // namespace App::Game
