#pragma once

#include <optional>

#include "engine/scene/Node.h"

// How much room things take.
namespace Bounds {

// The node's box in the space of another node.
Rect OfBox(const Node& node, const Node& space);

// Around all that is drawn, touched or has a written size, from the node down; none when there is nothing. What lies in
// a scroll view counts as that view's box.
std::optional<Rect> Of(const Node& node, const Node& space, Node::Search search = Node::SHOWN_ONLY);

// The same without the node itself, in its own space.
std::optional<Rect> OfChildren(const Node& node, Node::Search search = Node::SHOWN_ONLY);

}  // namespace Bounds
