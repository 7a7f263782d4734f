#pragma once

#include <optional>
#include <vector>

#include "engine/scene/Component.h"

class Renderer;

// Keeps the figures and effects on and below its node just in front of, or just behind, a widget of the same panel.
class RenderQueueModifier : public Component {
    COMPONENT(RenderQueueModifier, Component)

    NESTED_NAMED_ENUM(RenderType, FRONT, BACK);

    void OnStart() override;
    void OnPhysics() override;

    Ref<Renderer> m_target;
    RenderType m_type = RenderType::FRONT;

private:
    std::vector<Ref<Renderer>> _renderers;
    std::optional<int> _lastQueue;
};
