#pragma once

#include <functional>

// Shows a rewarded video of the caves. Exactly one of the two hears of its end; the player reads why there was no
// reward.
void WatchCaveVideo(std::function<void()> watched, std::function<void()> notWatched = nullptr);
