/*
 * Keeps a list of the cameras, which each joins in OnCreate and leaves in OnDestroy, and searches
 * it for the one that shows a node or layer. The first match wins, so the oldest goes first.
 * Points are converted through one transform, built anew from the node's place and the screen's
 * size.
 */
#include "engine/draw/Camera.h"

#include "engine/base/Service.h"
#include "engine/base/Text.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Node.h"

namespace {

struct Cameras {
    template <class Test>
    Ref<Camera> First(Test test) const {
        for (Camera* camera : all) {
            if (!camera->IsDestroyed() && test(*camera)) return camera;
        }
        return nullptr;
    }

    std::vector<Camera*> all;
};

}  // namespace

DESCRIBE(Camera) {
    FIELD(layers, size, shift, background);
}

void ParseValue(std::string_view text, Camera::Layers& layers) {
    // The default layer has to go first, or a camera for "UI" would still count as a battle
    // camera.
    layers.bits = 0;
    for (const std::string& name : Text::Split(text, ',')) layers.bits |= Layer::Named(Text::Trimmed(name)).Bit();
}

Ref<Camera> Camera::CreateMain() {
    return Node::Create("Main Camera")->Add<Camera>();
}

Ref<Camera> Camera::Main() {
    const Cameras& cameras = Service<Cameras>();
    const Ref<Camera> shown =
        cameras.First([](const Camera& each) { return !each.IsInterface() && each.OwnNode().IsActiveInHierarchy(); });
    return shown ? shown : cameras.First([](const Camera& each) { return !each.IsInterface(); });
}

Ref<Camera> Camera::Drawing(const Node& node) {
    return Service<Cameras>().First([&](const Camera& each) { return each.IsLive() && each.Sees(node); });
}

Ref<Camera> Camera::Drawing(Layer layer) {
    return Service<Cameras>().First([&](const Camera& each) { return each.IsLive() && each.Shows(layer); });
}

const std::vector<Camera*>& Camera::All() {
    return Service<Cameras>().all;
}

const Node* Camera::Scope() const {
    return IsInterface() ? OwnNode().Parent().Get() : nullptr;
}

bool Camera::Sees(const Node& node) const {
    return Shows(node.GetLayer()) && (!Scope() || node.IsBelow(*Scope()));
}

float Camera::Aspect() const {
    return Screen::Aspect();
}

Affine Camera::WorldToScreenTransform() const {
    // Pixels to a world unit: a screen 1100 high and a size of 5.5 give 100. The origin then puts
    // the view's centre in the middle of the screen.
    const float pixels = Screen::Size().y / 2 / OrthographicSize();
    return {{pixels, 0}, {0, pixels}, Screen::Size() / 2 - ViewCentre() * pixels};
}

Vec2 Camera::ViewCentre() const {
    // The centre rises by as much as the view grows: from 5.5 to 7 it goes up 1.5, and the lower
    // edge stays.
    return OwnNode().WorldPosition().XY() + shift + Vec2(0, OrthographicSize() - SetSize());
}

Vec2 Camera::WorldToViewport(Vec3 point) const {
    const Vec2 onScreen = WorldToScreen(point);
    return {onScreen.x / Screen::Size().x, onScreen.y / Screen::Size().y};
}

Vec3 Camera::ViewportToWorld(Vec2 point) const {
    return ScreenToWorld(point * Screen::Size());
}

void Camera::OnCreate() {
    Service<Cameras>().all.push_back(this);
}

void Camera::OnDestroy() {
    if (Cameras* cameras = ServiceIfMade<Cameras>()) std::erase(cameras->all, this);
}
