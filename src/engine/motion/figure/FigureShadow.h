#pragma once

#include "engine/scene/Component.h"

class Canvas;
class Picture;

// The patch of shade on the node "shadow" of a figure in the world. The figure draws it, before itself.
class FigureShadow : public Component {
    COMPONENT(FigureShadow, Component)

    // `place` takes its node's space to the canvas's.
    void Draw(Canvas& canvas, const Affine& place, float strength);

    Color tint = Color::Bytes(0x2B, 0x16, 0x38, 64);
    Vec2 radius;

private:
    const Picture* oval = nullptr;
};
