#pragma once

#include "engine/base/Event.h"
#include "engine/base/Recycled.h"
#include "engine/motion/Playhead.h"
#include "engine/motion/figure/FigureData.h"

// One playing of an animation on a figure.
class TrackEntry : public Object, public Recycled {
public:
    TrackEntry(const FigureAnimation& animation, bool loop) : animation(animation), loop(loop) {}

    const std::string& Name() const { return animation.name; }

    const FigureAnimation& animation;
    const bool loop;
    float timeScale = 1;    // times the figure's
    float mixTime = 0.08f;  // seconds in which it takes over from the pose before
    // At the end of each pass, before the figure's own handlers.
    Event<const Ref<TrackEntry>&> onComplete;

private:
    friend class Figure;

    Playhead head;
    float delay = 0;   // while queued: what is left of its wait
    bool due = false;  // while queued: the entry before it has completed a pass
};
