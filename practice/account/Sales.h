#pragma once

#include "practice/account/Player.h"

namespace Practice {

// A player's purchases for real money, one for each transaction; a page of their notebook.
struct Sales {
    static constexpr const char* PAGE = "sales";
    enum State { OPENED = 0, VERIFIED = 2, DELIVERED = 3 };

    struct Sale {
        int product = 0;
        std::string tid;
        std::string purchaseId;  // of the first store
        int state = OPENED;
        FIELDS(product, tid, purchaseId, state);
    };

    std::vector<Sale> sales;
    FIELDS(sales);

    template <class Test>
    Sale* Find(Test test) {
        const auto found = std::ranges::find_if(sales, test);
        return found == sales.end() ? nullptr : &*found;
    }

    Sale& Open(Player& player, int product, std::string purchaseId = {}) {
        const std::string tid = Text::Format("{0}-{1}-{2}", player.Uid(), Now(), sales.size() + 1);
        return sales.emplace_back(product, tid, std::move(purchaseId));
    }

    // Moves the sale on, and with it the product's entry in the account's history, which it gives.
    static Ref<IAP> Advance(Player& player, Sale& sale, State state) {
        const Ref<IAP> entry = player.account->iapHistory.GetOr(sale.product, Make<IAP>(sale.product));
        entry->_s = sale.state = state;
        entry->_t = sale.tid;
        player.account->iapHistory.Add(sale.product, entry);
        return entry;
    }

    // The second store has taken the money for that transaction.
    void ConfirmPayment(Player& player, const std::string& tid) {
        if (Sale* sale = Find([&](const Sale& each) { return each.tid == tid && each.state == OPENED; }))
            Advance(player, *sale, VERIFIED);
    }
};

}  // namespace Practice
