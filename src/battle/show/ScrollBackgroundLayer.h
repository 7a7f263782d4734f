#pragma once

#include "engine/scene/Component.h"

// One sprite of a ScrollBackground. One that loops puts copies of itself beside and above it.
class ScrollBackgroundLayer : public Component {
    COMPONENT(ScrollBackgroundLayer, Component)

    float hDistanceBetweenBgs() const { return distance.x; }
    float vDistanceBetweenBgs() const { return distance.y; }

    void OnStart() override;

    bool loopHorizontal = false, loopVertical = false;
    bool isStatic = false;  // pinned to the camera; so is one whose factors are both 0
    float verticalParallaxFactor = 0, horizontalParallaxFactor = 0;

private:
    void AddCopy(Vec2 at);

    Vec2 distance;
};
