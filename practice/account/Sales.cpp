#include "practice/account/Sales.h"

namespace Practice {

FIELDS_OF(Sales::Sale, product, tid, purchaseId, state);
FIELDS_OF(Sales, sales);

Sales::Sale& Sales::Open(Player& player, int product, std::string purchaseId) {
    const std::string tid = Text::Format("{0}-{1}-{2}", player.Uid(), Now(), sales.size() + 1);
    return sales.emplace_back(product, tid, std::move(purchaseId));
}

Ref<IAP> Sales::Advance(Player& player, Sale& sale, IAP_STATE state) {
    const Ref<IAP> entry = player.account->iapHistory.GetOr(sale.product, Make<IAP>(sale.product));
    entry->_s = sale.state = +state;
    entry->_t = sale.tid;
    player.account->iapHistory.Add(sale.product, entry);
    return entry;
}

void Sales::ConfirmPayment(Player& player, const std::string& tid) {
    if (Sale* sale = Find([&](const Sale& each) { return each.tid == tid && each.state == IAP_STATE::OPENED; }))
        Advance(player, *sale, IAP_STATE::VERIFIED);
}

}  // namespace Practice
