#pragma once

#include "engine/draw/Camera.h"

namespace App::Game {

// "3, 2, 1, go" is one long sound. It ends with the scene of that camera, should somebody leave meanwhile.
void PlayCountdown(const Ref<Camera>& camera);

}  // namespace App::Game
