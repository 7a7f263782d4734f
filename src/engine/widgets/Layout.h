#pragma once

#include <array>
#include <optional>

#include "engine/scene/Node.h"

// Makes sizes and positions of what templates wrote (docs/templates.md, "Layout"). All of it works on hidden nodes too.
// A node that was laid out once follows its parent's box by itself before the next drawing. On an axis without a
// written edge it keeps whatever distance code or a tween has moved it. Nodes made by code are left alone.
namespace Layout {

// So far a picture that covers the screen reaches over each of its edges, since screens may stand a unit aside.
inline constexpr float SPARE = 2;

// Lays out a new tree; on one that was laid out before, measures every edge from this node down again.
void Apply(Node& node);

// The node's content or its `placement` changed: measures it again, and what depends on its box.
void Refresh(Node& node);

// Writes the size as a template would; a side of 0 is open again.
void SetSize(Node& node, Vec2 size);
void SetWidth(Node& node, float width);
void SetHeight(Node& node, float height);

// Does now, from this node down, what would happen before the next drawing.
void Settle(Node& node);

// For grids and tables: gives a child its size. A side of the room is none where it is not known.
using Room = std::array<std::optional<float>, 2>;
void Measure(Node& node, Room room);

// Where the node stands in its parent if it is a panel that has not scrolled.
Vec2 RestPosition(const Node& node);
void SetRestPosition(Node& node, Vec2 position);

}  // namespace Layout
