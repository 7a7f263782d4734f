#pragma once

#include "engine/scene/Component.h"

namespace App::Game {
class GameMode;
}
namespace App::Unit {
class GameUnit;
}

// The soul of a fallen unit, which flies in an arc to the shaman. Without a shaman it stays where it is.
class SoulAnimation : public Component {
    COMPONENT(SoulAnimation, Component)

    void Init(Lease<App::Game::GameMode> mode);
    // An arrival after this does nothing.
    void Release() { manager = nullptr; }

    Ref<Node> container;
    Vec3 dest{0, 1.5f, 0};  // from the shaman's feet
    float height = 7;

private:
    void SetRotateAnimation(float targetX);
    void OnCompleteMove(const Lease<App::Unit::GameUnit>& shaman);

    Lease<App::Game::GameMode> manager;
};
