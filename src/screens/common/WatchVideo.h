#pragma once

#include <functional>

#include "core/enums/ADS_ZONE.h"
#include "net/connection/Ask.h"

// Shows a rewarded video. Exactly one of the two hears of its end; the player reads why there is no reward. When the
// screen that waited for it has gone meanwhile, the next one of that kind needs no video.
void WatchVideo(App::Enum::ADS_ZONE zone, Action watched, Action notWatched = nullptr);

// For the request that a video has paid for: when it brings nothing, the next one needs no video, either.
App::Net::OnRefused OrSpareNextVideo(App::Enum::ADS_ZONE zone, App::Net::OnRefused refused = &App::Net::ShowRefusal);
