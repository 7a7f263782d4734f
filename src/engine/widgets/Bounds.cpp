/*
 * Unites the boxes of a tree's nodes in one common space. Gather and GatherChildren call each
 * other on the way down and multiply the transforms as they go, so each box is converted just
 * once. The result stays empty until the first box arrives, which tells "nothing there" from a box
 * of no size.
 */
#include "engine/widgets/Bounds.h"

#include "engine/draw/DrawPanel.h"
#include "engine/draw/Widget.h"
#include "engine/widgets/Arranger.h"

namespace {
bool TakesRoom(const Node& node) {
    // A sized node that shows nothing and takes no touch is a mere group: it adds no box, but its
    // children are still visited.
    return node.size != Vec2() && (node.touchable || node.placement.size || node.Get<Widget>() || node.Get<Arranger>());
}

void Include(std::optional<Rect>& bounds, const Rect& box) {
    bounds = bounds ? bounds->Union(box) : box;
}

void Gather(const Node& node, const Affine& toSpace, Node::Search search, std::optional<Rect>& bounds);

void GatherChildren(const Node& node, const Affine& toSpace, Node::Search search, std::optional<Rect>& bounds) {
    // Only children are tested for being shown. The node that the search starts from counts even
    // when it is hidden.
    for (const Ref<Node>& child : node.ChildrenView())
        if (child->IsActive() || search == Node::HIDDEN_TOO)
            Gather(*child, toSpace * child->LocalTransform(), search, bounds);
}

void Gather(const Node& node, const Affine& toSpace, Node::Search search, std::optional<Rect>& bounds) {
    // A clipping panel ends the descent, since its content, however long, shows only within the
    // visible box.
    if (const auto panel = node.Get<DrawPanel>(); panel && panel->clip)
        return Include(bounds, toSpace * panel->VisibleBox());
    if (TakesRoom(node)) Include(bounds, toSpace * node.Box());
    GatherChildren(node, toSpace, search, bounds);
}

Affine Between(const Node& node, const Node& space) {
    return &node == &space ? Affine() : space.WorldTransform().Inverse() * node.WorldTransform();
}
}  // namespace

Rect Bounds::OfBox(const Node& node, const Node& space) {
    return Between(node, space) * node.Box();
}

std::optional<Rect> Bounds::Of(const Node& node, const Node& space, Node::Search search) {
    std::optional<Rect> bounds;
    Gather(node, Between(node, space), search, bounds);
    return bounds;
}

std::optional<Rect> Bounds::OfChildren(const Node& node, Node::Search search) {
    std::optional<Rect> bounds;
    GatherChildren(node, {}, search, bounds);
    return bounds;
}
