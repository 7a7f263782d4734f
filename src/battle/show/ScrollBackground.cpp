/*
 * Moves background layers with the camera or by time. OnStart collects the children and the
 * camera's position. In each frame OnFrame works out the camera's move since the last one, Move
 * shifts the layers by it, and Wrap sets a looping layer back by one repeat.
 */
#include "battle/show/ScrollBackground.h"

#include "battle/show/ScrollBackgroundLayer.h"
#include "engine/base/Time.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"

DESCRIBE(ScrollBackground) {
    FIELD(cameraCanMoveHorizontally, horizontalSpeed, cameraCanMoveVertically, verticalSpeed);
}

namespace {

// Shifts a looping layer by one repeat along an axis, when it is about to run out.
void Wrap(Node& layer, int axis, float distance, bool follows, Vec3 camera) {
    const float beyond = follows ? (camera - layer.WorldPosition()).XY()[axis] : -layer.LocalPosition().XY()[axis];
    const float span = follows ? distance * layer.WorldScale().XY()[axis] : distance;
    Vec2 shift;
    // A drifting layer with a repeat of 10 that stands at -10.2 has a beyond of 10.2 and goes to
    // -0.2; one at 0.3 goes to -9.7.
    shift[axis] = beyond < 0 ? -distance : beyond > span ? distance : 0;
    layer.SetLocalPosition(layer.LocalPosition() + shift);
}

Vec3 CameraPosition() {
    const Ref<Camera> camera = Camera::Main();
    return camera ? camera->OwnNode().WorldPosition() : Vec3();
}

}  // namespace

void ScrollBackground::OnStart() {
    prevCamPos = CameraPosition();
    for (const Ref<Node>& child : OwnNode().ChildrenView()) bgLayers.push_back(child->Get<ScrollBackgroundLayer>());
}

void ScrollBackground::OnFrame() {
    // Returning before the exchange keeps prevCamPos, so a camera move made while time stands
    // still is caught up in the next running frame.
    if (Time::Delta() == 0) return;
    const Vec3 camera = CameraPosition(), cameraMove = camera - std::exchange(prevCamPos, camera);
    for (const Lease<ScrollBackgroundLayer>& layer : bgLayers)
        if (layer) Move(*layer, camera, cameraMove);
}

void ScrollBackground::Move(const ScrollBackgroundLayer& layer, Vec3 camera, Vec3 cameraMove) const {
    Node& node = layer.OwnNode();
    if (layer.isStatic) return node.SetWorldPosition(camera.WithZ(0));

    const float h = layer.horizontalParallaxFactor, v = layer.verticalParallaxFactor, seconds = Time::Delta();
    // On an axis that follows the camera a factor of 1 means no shift, on one that drifts a factor
    // of 0 does. A factor of 0.5, a speed of 2 and 0.1 seconds give a drift of -0.1 in x.
    node.Translate({cameraCanMoveHorizontally ? -0.5f * cameraMove.x * (1 - h) : -seconds * h * horizontalSpeed,
                    cameraCanMoveVertically ? cameraMove.y * (1 - v) : seconds * v * verticalSpeed});
    if (layer.loopHorizontal) Wrap(node, 0, layer.hDistanceBetweenBgs(), cameraCanMoveHorizontally, camera);
    if (layer.loopVertical) Wrap(node, 1, layer.vDistanceBetweenBgs(), cameraCanMoveVertically, camera);
}
