/*
 * Copies the depth of a target widget, plus or minus one, to the renderers gathered once at the
 * start.
 */
#include "ui/widgets/RenderQueueModifier.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Node.h"

DESCRIBE(RenderQueueModifier) {
    OPTIONAL_FIELD(m_target);
    FIELD(m_type);
}

void RenderQueueModifier::OnStart() {
    _renderers = OwnNode().GetAllBelow<Renderer>();
}

void RenderQueueModifier::OnPhysics() {
    if (!m_target || !m_target->IsLive()) return;
    const int wanted = m_target->GetNode()->depth + (m_type == RenderType::FRONT ? 1 : -1);
    // `_lastQueue` starts empty, so the first depth is always written; later only a changed one
    // is.
    if (std::exchange(_lastQueue, wanted) == wanted) return;
    for (const Ref<Renderer>& renderer : _renderers)
        if (renderer) renderer->GetNode()->depth = wanted;
}
