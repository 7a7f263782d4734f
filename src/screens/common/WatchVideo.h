#pragma once

#include <functional>

#include "core/enums/ADS_ZONE.h"
#include "net/connection/Ask.h"

// Shows a rewarded video. Exactly one of the two hears of its end; the player reads why there is no reward.
void WatchVideo(App::Enum::ADS_ZONE zone, std::function<void()> watched, std::function<void()> notWatched = nullptr);

// For the request that a video has paid for: when its answer gets lost, the next one of that kind needs no video.
App::Net::OnRefused OrSpareNextVideo(App::Enum::ADS_ZONE zone, App::Net::OnRefused refused = &App::Net::ShowRefusal);
