#pragma once

#include <string>

#include "engine/motion/tween/TweenHandle.h"
#include "engine/scene/Node.h"

// Who brings a capsule in the mine: a goblin comes up in his box and goes down again, and the capsule swells over the
// field.
class MineGoblin {
public:
    void Play(const std::string& capsuleIcon);

private:
    void ShowCapsule(const std::string& icon);
    void ReleaseGoblin();

    Lease<Node> goblin, itemEffect;
    TweenHandle leaving;
};
