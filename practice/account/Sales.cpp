#include "practice/account/Sales.h"

#include "engine/base/Numbers.h"
#include "model/rules/Fevers.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"

namespace Practice {

FIELDS_OF(Sales::Sale, product, tid, purchaseId, state, isRenewal, paid);
FIELDS_OF(Sales::BonusClock, product, from, to);
FIELDS_OF(Sales, sales, endedClocks);

namespace {

using namespace App::Data;

// The present one, for packages of that kind; whatever else is bought has none.
Sales::BonusClock BonusClockOf(const Account& account, int product) {
    const bool isMine = Brings(product, Fever::MINE);
    if (!isMine && !Brings(product, Fever::GOLD)) return {};
    int64_t end = 0;
    for (const auto& [idx, entry] : account.iapHistory)
        if (Brings(entry->ProuctId(), isMine ? Fever::MINE : Fever::GOLD)) end = std::max(end, entry->_d.Seconds());
    // The game itself asks once more before it opens the store.
    const int64_t shown = isMine ? account.mineBonusDate : account.goldFeverBonusDate;
    return {isMine ? MINE_FEVER : GOLD_FEVER, end, shown > 0 ? shown + LONGEST_WAY : 0};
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
    const auto ranThen = [&](const BonusClock& clock) { return clock.Runs(sale.product, sale.paid); };
    sale.isRenewal = ranThen(BonusClockOf(*player.account, sale.product)) ||
                     std::ranges::any_of(player.notes.Page<Sales>().endedClocks, ranThen);
    return Advance(player, sale, IAP_STATE::VERIFIED);
}

void Sales::EndBonusClock(const Account& account, Sale& sale) {
    BonusClock clock = BonusClockOf(account, sale.product);
    if (clock.Runs(sale.product, Now())) sale.isRenewal = true;
    clock.to = std::min(clock.to, Now());
    if (clock.from < clock.to) endedClocks.push_back(clock);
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
