#pragma once

#include "engine/base/Geometry.h"

class Node;

// One of the things about a node that tweens and clips change.
template <class Value>
struct NodeValue {
    Value (*get)(Node&);
    void (*set)(Node&, Value);
};

namespace NodeValues {
extern const NodeValue<Vec3> POSITION, WORLD_POSITION, SCALE, ROTATION;
extern const NodeValue<float> X, Y, WORLD_X, WORLD_Y, ALPHA;
// The colour of what the node itself draws; white, and not to be changed, when it draws nothing.
extern const NodeValue<Color> TINT;
}  // namespace NodeValues

// A scale as templates write it: one number for all sides, two for x and y, or three.
struct WrittenScale {
    Vec3 value = Vec3::One();
};

// A turn as templates write it: one angle, or three.
struct WrittenTurn {
    Vec3 value;
};

void ParseValue(std::string_view text, WrittenScale& scale);
void ParseValue(std::string_view text, WrittenTurn& turn);
