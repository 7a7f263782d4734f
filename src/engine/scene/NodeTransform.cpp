/*
 * Keeps a node's place in the flat x/y plane as an affine transform, with z carried beside it as
 * an offset and a factor. The local setters write their value and call MarkMoved, which marks the
 * node and those below it; UpdateWorld later rebuilds the cached world values from the parent's
 * and clears the mark. Setters in world terms turn the value into the parent's terms first and
 * then use the local ones.
 */
#include "engine/scene/Node.h"

namespace {
float DividedOr(float dividend, float divisor, float fallback) {
    return divisor != 0 ? dividend / divisor : fallback;
}
}  // namespace

void Node::SetLocalPosition(Vec3 value) {
    position = value;
    MarkMoved();
}

void Node::SetLocalRotation(Vec3 degrees) {
    rotation = degrees;
    MarkMoved();
}

void Node::SetLocalScale(Vec3 value) {
    scale = value;
    MarkMoved();
}

void Node::ResetLocal() {
    position = rotation = {};
    // Position and rotation were written directly above, so this setter must come last: it marks
    // the node as moved.
    SetLocalScale(Vec3::One());
}

void Node::SetWorldPosition(Vec3 value) {
    SetLocalPosition(parent ? parent->ToLocal(value) : value);
}

// World angles are plain sums along the parents: 30 under a parent at 45 reads as 75.
// SetWorldRotation relies on this when it subtracts.
Vec3 Node::WorldRotation() const {
    return parent ? parent->WorldRotation() + rotation : rotation;
}

Vec3 Node::WorldScale() const {
    return parent ? parent->WorldScale() * scale : scale;
}

void Node::SetWorldRotation(Vec3 degrees) {
    SetLocalRotation(parent ? degrees - parent->WorldRotation() : degrees);
}

Vec3 Node::ToWorld(Vec3 local) const {
    const Vec2 flat = WorldTransform() * local.XY();
    return {flat, worldZ + worldScaleZ * local.z};
}

Vec3 Node::ToLocal(Vec3 inWorld) const {
    const Vec2 flat = WorldTransform().Inverse() * inWorld.XY();
    // Under a z scale of 0 every z lands on worldZ and cannot be told apart, so the answer is 0.
    return {flat, DividedOr(inWorld.z - worldZ, worldScaleZ, 0)};
}

Affine Node::LocalTransform() const {
    Affine local = Affine::Stretch(scale.XY());
    if (rotation.z != 0) local = Affine::Rotation(rotation.z) * local;
    // A turn about x or y shows as a squeeze by its cosine: 60 degrees about y halves the width.
    if (rotation.x != 0 || rotation.y != 0)
        local = Affine::Stretch({std::cos(rotation.y * DEGREE), std::cos(rotation.x * DEGREE)}) * local;
    local.origin = position.XY();
    return local;
}

void Node::MarkMoved() {
    // Stops at a marked node, on the rule that everything below it is marked too.
    if (std::exchange(moved, true)) return;
    for (const Ref<Node>& child : children) child->MarkMoved();
}

void Node::UpdateWorld() const {
    world = parent ? parent->WorldTransform() * LocalTransform() : LocalTransform();
    // A parent at z 10 with z scale 2 puts a child at z 3 on 16.
    worldZ = parent ? parent->worldZ + parent->worldScaleZ * position.z : position.z;
    worldScaleZ = parent ? parent->worldScaleZ * scale.z : scale.z;
    moved = false;
}

// Finds the local turn and scale that look as before under the new parent. The angles about x and y stay as written;
// a mirror that must be undone goes into the x scale.
void Node::KeepWorldPlacement(const Affine& before, Vec3 positionBefore, Vec3 scaleBefore) {
    SetWorldPosition(positionBefore);
    const Affine tilt = Affine::Stretch({std::cos(rotation.y * DEGREE), std::cos(rotation.x * DEGREE)});
    const Affine local = ((parent ? parent->WorldTransform() : Affine()) * tilt).Inverse() * before;
    const float area = local.xAxis.x * local.yAxis.y - local.yAxis.x * local.xAxis.y;
    // A flat or non-finite result has no usable angle or scale, so rotation and scale stay; the
    // position is already set.
    if (!std::isnormal(area)) return;

    const float height = std::copysign(local.yAxis.Length(), scale.y);
    const Vec2 up = local.yAxis / height;
    // With a y axis of (-2, 0) and a positive y scale, height is 2 and the angle 90. An area of -6
    // then gives an x scale of -3.
    rotation.z = std::atan2(-up.x, up.y) / DEGREE;
    SetLocalScale({area / height, height, DividedOr(scaleBefore.z, parent ? parent->WorldScale().z : 1, scale.z)});
}
