#pragma once

#include "engine/draw/Blur.h"

// The frosted picture of the battle and its main screen behind open screens; the panel manager switches it.
class MobileBlur : public Blur {
    COMPONENT(MobileBlur, Blur)

    // Seconds between two pictures; 0: each frame.
    float interval() const { return every; }
    void SetInterval(float seconds) { every = seconds; }
};
