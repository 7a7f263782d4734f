/*
 * Sums the shifts of the Asides over a node, climbing from each one's node to its parent so none
 * counts twice.
 */
#include "engine/draw/Aside.h"

#include "engine/content/Template.h"

DESCRIBE(Aside) {
    FIELD(shift);
}

Vec2 Aside::Of(const Node& node) {
    Vec2 sum;
    for (Ref<Aside> aside = node.GetAbove<Aside>(); aside;) {
        sum += aside->shift.XY();
        const Ref<Node> next = aside->GetNode()->Parent();
        aside = next ? next->GetAbove<Aside>() : nullptr;
    }
    return sum;
}
