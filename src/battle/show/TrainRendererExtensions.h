#pragma once

#include "engine/base/Ref.h"

class Trail;

namespace TrainRendererExtensions {

// Clears a trail, and keeps it clear for a frame, so that moving its node leaves no streak.
void Reset(const Ref<Trail>& trail);

}  // namespace TrainRendererExtensions
