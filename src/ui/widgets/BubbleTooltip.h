#pragma once

#include <string>

#include "engine/scene/Component.h"

class Label;

// A speech bubble that fits its text and steps aside from the edges of the panel it hangs in.
class BubbleTooltip : public Component {
    COMPONENT(BubbleTooltip, Component)

    // `pos` and `bgSize` are the place and size of what it explains, in the space of the bubble's parent.
    void ShowMessage(const std::string& text, const Ref<Node>& target, Vec3 pos, Vec2 bgSize);

    Lease<Node> Target;
    float objectWidth = 0, objectHeight = 0;
    Vec3 Pos1, Pos2;  // the height of what it explains, and half a unit below

    // Kept for whoever shows it; the bubble does not go by them.
    Vec3 Position;
    float Height = 0, Width = 0;
    bool IsAdjustHeight = false;

private:
    Rect Room() const;

    Ref<Label> label;
    Ref<Node> bubble;
};
