#pragma once

#include "core/time/CUtils.h"

namespace Util {

// An end that is more than a year away is not worth telling.
inline bool IsFarEnd(LocalTime end) {
    return end > Global::Utils().ToLocalTime().AddDays(366);
}

}  // namespace Util
