/*
 * Words a number of seconds in days, hours or minutes, each rounded down. Below an hour both types
 * give minutes alone, so 59 seconds read as 0.
 */
#include "tables/texts/TimeLeft.h"

#include "tables/texts/UIText.h"

namespace Util {
namespace {

constexpr const char* DAYS = "UI_ETC_121";
constexpr const char* HOURS = "UI_ETC_122";
constexpr const char* MINUTES = "UI_ETC_123";

std::string Amount(int64_t count, const char* unitKey) {
    return std::to_string(count) + " " + UIText(unitKey);
}

}  // namespace

std::string ConvertSecToTimeTypeString(int64_t sec, int type) {
    if (type != 1 && type != 2) return {};
    const bool twoUnits = type == 1;
    // The remainder fills the second unit: 90000 is 1 day with 3600 left, so 1 hour.
    if (sec >= 86400) return Amount(sec / 86400, DAYS) + (twoUnits ? Amount(sec % 86400 / 3600, HOURS) : "");
    if (sec >= 3600) return Amount(sec / 3600, HOURS) + (twoUnits ? Amount(sec % 3600 / 60, MINUTES) : "");
    return Amount(sec / 60, MINUTES);
}

}  // namespace Util
