/*
 * Works out a panel's place in the drawing order and the part of its contents that shows. Order
 * and depth are found on each call by climbing the panels around it, so nothing needs updating
 * when the tree changes.
 */
#include "engine/draw/DrawPanel.h"

#include "engine/draw/Widget.h"
#include "engine/scene/Node.h"

DESCRIBE(DrawPanel) {
    FIELD(order, clip, soft, clipOffset);
}

int DrawPanel::SortingOrder() const {
    if (order) return *order;
    const Ref<DrawPanel> outer = Outer();
    return outer ? outer->SortingOrder() : 0;
}

int DrawPanel::Depth() const {
    const Ref<DrawPanel> outer = Outer();
    return OwnNode().depth + (outer ? outer->Depth() : 0);
}

void DrawPanel::SetDepth(int depth) {
    // Only the difference goes to the node: with 5 of its own and a sum of 15, asking for 20 makes
    // it 10.
    OwnNode().depth += depth - Depth();
}

Ref<DrawPanel> DrawPanel::Outer() const {
    const Ref<Node> parent = OwnNode().Parent();
    // The search starts at the parent, or the panel would find itself and the climb would never
    // end.
    return parent ? parent->GetAbove<DrawPanel>() : nullptr;
}

Rect DrawPanel::ClipRegion() const {
    return clipRegion ? *clipRegion : OwnNode().Box();
}

void DrawPanel::SetClipRegion(std::optional<Rect> region) {
    clipRegion = region;
    onClipMove();
}

void DrawPanel::SetClipOffset(Vec2 offset) {
    clipOffset = offset;
    onClipMove();
}

void DrawPanel::ScrollTo(Vec2 localPosition) {
    Node& node = OwnNode();
    const Vec2 distance = localPosition - node.LocalPosition().XY();
    node.SetLocalPosition({localPosition, node.LocalPosition().z});
    // The offset is in the node's own space, so the distance is turned back through its rotation
    // and scale. At scale 2, a move by 30 changes the offset by -15. The node has moved by then,
    // so listeners see both changes.
    SetClipOffset(clipOffset - node.LocalTransform().Inverse().Direction(distance));
}

void DrawPanel::ScrollBy(Vec2 distance) {
    ScrollTo(OwnNode().LocalPosition().XY() + distance);
}

Rect DrawPanel::VisibleBox() const {
    const Rect region = ClipRegion();
    return {region.min + clipOffset, region.max + clipOffset};
}

std::array<Vec3, 4> DrawPanel::WorldCorners() const {
    std::array<Vec3, 4> corners = CornersOf(VisibleBox());
    for (Vec3& corner : corners) corner = OwnNode().ToWorld(corner);
    return corners;
}
