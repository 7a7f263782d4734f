#pragma once

#include <optional>

#include "engine/scene/Component.h"

class Canvas;

// The base of all that is drawn. There are no materials: what one would do is done to these fields. Alpha that fades
// the children too, and the depth within a panel, are the node's.
class Renderer : public Component {
    COMPONENT(Renderer, Component)

    // Draws in the space of its node. It must leave the tree as it is.
    virtual void Draw(Canvas& canvas) = 0;

    // The part that lies `behind`.
    virtual void DrawBehind(Canvas& /*canvas*/) {}

    // Lays a colour over its shape: the flash of a hit. Strength 0 is none.
    void SetFillColour(Color colour, float strength) { fillColour = colour.WithAlpha(strength); }

    // Its own sorting order, else that of the panel it hangs in.
    int SortingOrder() const;

    Color tint;
    Color fillColour{1, 1, 1, 0};  // its alpha is the strength
    Vec2 textureOffset;            // in shares of the picture, which repeats
    Vec2 textureScale{1, 1};
    std::optional<int> order;

    // When set it stands in the draw list a second time, further back by this much z, for DrawBehind.
    std::optional<float> behind;

private:
    friend class DrawList;

    Affine lastPlace;  // on the screen, when it was last drawn
};
