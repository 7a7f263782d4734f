#pragma once

#include "core/enums/ADS_ZONE.h"
#include "engine/base/Event.h"

// Shows a rewarded video. Exactly one of the two hears of its end; the player reads why there is no reward. The request
// that `watched` sends is what the video pays for: until the server has granted one, the next of that kind needs no
// video, also when the screen has gone meanwhile, or the game was closed.
void WatchVideo(App::Enum::ADS_ZONE zone, Action watched, Action notWatched = nullptr);
