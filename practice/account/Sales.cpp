#include "practice/account/Sales.h"

#include "engine/base/Numbers.h"
#include "model/rules/Fevers.h"
#include "practice/Handler.h"

namespace Practice {

FIELDS_OF(Sales::Sale, product, tid, purchaseId, state, isRenewal, paid);
FIELDS_OF(Sales, sales);

namespace {

using namespace App::Data;

// The clock runs from a package's end, unless another of its kind goes on.
bool RanBonusClock(const Account& account, int product, int64_t then) {
    if (product != GOLD_FEVER && product != MINE_FEVER) return false;
    const Fever fever = product == MINE_FEVER ? Fever::MINE : Fever::GOLD;
    const auto isRunning = [&](const auto& entry) {
        return Brings(entry.second->ProuctId(), fever) && entry.second->_d > LocalTime::FromSeconds(then);
    };
    return then < (fever == Fever::MINE ? account.mineBonusDate : account.goldFeverBonusDate) &&
           std::ranges::none_of(account.iapHistory, isRunning);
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
    sale.isRenewal = RanBonusClock(*player.account, sale.product, sale.paid);
    return Advance(player, sale, IAP_STATE::VERIFIED);
}

Ref<IAP> Sales::Advance(Player& player, Sale& sale, IAP_STATE state) {
    const Ref<IAP> entry = player.account->iapHistory.GetOr(sale.product, Make<IAP>(sale.product));
    entry->_s = sale.state = +state;
    entry->_t = sale.tid;
    player.account->iapHistory.Add(sale.product, entry);
    return entry;
}

void Sales::ConfirmPayment(Player& player, const std::string& tid, int64_t paid) {
    const int64_t payer = ParseInt64(tid.substr(0, tid.find('-')));  // as Open has named it
    player.world.Page<DueList>().Add({Now(), payer, PaymentHeardOf::NAME, {Json::Encode(PaymentHeardOf{tid, paid})}});
}

}  // namespace Practice
