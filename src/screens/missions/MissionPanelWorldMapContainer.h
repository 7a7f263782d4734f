#pragma once

#include "engine/scene/Node.h"

// The map below the pins. It follows the finger, glides to a point, and never shows what lies beyond its edges: in a
// high window it is larger. In a tall one it lies upright and fits.
class MissionPanelWorldMapContainer : public Component {
    COMPONENT(MissionPanelWorldMapContainer, Component)

    // `point` is a place of the map, which comes to the middle.
    void SetTargetPosition(Vec3 point);
    void OnDrag(Vec2 delta);

private:
    void OnCreate() override;
    void OnFrame() override;
    void FillHeight();
    Vec3 Limited(Vec3 position) const;

    float strength = 36;
    Vec2 lyingSize;
    std::optional<Vec3> target;
};

// Something on the map that takes touches of its own: a drag that begins there moves the map all the same.
class MissionPanelWorldMapDragContainer : public Component {
    COMPONENT(MissionPanelWorldMapDragContainer, Component)

private:
    void OnDrag(Vec2 delta);
};
