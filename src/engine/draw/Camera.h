#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Layer.h"

// An orthographic view, centred on its node, of the nodes in its layers. One that shows the layer "World" is a battle
// camera. Any other belongs to the interface: it is drawn above, and sees only what hangs below its node's parent.
// What no live camera sees is neither drawn nor touched.
class Camera : public Component {
    COMPONENT(Camera, Component)

    static constexpr Color INK = Color::Bytes(0x2B, 0x16, 0x38);

    // What templates write as "UI" or "UI, UI MainPanel".
    struct Layers {
        uint32_t bits = Layer().Bit();
    };

    // The node "Main Camera" with a battle camera.
    static Ref<Camera> CreateMain();

    // The battle camera, enabled or not; a shown one before a hidden one. May be none.
    static Ref<Camera> Main();

    // The live camera that sees a node, or a layer. May be none.
    static Ref<Camera> Drawing(const Node& node);
    static Ref<Camera> Drawing(Layer layer);

    // All that exist, oldest first.
    static const std::vector<Camera*>& All();

    bool IsInterface() const { return !Shows(Layer()); }
    bool Shows(Layer layer) const { return layers.bits & layer.Bit(); }
    bool Sees(const Node& node) const;

    // The camera sees only what hangs below this node; nullptr: everything.
    const Node* Scope() const;

    // Half the height of what the camera sees, in world units: 5.5 in the battle and 1 in the interface unless set.
    float OrthographicSize() const { return std::max(SetSize(), leastHalfWidth / Aspect()); }
    void SetOrthographicSize(float value) { size = value; }
    float SetSize() const { return size.value_or(IsInterface() ? 1 : 5.5f); }  // in a window that is not too tall
    Vec2 ViewCentre() const;
    float Aspect() const;
    float HalfWidth() const { return OrthographicSize() * Aspect(); }

    // Screen points are pixels from the lower left; the viewport runs from 0 to 1.
    Affine WorldToScreenTransform() const;
    Vec2 WorldToScreen(Vec3 point) const { return WorldToScreenTransform() * point.XY(); }
    Vec3 ScreenToWorld(Vec2 point) const { return WorldToScreenTransform().Inverse() * point; }
    Vec2 WorldToViewport(Vec3 point) const;
    Vec3 ViewportToWorld(Vec2 point) const;

    void OnCreate() override;
    void OnDestroy() override;

    Layers layers;
    Vec2 shift;              // from its node to the middle of its view, in world units
    Color background = INK;  // of a battle camera: where nothing is drawn
    // In a tall window it steps back until it sees so much to either side. What lies at the lower edge stays there.
    float leastHalfWidth = 0;

private:
    std::optional<float> size;
};

void ParseValue(std::string_view text, Camera::Layers& layers);
