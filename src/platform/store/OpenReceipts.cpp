/*
 * Keeps the receipts of purchases that are paid but not yet delivered, in the user's restoreList.
 * Keep, Of and Drop work on that list; those of type ONESTORE are also saved in Prefs, from where
 * Recall brings them back. Fetch collects open payments from the server and from the store and
 * then calls Settle, which has the server check each receipt whose product is known and drops
 * those it confirms.
 */
#include "platform/store/OpenReceipts.h"

#include "core/enums/IAP_STATE.h"
#include "core/json/Record.h"
#include "engine/system/Prefs.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Purchases.h"
#include "platform/manager/VRELManager.h"
#include "platform/sdk/Configuration.h"
#include "platform/store/PurchaseReplies.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"

namespace Platform::OpenReceipts {

using Receipt = Ref<vrel::IAPV4::IAPV4Receipt>;
using vrel::IAPV4::IAPV4Type;

namespace {

// The saved form of the second store's payments; marketPid and tid are enough for
// KeepOfTransaction to build the receipt again.
struct Notes {
    struct Payment {
        std::string marketPid, tid;
        FIELDS(marketPid, tid);
    };
    std::vector<Payment> payments;
    FIELDS(payments);
};

std::string KeyOfNotes() {
    // The user's id is part of the key, so accounts on the same device don't read each other's
    // payments.
    return "OpenReceipts" + Global::Data::User().Uid();
}

void WriteNotes() {
    Notes notes;
    for (const Receipt& receipt : Global::Data::User().restoreList)
        if (receipt->type == IAPV4Type::ONESTORE)
            notes.payments.push_back({receipt->product.marketPid, receipt->bypassInfo});
    // With nothing to note and nothing saved, Prefs stays untouched. If a key is still there, the
    // empty list deletes it.
    if (notes.payments.empty() && !Prefs::HasKey(KeyOfNotes())) return;
    notes.payments.empty() ? Prefs::DeleteKey(KeyOfNotes()) : Prefs::SetString(KeyOfNotes(), Json::Encode(notes));
    Prefs::Save();
}

// The second store tells only the server of a payment, and the game may have ended before it heard of its own.
void AskForOpenTransactions() {
    using App::Net::IapGetTransID;
    for (const auto& [key, purchase] : PurchaseHistory()) {
        if (purchase->State() != App::Enum::IAP_STATE::OPENED || purchase->Tid().empty()) continue;
        const auto take = [](const IapGetTransID::Ack& ack) {
            // The history says OPENED, so a VERIFIED here means that the server has heard of the
            // payment since; other states change nothing.
            if (ack.iap->State() != App::Enum::IAP_STATE::VERIFIED) return;
            Remember(ack.iap);
            KeepOfTransaction(Table::Reader().Billing[ack.iap->ProuctId()].Google(), ack.iap->Tid());
        };
        Ask<IapGetTransID>(Make<IapGetTransID::Req>(purchase->ProuctId()), take, App::Net::SILENTLY,
                           {.mayGetLost = true});
    }
}

}  // namespace

void Keep(const Receipt& receipt) {
    std::vector<Receipt>& open = Global::Data::User().restoreList;
    // Receipts are told apart by bypassInfo, not by product: two payments for one product are both
    // kept, and Of returns the one that came first.
    const bool isKnown =
        std::ranges::any_of(open, [&](const Receipt& other) { return other->bypassInfo == receipt->bypassInfo; });
    if (!isKnown) open.push_back(receipt);
}

Receipt Of(const std::string& marketPid) {
    const std::vector<Receipt>& open = Global::Data::User().restoreList;
    const auto found = std::ranges::find(open, marketPid, [](const Receipt& each) { return each->product.marketPid; });
    return found == open.end() ? nullptr : *found;
}

void Drop(const std::string& marketPid) {
    Global::Data::User().RemoveRestoreList(marketPid);
    WriteNotes();
}

void KeepOfTransaction(const std::string& marketPid, const std::string& tid) {
    const auto receipt = Make<vrel::IAPV4::IAPV4Receipt>();
    receipt->type = IAPV4Type::ONESTORE;
    receipt->product.marketPid = marketPid;
    receipt->bypassInfo = tid;  // by which the server knows the payment
    Keep(receipt);
    WriteNotes();
}

void Recall() {
    // Cleared first, so that the list ends up with just the payments saved for the present user.
    std::erase_if(Global::Data::User().restoreList,
                  [](const Receipt& receipt) { return receipt->type == IAPV4Type::ONESTORE; });
    Notes notes;
    if (Prefs::HasKey(KeyOfNotes()))
        Guard("OpenReceipts", [&] { Json::DecodeInto(Prefs::GetString(KeyOfNotes()), notes); });
    // KeepOfTransaction saves again at each pass. With payments A and B the saved text holds only
    // A after the first pass and both after the second, which does no harm as notes was read in
    // full before.
    for (const auto& [marketPid, tid] : notes.payments) KeepOfTransaction(marketPid, tid);
}

void Settle(const Handler<Settlement>& then) {
    using App::Net::IapReceiptCheck;
    // All requests are collected before the first is sent, so the count below starts complete and
    // a Drop doesn't change restoreList while it is being walked.
    std::vector<Ref<IapReceiptCheck::Req>> checks;
    for (const Receipt& receipt : Global::Data::User().restoreList) {
        const TBL::Data::CBilling* product = Table::GenData().Billing.Find(receipt->product.marketPid);
        if (!product) continue;
        const auto check = checks.emplace_back(Make<IapReceiptCheck::Req>());
        check->isRealVerify = vrel::Configuration::getZone() == vrel::ZoneType::REAL;
        check->productID = product->ProductID();
        check->marketPid = receipt->product.marketPid;
        check->byPassInfo = receipt->bypassInfo;
    }
    if (checks.empty()) return then({});

    const auto settled = std::make_shared<Settlement>();
    // Each answer, heard or not, counts down once. With three checks the first two calls only
    // lower the count and the third hands the shared result to then.
    const auto next = [then, settled, left = std::make_shared<size_t>(checks.size())] {
        if (--*left == 0) then(*settled);
    };
    for (const auto& check : checks) {
        const auto take = [=, pid = check->marketPid](const IapReceiptCheck::Ack& ack) {
            // A receipt the server doesn't confirm stays in the list and is checked again by the
            // next Settle.
            if (ack.check) {
                VRELManager::shared()->shopTransactionFinish(pid, nullptr);
                Drop(pid);
                settled->hasArrived = true;
            }
            next();
        };
        const auto unheard = [=](const std::string&) {
            // One lost answer is enough to mark the whole result as not known; its receipt stays
            // kept.
            settled->isKnown = false;
            next();
        };
        Ask<IapReceiptCheck>(check, take, unheard, {.mayGetLost = true});
    }
}

void Fetch() {
    AskForOpenTransactions();
    const auto take = [](bool, const std::string&, const vrel::IAPV4::Receipts& receipts) {
        std::ranges::for_each(receipts, Keep);
        Settle(nullptr);
    };
    // The restore is tried whatever the setup reports.
    VRELManager::shared()->shopSetup([take](bool, const std::string&) { VRELManager::shared()->shopRestore(take); });
}

}  // namespace Platform::OpenReceipts
