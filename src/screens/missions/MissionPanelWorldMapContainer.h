#pragma once

#include "engine/scene/Node.h"

// The map below the pins. It follows the finger, glides to a point, and never shows what lies beyond its edges: in a
// high window it is larger.
class MissionPanelWorldMapContainer : public Component {
    COMPONENT(MissionPanelWorldMapContainer, Component)

    // `point` is a place of the map, which comes to the middle.
    void SetTargetPosition(Vec3 point);
    void OnDrag(Vec2 delta);

private:
    void OnFrame() override;
    void FillHeight();
    Vec3 Limited(Vec3 position) const;

    float strength = 36;
    std::optional<Vec3> target;
};

// Something on the map that takes touches of its own: a drag that begins there moves the map all the same.
class MissionPanelWorldMapDragContainer : public Component {
    COMPONENT(MissionPanelWorldMapDragContainer, Component)

private:
    void OnDrag(Vec2 delta);
};
