/*
 * Gives tweens and clips one way to read and write a property of a node: a pair of plain
 * functions, which the lambdas can become because they capture nothing. The values for a single
 * coordinate go through the whole position. Written scales and turns go through the reading of a
 * Vec3, and a turn is corrected afterwards.
 */
#include "engine/motion/NodeValues.h"

#include "engine/draw/Renderer.h"
#include "engine/motion/Words.h"
#include "engine/scene/Node.h"

namespace NodeValues {

const NodeValue<Vec3> POSITION{[](Node& node) { return node.LocalPosition(); },
                               [](Node& node, Vec3 value) { node.SetLocalPosition(value); }};
const NodeValue<Vec3> WORLD_POSITION{[](Node& node) { return node.WorldPosition(); },
                                     [](Node& node, Vec3 value) { node.SetWorldPosition(value); }};
const NodeValue<Vec3> SCALE{[](Node& node) { return node.LocalScale(); },
                            [](Node& node, Vec3 value) { node.SetLocalScale(value); }};
const NodeValue<Vec3> ROTATION{[](Node& node) { return node.LocalRotation(); },
                               [](Node& node, Vec3 value) { node.SetLocalRotation(value); }};

// The setter reads the position afresh and replaces one coordinate, so X and Y can be changed side
// by side without undoing each other.
const NodeValue<float> X{[](Node& node) { return node.LocalPosition().x; },
                         [](Node& node, float x) { node.SetLocalPosition(node.LocalPosition().WithX(x)); }};
const NodeValue<float> Y{[](Node& node) { return node.LocalPosition().y; },
                         [](Node& node, float y) { node.SetLocalPosition(node.LocalPosition().WithY(y)); }};
const NodeValue<float> WORLD_X{[](Node& node) { return node.WorldPosition().x; },
                               [](Node& node, float x) { node.SetWorldPosition(node.WorldPosition().WithX(x)); }};
const NodeValue<float> WORLD_Y{[](Node& node) { return node.WorldPosition().y; },
                               [](Node& node, float y) { node.SetWorldPosition(node.WorldPosition().WithY(y)); }};
// Clamped because a curve may overshoot: a share of 1.1 on the way from 0 to 1 would otherwise
// give an alpha of 1.1.
const NodeValue<float> ALPHA{[](Node& node) { return node.alpha; },
                             [](Node& node, float alpha) { node.alpha = std::clamp(alpha, 0.f, 1.f); }};

const NodeValue<Color> TINT{[](Node& node) {
                                Ref<Renderer> renderer = node.Get<Renderer>();
                                return renderer ? renderer->tint : Color();
                            },
                            [](Node& node, Color colour) {
                                // Without a Renderer the colour is dropped silently, so setting a
                                // tint on such a node is no error.
                                if (Ref<Renderer> renderer = node.Get<Renderer>()) renderer->tint = colour;
                            }};

}  // namespace NodeValues

void ParseValue(std::string_view text, WrittenScale& scale) {
    ParseValue(text, scale.value);
}

void ParseValue(std::string_view text, WrittenTurn& turn) {
    ParseValue(text, turn.value);
    // A single number is a turn about z alone, so x and y are set back to 0 whatever the Vec3
    // reading put there: "90" becomes {0, 0, 90}.
    if (Words::Of(text).size() == 1) turn.value = {0, 0, turn.value.z};
}
