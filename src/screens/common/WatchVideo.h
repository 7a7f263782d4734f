#pragma once

#include "core/enums/ADS_ZONE.h"
#include "engine/base/Event.h"

// Shows a rewarded video. Exactly one of the two hears of its end; the player reads why there is no reward.
void WatchVideo(App::Enum::ADS_ZONE zone, Action watched, Action notWatched = nullptr);
