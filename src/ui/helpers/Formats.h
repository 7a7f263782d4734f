#pragma once

#include "core/time/LocalTime.h"
#include "engine/base/Geometry.h"
#include "tables/texts/TimeLeft.h"

// Times, colours and numbers as screens show them. An unknown `type` gives the empty text.
namespace Util {

// 01:02:05, or 02:05, or 01:03.
inline constexpr int HOURS_MINUTES_SECONDS = 1, MINUTES_SECONDS = 2, HOURS_MINUTES_ROUNDED_UP = 3;
std::string ConvertSecToTimeString(int64_t sec, int type);
// The largest unit alone, down to seconds.
std::string ConvertSecToTimeUnitString(int64_t sec);
// The time left until a date of the server's clock. 1: two units. 2: the largest. 3: days, on the last one 5:3:9.
std::string ConvertSecToTimeTypeString(LocalTime date, int type);
std::string ConvertSecToCKSeasonTimeTypeString(int64_t sec);
// The time since `prev`, or until `later`. isDisplay adds the word for "ago"; isLine gives each unit its own line.
std::string ConvertTimeToLang(LocalTime now, LocalTime prev, bool isDisplay, bool isLine);
std::string ConvertLaterTimeToLang(LocalTime now, LocalTime later, bool isDisplay);
// How long ago that was, in one sentence.
std::string TimeAgo(LocalTime now, LocalTime prev);

// "255,100,100,255" and "FF6464FF". These and ConvertToDateTime throw on a text that is none.
Color ConvertColor(std::string_view text);
Color ConvertColorHex(std::string_view text);
inline LocalTime ConvertToDateTime(std::string_view text) {
    return LocalTime::Parse(text);
}

inline float ToZeroIfTooSmall(float value) {
    return std::abs(value) < 0.0001f ? 0 : value;
}

}  // namespace Util
