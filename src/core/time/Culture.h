#pragma once
#include <array>
#include <string>
#include <string_view>

#include "core/time/LocalTime.h"

namespace Core {

// How a country writes a long date.
struct Culture {
    static const Culture& OfLanguage(std::string_view systemLanguage);  // en-US for any that has none of its own

    std::string LongDate(LocalTime time) const;  // "Saturday, May 4, 2019"

    std::string_view Name;      // "en-US"
    std::string_view longDate;  // {0} year, {1} month, {2} day, {3} weekday, {4} English name of the month
    std::array<std::string_view, 7> weekdays;
};

}  // namespace Core
