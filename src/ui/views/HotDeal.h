#pragma once

#include <map>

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

    // Asks for one copy, unless one of the refusals is answered. `bought` runs once the account has it; without
    // `refused` the player is told of a refusal. The server says "__expired_hot_deal" when the deal is over.
    int BuyGoods(int weaponIdx, Action bought, Net::OnRefused refused = nullptr);

    int64_t SecondsLeft() const;
    void Renew();
    void Follow();

    // The stats that the weapon gives while it is worn, or merely owned, from its first level on.
    const StatsList& GetWeaponStats(Enum::WEAPON_APPLY type);

private:
    Net::Gate renewing;
    double nextRenewal = 0;  // in real time
    int nowIdx = 0;  // the weapon that the lists belong to
    std::map<Enum::WEAPON_APPLY, StatsList> statsList;
};

}  // namespace App::UI
