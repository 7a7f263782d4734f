/*
 * Keeps the daily dance reward count, which applies only on its stored day.
 */
#include "net/records/DanceReward.h"

#include "core/time/CUtils.h"

namespace App::Net {

FIELDS_OF(DanceReward, _d, _c);

// A date that cannot be parsed gives 0, like another day's.
int DanceReward::Count() const {
    const std::optional<LocalTime> day = LocalTime::TryParse(_d);
    return day && day->Date() == Global::Utils().ToLocalTime().Date() ? _c : 0;
}

void DanceReward::Set(const DanceReward& other) {
    _d = other._d;
    _c = other._c;
}

}  // namespace App::Net
