#pragma once

#include <vector>

#include "engine/scene/Component.h"

class ScrollBackgroundLayer;

// Moves the layers that are its children: along each axis they follow the battle camera, or else drift.
class ScrollBackground : public Component {
    COMPONENT(ScrollBackground, Component)

    void OnStart() override;
    void OnFrame() override;

    bool cameraCanMoveHorizontally = false;
    float horizontalSpeed = 0;
    bool cameraCanMoveVertically = false;
    float verticalSpeed = 0;

private:
    void Move(const ScrollBackgroundLayer& layer, Vec3 camera, Vec3 cameraMove) const;

    std::vector<Lease<ScrollBackgroundLayer>> bgLayers;
    Vec3 prevCamPos;
};
