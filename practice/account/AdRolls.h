#pragma once

#include "practice/account/Player.h"

// The daily draws for a video, in the account's adLimitCount. From the day that a record names, it is full.
namespace Practice::AdRolls {

inline void Refill(Account& account, int id, int most) {
    Ref<LimitCount> rolls = account.adLimitCount.GetOr(id);
    if (!rolls) account.adLimitCount.Add(id, rolls = Make<LimitCount>());
    const LocalTime today = Global::Utils().ToLocalTime().Date();
    if (LocalTime::TryParse(rolls->date) == today.AddDays(1)) return;  // used today
    rolls->type = id;
    rolls->date = today.ToString("yyyy-MM-dd");
    rolls->count = most;
}

inline Ref<LimitCount> Use(Account& account, int id) {
    const Ref<LimitCount> rolls = account.adLimitCount[id];
    Require(rolls->count > 0, NOT_ENOUGH);
    --rolls->count;
    rolls->date = Global::Utils().ToLocalTime().AddDays(1).ToString("yyyy-MM-dd");
    return rolls;
}

}  // namespace Practice::AdRolls
