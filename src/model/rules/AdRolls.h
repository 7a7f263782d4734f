#pragma once

#include "core/time/CUtils.h"
#include "model/user/User.h"
#include "net/records/LimitCount.h"

namespace App::Data {

// The draws for a video that are left of a daily allowance; none where the account has no such allowance. The server
// dates it with the day from which on it is full again.
inline Ref<Net::LimitCount> AdRolls(int id, int most) {
    const Ref<Net::LimitCount> rolls = Global::Data::User().AdLimitCount().GetOr(id);
    const auto full = rolls ? LocalTime::TryParse(rolls->date) : std::nullopt;
    if (full && full->Date() <= Global::Utils().ToLocalTime().Date()) rolls->count = most;
    return rolls;
}

}  // namespace App::Data
