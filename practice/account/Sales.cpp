#include "practice/account/Sales.h"

#include "engine/base/Numbers.h"
#include "model/rules/Fevers.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"

namespace Practice {

FIELDS_OF(Sales::Sale, product, tid, purchaseId, state, isRenewal, paid);
FIELDS_OF(Sales, sales);

namespace {

using namespace App::Data;

// A fever that has run out is renewed with a bonus, as long as that is on offer.
bool IsRenewal(const Account& account, int product, int64_t paid) {
    if (product != MINE_FEVER && product != GOLD_FEVER) return false;
    int64_t end = 0;
    for (const auto& [idx, entry] : account.iapHistory)
        if (Brings(entry->ProuctId(), product == MINE_FEVER ? Fever::MINE : Fever::GOLD))
            end = std::max(end, entry->_d.Seconds());
    return end <= paid && paid < (product == MINE_FEVER ? account.mineBonusDate : account.goldFeverBonusDate);
}

struct PaymentHeardOf {
    static constexpr const char* NAME = "payment_heard_of";
    std::string tid;
    int64_t paid = 0;
    FIELDS(tid, paid);
};

WHEN_DUE(PaymentHeardOf) {
    const auto isMeant = [&](const Sales::Sale& each) {
        return each.tid == due.tid && each.state == IAP_STATE::OPENED;
    };
    if (Sales::Sale* sale = player.notes.Page<Sales>().Find(isMeant)) Sales::Verify(player, *sale, due.paid);
}

}  // namespace

Sales::Sale& Sales::Open(Player& player, int product, std::string purchaseId) {
    const std::string tid = Text::Format("{0}-{1}-{2}", player.Uid(), Now(), sales.size() + 1);
    return sales.emplace_back(product, tid, std::move(purchaseId));
}

Ref<IAP> Sales::Verify(Player& player, Sale& sale, int64_t paid) {
    sale.paid = paid > 0 ? std::min(paid, Now()) : Now();
    sale.isRenewal = IsRenewal(*player.account, sale.product, sale.paid);
    return Advance(player, sale, IAP_STATE::VERIFIED);
}

Ref<IAP> Sales::Advance(Player& player, Sale& sale, IAP_STATE state) {
    sale.state = +state;
    const auto waits = [&](const Sale& other) {
        return other.product == sale.product && other.state == IAP_STATE::VERIFIED;
    };
    const Sale* next = state == IAP_STATE::DELIVERED ? player.notes.Page<Sales>().Find(waits) : nullptr;
    const Sale& told = next ? *next : sale;
    const Ref<IAP> entry = player.account->iapHistory.GetOr(sale.product, Make<IAP>(sale.product));
    entry->_s = told.state;
    entry->_t = told.tid;
    player.account->iapHistory.Add(sale.product, entry);
    return entry;
}

void Sales::ConfirmPayment(Player& player, const std::string& tid, int64_t paid) {
    const int64_t payer = ParseInt64(tid.substr(0, tid.find('-')));  // as Open has named it
    player.world.Page<DueList>().Add({Now(), payer, PaymentHeardOf::NAME, {Json::Encode(PaymentHeardOf{tid, paid})}});
}

}  // namespace Practice
