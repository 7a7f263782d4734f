#pragma once

#include "engine/scene/Component.h"

// Tells how a body or effect is turned to the left, and remembers whether it is.
class ObjectOption : public Component {
    COMPONENT(ObjectOption, Component)

    void SetReverse(bool value) { isReverse = value; }
    bool IsReverse() const { return isReverse; }
    bool GetReverse() const { return isReverse; }

    bool RotationY = false;  // by half a turn about y
    bool ScaleX = false;     // by a negative x scale
    bool Particle = false;
    bool FacesLeft = false;  // of a body: how it is drawn, and so whether it must be turned to look left

private:
    bool isReverse = false;
};
