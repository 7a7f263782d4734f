#pragma once

#include <string>

#include "core/enums/ASSET.h"
#include "net/connection/Ask.h"
#include "tables/rows/CCostume.h"

// What a player can do with a costume now, the same for its card and for its own screen.
struct CostumeOffer {
    enum State { NO_HERO, NOT_ON_SALE, FOR_SALE, PAID, OWNED, WORN };  // PAID: it only has to be claimed

    explicit CostumeOffer(TBL::Data::CCostume row);

    bool IsOwned() const { return state == OWNED || state == WORN; }
    // The key of the text that says why it cannot be had.
    const char* Obstacle() const { return state == NO_HERO ? "UI_ETC_303" : "UI_ETC_302"; }

    // The player has what it costs, or has paid it.
    bool IsPayable() const;

    State state;
    bool hasWindow;       // sold between two dates only
    bool isInWindow;      // on sale by its dates
    bool isBeforeWindow;  // or not yet

private:
    App::Enum::ASSET money;
    int price;  // 0: only for real money
};

namespace Costumes {

// The name in one line.
std::string TitleOf(TBL::Data::CCostume row);
// How long it is on sale: "Always on sale", "On sale for another 3 days", or that it is not.
std::string SaleTextOf(TBL::Data::CCostume row);

// Whether the hero has a costume to buy, or to claim, right now.
bool IsAnyPayable(int hero);

// Asks for the change, and then has all screens show the wardrobe as it is. `then` hears of either outcome.
void Wear(TBL::Data::CCostume row, bool on, const App::Net::Gate& gate, Handler<bool> then = nullptr);
// Buys through the store, with the connecting panel before everything until its answer.
void BuyForMoney(int product, Handler<bool> then = nullptr);

// Redraws the faces, the hero and the wardrobe on the hero screen, and the party's look at the next stage.
void Refresh();

}  // namespace Costumes
