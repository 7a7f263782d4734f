/*
 * Settles the sorting order: the renderer's own, else that of the DrawPanel found above, else 0.
 */
#include "engine/draw/Renderer.h"

#include "engine/draw/DrawPanel.h"
#include "engine/scene/Node.h"

DESCRIBE(Renderer) {
    FIELD(tint, fillColour, textureOffset, textureScale, order);
}

int Renderer::SortingOrder() const {
    if (order) return *order;
    const Ref<DrawPanel> panel = OwnNode().GetAbove<DrawPanel>();
    return panel ? panel->SortingOrder() : 0;
}
