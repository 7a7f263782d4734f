/*
 * Sizes set from code are written into the node's placement, one axis at a time by SetSide, and
 * Remeasure then refreshes the layout once for the whole change.
 */
#include "engine/draw/Widget.h"

#include "engine/scene/Node.h"
#include "engine/widgets/Layout.h"

DESCRIBE(Widget) {
    FIELD(tint2);
}

Vec2 Widget::Size() const {
    return OwnNode().size;
}

void Widget::SetSize(Vec2 size) {
    SetSide(0, size.x);
    SetSide(1, size.y);
    Remeasure();
}

void Widget::SetWidth(float width) {
    SetSide(0, width);
    Remeasure();
}

void Widget::SetHeight(float height) {
    SetSide(1, height);
    Remeasure();
}

Rect Widget::WorldBounds() const {
    return OwnNode().WorldTransform() * OwnNode().Box();
}

Widget::Gradient Widget::Ends() const {
    // The second tint falls back to the first, so both ends are equal unless `tint2` or `gradient`
    // is set.
    const Color top = tint.WithAlpha(1), bottom = tint2.value_or(top);
    return gradient ? Gradient{top * gradient->top, bottom * gradient->bottom} : Gradient{top, bottom};
}

void Widget::Remeasure() {
    if (GetNode()) Layout::Refresh(*GetNode());
}

// The other side stays as it is, although a picture with one side written would keep its shape.
void Widget::SetSide(int axis, float length) {
    constexpr float NEXT_TO_NOTHING = 1e-4f;  // a written 0 would mean "as large as the content"
    Node& node = OwnNode();
    Vec2 written = node.placement.size.value_or(Vec2());
    written[axis] = std::max(length, GrowsWithContent() ? 0 : NEXT_TO_NOTHING);
    const Placement& place = node.placement;
    const bool stretched = axis == 0 ? place.top && place.bottom : place.left && place.right;
    // The side that isn't written is fixed at its present length: setting the width of a 100 by 50
    // picture to 200 gives 200 by 50, not 200 by 100. A side stretched between two anchors is left
    // to them.
    if (written[!axis] == 0 && !stretched && !GrowsWithContent()) written[!axis] = node.size[!axis];
    node.placement.size = written;
}

std::array<Vec3, 4> CornersOf(const Rect& box) {
    return {box.min, Vec2(box.min.x, box.max.y), box.max, Vec2(box.max.x, box.min.y)};
}
