#pragma once

#include "engine/scene/Component.h"

// A transition effect that calls back once: when its animation ends, or after 2.5 seconds.
class PlanetTransition : public Component {
    COMPONENT(PlanetTransition, Component)

    void SetTransition(Action then);
    // For the last key of its clip.
    void OnCompleteAnimation();

private:
    Routine CallBackLater();

    Action callback;
};
