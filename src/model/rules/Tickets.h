#pragma once

#include "core/time/CUtils.h"
#include "model/user/User.h"

namespace App::Data {

// Takes over the reply of any operation that sells tickets. False when the day's allowance had run out.
template <class Ack>
bool TakeTickets(const Ack& ack, Net::TicketBase& held) {
    if constexpr (requires { ack.maximumBuyLimit; })
        if (ack.maximumBuyLimit) return false;
    held.Set(*ack.ticket);
    Global::Data::User().Assets()[Enum::ASSET::DIAMOND]->SetCost(ack.remain->value);
    // The answer may be an old one, told again: it never sets the clock back.
    Global::Utils().SetServerTime(std::max(ack.serverTime, Global::Utils().Secs()));
    return true;
}

}  // namespace App::Data
