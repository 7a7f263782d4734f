#pragma once

#include "core/time/CUtils.h"

// When the device's notices rest.
namespace App::Data {

inline constexpr int QUIET_ZONE = 1;  // where notices at night need the player's consent

// After 21:00 and before 08:00.
inline bool IsNight(int64_t secs) {
    const LocalTime time = Global::CUtils::ToLocalTime(secs);
    return time > time.Date().AddHours(21) || time < time.Date().AddHours(8);
}

}  // namespace App::Data
