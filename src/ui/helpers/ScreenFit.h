#pragma once

#include "engine/scene/Node.h"

// Making things cover the screen, whatever its shape.
namespace ScreenFit {

inline constexpr float PAD = 5;

// The size, in the node's space, that covers the nearest drawing panel, with so much to spare.
Vec2 SizeFor(const Node& node, float pad = PAD);
// Beside a notch no frame may let the battle shine through.
void MakeOpaqueBesideNotch(const Ref<Node>& frames);

}  // namespace ScreenFit
