#pragma once

#include <vector>

#include "engine/draw/Canvas.h"
#include "engine/draw/Renderer.h"

// A ribbon of its tint along the way that its node has lately come. Hiding it clears it.
class Trail : public Renderer {
    COMPONENT(Trail, Renderer)

    void Clear() { marks.clear(); }

    void OnLateFrame() override;
    void OnDisable() override { Clear(); }
    void Draw(Canvas& canvas) override;

    float time = 0.3f;                      // seconds that a place stays on it; 0 for a frame clears it
    float startWidth = 0.3f, endWidth = 0;  // at the node and at the far end, in the node's units
    Color endTint{1, 1, 1, 0};              // times the tint, at the far end

private:
    struct Mark {
        Vec2 place;  // in the world
        double time;
    };

    std::vector<Mark> marks;  // oldest first
    std::vector<MeshVertex> vertices;
    std::vector<int> indices;
};
