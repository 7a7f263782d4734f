#include "model/rules/Duels.h"

#include "core/time/CUtils.h"
#include "model/rules/DailyClose.h"
#include "model/user/User.h"

namespace App::Data {

using Enum::ASSET;

bool AreDuelsCounted() {
    const LocalTime now = Global::Utils().ToLocalTime();
    return DailyClose::At(now).Covers(now);
}

// By month and day alone.
int DuelTicketsBought(Net::TicketBase& ticket) {
    const LocalTime grown = Global::Utils().ToLocalTime(ticket.LastGen()), now = Global::Utils().ToLocalTime();
    return grown.Month() == now.Month() && grown.Day() == now.Day() ? ticket.BuyCount() : 0;
}

void Take(const Net::PvPGameEnd::Ack& ack) {
    User& user = Global::Data::User();
    user.PvP()->Set(*ack.pvp);
    user.Assets()[ASSET::DIAMOND]->Calculator(ack.diamond->cost);
    if (ack.boxID > 0) user.AddBoxInven(ack.boxID, 1, 0);
    if (!ack.buff) return;
    user.Shops().Add(ack.buff->Index(), ack.buff);
    user.ResetShopBuff();
}

}  // namespace App::Data
