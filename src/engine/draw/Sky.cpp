/*
 * Keeps its node at the main camera's x and scales it evenly, never below 1, to span the view's
 * width and reach its top, measured from the node's place.
 */
#include "engine/draw/Sky.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"

DESCRIBE(Sky) {}

void Sky::OnLateFrame() {
    const Ref<Camera> camera = Camera::Main();
    Node& node = OwnNode();
    if (!camera || node.Box().IsEmpty()) return;
    const Vec3 eye = camera->ViewCentre(), place = node.WorldPosition();
    const float above = eye.y + camera->OrthographicSize() - place.y;
    const float scale = std::max({1.0f, 2 * camera->HalfWidth() / node.size.x, 2 * above / node.size.y});
    node.SetWorldPosition(place.WithX(eye.x));
    node.SetLocalScale({scale, scale, 1});
}
