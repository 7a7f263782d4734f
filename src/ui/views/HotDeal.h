#pragma once

#include "core/enums/WEAPON_APPLY.h"
#include "engine/base/Event.h"
#include "net/connection/Ask.h"
#include "net/records/StatsList.h"

namespace App::UI {

// The one weapon that is on offer for a while: its price, its stats, and buying it.
class HotDeal {
public:
    // Why BuyGoods sent nothing; a weapon id is far above these.
    enum Refusal { OTHER_WEAPON = -1, SOLD_OUT = 0, TOO_POOR = 1 };

    // In diamonds; 0 for a deal that the tables lack.
    int GetPrice() const;
    bool isCanBuy() const;

    // Asks for one copy, unless one of the refusals is answered or another copy is on its way. `bought` runs once the
    // account has it; without `refused` the player is told of a refusal. The server says "__expired_hot_deal" when the
    // deal is over.
    int BuyGoods(int weaponIdx, Action bought, Net::OnRefused refused = nullptr);

    // Until the running deal is over; never below 0.
    int64_t SecondsLeft() const;
    // Asks for the deal that runs now. Every answer puts another record in the place of User().HotDeal().
    void Renew();
    // For whoever shows the deal, in each frame: once it is over it asks for the next one, and after a failure some
    // seconds later again.
    void Follow();

    // The stats that the weapon gives while it is worn, or merely owned, from its first level on.
    StatsList GetWeaponStats(Enum::WEAPON_APPLY type) const;

private:
    Net::Gate buying, renewing;
    double nextRenewal = 0;  // in real time
};

}  // namespace App::UI
