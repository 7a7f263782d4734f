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
    Global::Utils().SetServerTime(ack.serverTime);
    return true;
}

}  // namespace App::Data
