#include "battle/show/TrainRendererExtensions.h"

#include "engine/motion/effect/Trail.h"
#include "engine/motion/tween/Tweens.h"

void TrainRendererExtensions::Reset(const Ref<Trail>& trail) {
    trail->Clear();
    if (trail->time == 0) return;  // it is being cleared already
    // Not bound to this life of the trail: one that goes back to its pool meanwhile must get its time back too.
    Tweens::Later(0, [trail, time = std::exchange(trail->time, 0)] {
        if (!trail) return;
        trail->Clear();
        trail->time = time;
    });
}
