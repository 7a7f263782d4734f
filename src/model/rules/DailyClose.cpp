#include "model/rules/DailyClose.h"

#include "tables/Tables.h"

namespace App::Data {

// A length that is no part of an hour closes nothing.
DailyClose DailyClose::At(LocalTime now) {
    LocalTime end = now.Date().AddHours(Table::ConstInt("PvP_StartTime"));
    if (end <= now) end = end.AddDays(1);
    const int minutes = 2 * Table::ConstInt("PvP_Time_Delay") / 60;
    return {end.AddMinutes(minutes <= 60 ? -minutes : 0), end};
}

}  // namespace App::Data
