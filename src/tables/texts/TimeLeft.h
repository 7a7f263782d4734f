#pragma once

#include <cstdint>
#include <string>

namespace Util {

// A span of time in the player's language: type 1 in its two largest units, type 2 in the largest; else empty.
std::string ConvertSecToTimeTypeString(int64_t sec, int type);

}  // namespace Util
