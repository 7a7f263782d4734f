#pragma once

#include <optional>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/scene/Anchor.h"

class Node;

// A node's place as its template wrote it. Layout makes the node's size and position of it.
struct Placement {
    std::optional<Vec2> size;  // a side of 0: as large as the content there

    // Distances from the same edges of the parent's box.
    std::optional<float> left, right, top, bottom;

    // From the middle of the parent's box to the pivot.
    std::optional<float> x, y;

    std::optional<Anchor> pivot;
    bool safe = false;  // measured from the part of the parent that no notch covers
    Lease<Node> of;     // measured from this earlier sibling's box

    // Layout's own notes.
    bool laidOut = false;
    Rect measuredIn;            // the box that its edges were last measured from
    std::optional<Vec2> given;  // the position that came of it; forgotten with a change of parent
};
