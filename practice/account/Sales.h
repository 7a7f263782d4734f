#pragma once

#include "core/enums/IAP_STATE.h"
#include "practice/account/Player.h"

namespace Practice {

// A player's purchases for real money, one for each transaction; a page of their notebook.
struct Sales {
    static constexpr const char* PAGE = "sales";

    struct Sale {
        int product = 0;
        std::string tid;
        std::string purchaseId;  // of the first store
        int state = +IAP_STATE::OPENED;
        HAS_FIELDS;
    };

    std::vector<Sale> sales;
    HAS_FIELDS;

    template <class Test>
    Sale* Find(Test test) {
        const auto found = std::ranges::find_if(sales, test);
        return found == sales.end() ? nullptr : &*found;
    }

    Sale& Open(Player& player, int product, std::string purchaseId = {});

    // Moves the sale on, and with it the product's entry in the account's history, which it gives. After a delivery
    // that speaks of another payment for the same product, if one waits to be claimed.
    static Ref<IAP> Advance(Player& player, Sale& sale, IAP_STATE state);

    // The second store has taken the money for that transaction, perhaps of somebody else than who plays just now.
    static void ConfirmPayment(Player& player, const std::string& tid);
};

}  // namespace Practice
