#pragma once

#include <array>
#include <optional>

#include "engine/scene/Component.h"

// A drawing layer: all below it is drawn and touched at its sorting order and depth, and may be cut at its box. Clips
// of the panels around it hold too. It may be added and destroyed at any time; what it holds follows at once.
class DrawPanel : public Component {
    COMPONENT(DrawPanel, Component)

    // The panel's own, else that of the panel around it.
    int SortingOrder() const;

    // The node's depth counts from the panel around it; this is the sum.
    int Depth() const;
    void SetDepth(int depth);

    // The nearest panel above this one's node.
    Ref<DrawPanel> Outer() const;

    // The area that shows, before the offset: the node's box until code sets another.
    Rect ClipRegion() const;
    void SetClipRegion(std::optional<Rect> region);

    Vec2 ClipOffset() const { return clipOffset; }
    void SetClipOffset(Vec2 offset);

    // Moves the node and the offset against it: the contents scroll, the visible area stays where it is.
    void ScrollTo(Vec2 localPosition);
    void ScrollBy(Vec2 distance);

    // Region and offset together, in the space of the node.
    Rect VisibleBox() const;

    // Of the visible area: bottom left, top left, top right, bottom right.
    std::array<Vec3, 4> WorldCorners() const;

    void OnDestroy() override { onClipMove.Clear(); }

    std::optional<int> order;
    bool clip = false;
    Vec2 soft;  // over this width the edges run out
    struct {
        bool left = true, right = true, bottom = true, top = true;
    } runsOut;  // of a list only those behind which something is hidden

    // Raised once at every write of region or offset.
    Event<> onClipMove;

private:
    std::optional<Rect> clipRegion;
    Vec2 clipOffset;
};
