#pragma once

#include "engine/scene/Node.h"

// Making things cover the screen, whatever its shape.
namespace ScreenFit {

inline constexpr float PAD = 5;

// The size, in the node's space, that covers the nearest drawing panel, with so much to spare.
Vec2 SizeFor(const Node& node, float pad = PAD);
// How much larger a window of that width stands on a screen higher than 16:9: it keeps its share of the height, as long
// as the screen is wide enough.
float GrowthOf(float width);
// Enlarges a node that covers the screen, for a window of that width in it. What is anchored to its edges stays on the
// screen: the larger it is drawn, the fewer units it has.
void Grow(Node& cover, float width);
// Makes a page as high as the screen, but no higher than it is useful.
void LimitHeight(Node& page);
// Beside a notch no frame may let the battle shine through.
void MakeOpaqueBesideNotch(const Ref<Node>& frames);

}  // namespace ScreenFit
