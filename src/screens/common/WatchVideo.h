#pragma once

#include <functional>

#include "core/enums/ADS_ZONE.h"

// Shows a rewarded video. Exactly one of the two hears of its end; the player reads why there is no reward.
void WatchVideo(App::Enum::ADS_ZONE zone, std::function<void()> watched, std::function<void()> notWatched = nullptr);
