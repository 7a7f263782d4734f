#pragma once

#include "engine/scene/Node.h"

// Its node, with all below, is drawn and touched this far from where it stands, in the battle also in front of or
// behind others by it. Positions stay as they are.
class Aside : public Component {
    COMPONENT(Aside, Component)

    // Of all that stand above a node, too; in the battle's units.
    static Vec2 Of(const Node& node);

    Vec3 shift;
};
