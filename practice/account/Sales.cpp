/*
 * Keeps a player's purchases and the one history entry that the account holds for a product.
 * ConfirmPayment may run for another player than the payer, so it only queues an event; once that
 * is due, the handler takes the payer's sale from OPENED to VERIFIED through Advance.
 */
#include "practice/account/Sales.h"

#include "engine/base/Numbers.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"

namespace Practice {

FIELDS_OF(Sales::Sale, product, tid, purchaseId, state);
FIELDS_OF(Sales, sales);

namespace {

struct PaymentHeardOf {
    static constexpr const char* NAME = "payment_heard_of";
    std::string tid;
    FIELDS(tid);
};

WHEN_DUE(PaymentHeardOf) {
    const auto isMeant = [&](const Sales::Sale& each) {
        // A repeated confirmation finds no OPENED sale and changes nothing.
        return each.tid == due.tid && each.state == IAP_STATE::OPENED;
    };
    if (Sales::Sale* sale = player.notes.Page<Sales>().Find(isMeant))
        Sales::Advance(player, *sale, IAP_STATE::VERIFIED);
}

}  // namespace

Sales::Sale& Sales::Open(Player& player, int product, std::string purchaseId) {
    // The third sale of uid 7 at 1000 gets "7-1000-3". The last number tells apart sales of the
    // same second, and ConfirmPayment needs the uid in front.
    const std::string tid = Text::Format("{0}-{1}-{2}", player.Uid(), Now(), sales.size() + 1);
    return sales.emplace_back(product, tid, std::move(purchaseId));
}

Ref<IAP> Sales::Advance(Player& player, Sale& sale, IAP_STATE state) {
    sale.state = +state;
    const auto waits = [&](const Sale& other) {
        return other.product == sale.product && other.state == IAP_STATE::VERIFIED;
    };
    // The sale has left VERIFIED by now, so this cannot find the sale itself.
    const Sale* next = state == IAP_STATE::DELIVERED ? player.notes.Page<Sales>().Find(waits) : nullptr;
    const Sale& told = next ? *next : sale;
    const Ref<IAP> entry = player.account->iapHistory.GetOr(sale.product, Make<IAP>(sale.product));
    entry->_s = told.state;
    entry->_t = told.tid;
    player.account->iapHistory.Add(sale.product, entry);
    return entry;
}

void Sales::ConfirmPayment(Player& player, const std::string& tid) {
    const int64_t payer = ParseInt64(tid.substr(0, tid.find('-')));  // as Open has named it
    player.world.Page<DueList>().Add({Now(), payer, PaymentHeardOf::NAME, {Json::Encode(PaymentHeardOf{tid})}});
}

}  // namespace Practice
