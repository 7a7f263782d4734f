#pragma once
#include <map>
#include <tuple>
#include <vector>

#include "core/links/Panels.h"
#include "core/links/Player.h"
#include "core/links/RunningBattle.h"
#include "core/pools/GlobalPool.h"
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"

// The service locator. Each member is made on first use and ends with the engine; each floor opens this namespace
// again for what it owns. Here: Info(), Utils(), Settings(), Pool::Timer() and what follows.
namespace Global {

// The inset of a screen's left and right anchors on a device with a notch, in UI units.
constexpr float IPhoneXOffset = 90;
constexpr bool IsIPhoneX = false;

// What the stage modes remember to tell a machine's taps from a player's.
struct TapRhythm {
    using Position = std::tuple<float, float, float>;

    std::map<Position, double> ClickPositionTime;
    std::map<Position, std::vector<float>> ClickTimeInterval;
    std::map<float, int> ClickTimeIntervalCount;
    int wrongInputCount = 0;
};

TapRhythm& Taps();

}  // namespace Global
