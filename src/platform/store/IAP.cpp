/*
 * Takes a purchase through payment, the server's check of the receipt, the finishing of the
 * store's transaction and the delivery. BuyGoods enters at the step that is still open: it pays
 * through shopPurchase, sends a kept receipt with Verify, or goes to FinishAndEnd when the history
 * already shows the purchase as verified. Between the answers transMap holds the caller's handler
 * under the store's product id. A step that fails ends in GiveUp with a popup or, once the pending
 * purchase is known, in Fail with a call of that handler.
 */
#include "platform/store/IAP.h"

#include "core/enums/IAP_STATE.h"
#include "core/log/AppLogger.h"
#include "net/connection/Ask.h"
#include "platform/Popups.h"
#include "platform/manager/VRELManager.h"
#include "platform/sdk/Configuration.h"
#include "platform/store/OpenReceipts.h"
#include "platform/store/PurchaseReplies.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"
#include "tables/texts/UIText.h"

DESCRIBE(Platform::IAP) {}

namespace Platform {
namespace {

namespace Net = App::Net;

// Leaves the entry in transMap and doesn't call its handler; the next BuyGoods for the product
// overwrites the entry.
void GiveUp(std::string text) {
    Popups::EndBusy();
    Popups::Show(Popups::POPUP_STATE::NORMAL, std::move(text));
}

}  // namespace

void IAP::BuyGoods(int idx, Net::OnNetRecv onRecv) {
    const std::string pid = Table::Reader().Billing[idx].Google();
    const Ref<Net::IAP> earlier = PurchaseHistory().GetOr(idx);
    const bool isVerified = earlier && earlier->State() == App::Enum::IAP_STATE::VERIFIED;
    const Ref<vrel::IAPV4::IAPV4Receipt> receipt = OpenReceipts::Of(pid);
    // Either sign of an earlier payment makes this a claim: a VERIFIED entry in the history or a
    // kept receipt. Only with neither does the player get to pay.
    transMap[pid] = {pid, std::move(onRecv), isVerified || receipt};
    if (!transMap[pid].isClaim) return shopPurchase(pid);

    Popups::BeginBusy();
    if (Verify(receipt)) return;  // first, as the server may know of another payment for the same only
    // A kept receipt that can't be sent, such as one of type ONESTORE, ends here and doesn't lead
    // to a second payment.
    if (!isVerified) return GiveUp(Util::UIText("__not_existed_trans"));
    isFirstPurchase = HasNeverBought();
    FinishAndEnd(pid, *earlier);
}

void IAP::shopPurchase(const std::string& pid) {
    Popups::BeginBusy();
    // The restore callback gets receipts of any product and no hint of which one was asked for, so
    // the id is remembered here.
    currentPid = pid;
    // The store may have been away before.
    VRELManager::shared()->shopSetup({this, [this, pid](bool, const std::string&) {
                                          VRELManager::shared()->shopPurchase(pid, On(this, &IAP::OnShopPurchaseCB));
                                      }});
}

void IAP::OnShopPurchaseCB(bool isSuccess, const std::string& message, const Ref<vrel::IAPV4::IAPV4Receipt>& receipt) {
    if (!isSuccess) return VRELManager::shared()->shopRestore(On(this, &IAP::onIAPV4RestoreCB));
    // A payment that is put off counts as a success too; its receipt comes with a later restore.
    if (!Verify(receipt)) GiveUp(Util::UIText(message));
}

// Only a store that has looked can say that nothing was paid.
void IAP::onIAPV4RestoreCB(bool isSuccess, const std::string&, const vrel::IAPV4::Receipts& receipts) {
    // Receipts of other products are kept as well, so that a later BuyGoods for them becomes a
    // claim.
    std::ranges::for_each(receipts, OpenReceipts::Keep);
    for (const auto& receipt : receipts)
        if (receipt->product.marketPid == currentPid && transMap.contains(currentPid) && Verify(receipt)) return;
    GiveUp(Util::UIText(isSuccess ? "__iap_user_cancel" : "UI_PURCHASE_UNKNOWN"));
}

// Returns true once the request is on its way, and IapVerifyRecv takes over from there. False
// means that nothing was sent and the caller has to end the purchase itself. A null receipt leaves
// product null, so the test below stops before it reads the receipt.
bool IAP::Verify(const Ref<vrel::IAPV4::IAPV4Receipt>& receipt) {
    const auto* product = receipt ? Table::GenData().Billing.Find(receipt->product.marketPid) : nullptr;
    if (!product || receipt->bypassInfo.empty() || receipt->type == vrel::IAPV4::IAPV4Type::ONESTORE) return false;
    // Kept before the server is asked: if the answer gets lost, the next BuyGoods finds the
    // receipt and claims it.
    OpenReceipts::Keep(receipt);
    const bool isReal = vrel::Configuration::getZone() == vrel::ZoneType::REAL;
    Net::AskRaw(Make<Net::IapVerifyReceipt::Req>(product->ProductID(), receipt->bypassInfo, isReal, false),
                On(this, &IAP::IapVerifyRecv));
    return true;
}

// A refused check is thrown before trans is set, so Fail shows a popup and the caller's handler
// isn't called. Errors after that point go to the handler.
void IAP::IapVerifyRecv(const std::string& result, const std::string& reply, const Ref<Net::ReqBase>& request) {
    std::optional<IAPTrans> trans;
    try {
        if (result != Net::Result::SUCCESS) throw GameError(result);
        trans = PendingOf(request.As<Net::IapVerifyReceipt::Req>()->idx);
        const Ref<Net::IAP> verified = PurchaseIn<Net::IapVerifyReceipt>(result, reply);
        // The player has just tried to pay, yet the receipt belongs to goods delivered before, so
        // the old transaction is closed and the payment started again. A claim goes on below
        // instead, which finishes the store's transaction.
        if (verified->State() == App::Enum::IAP_STATE::DELIVERED && !trans->isClaim) return BuyAnew(trans->code);
        // Has to come before Remember, which puts this purchase into the history that is being
        // judged.
        isFirstPurchase = HasNeverBought();
        Remember(verified);
        FinishAndEnd(trans->code, *verified);
    } catch (const std::exception& error) {
        Fail(error, trans, request);
    }
}

// The store has refused to sell it, since it has not closed an earlier purchase that has long arrived.
void IAP::BuyAnew(const std::string& pid) {
    VRELManager::shared()->shopTransactionFinish(pid, {this, [this, pid](bool isSuccess, const std::string&) {
                                                           if (!isSuccess)
                                                               return GiveUp(Util::UIText("__iap_not_available"));
                                                           // Otherwise the old receipt would turn the next
                                                           // BuyGoods into a claim of goods that have already
                                                           // come.
                                                           OpenReceipts::Drop(pid);
                                                           shopPurchase(pid);
                                                       }});
}

// An empty history counts as never bought. An entry that is VERIFIED with a Buy of 1 doesn't
// change that, but a DELIVERED one or a Buy of 2 does.
bool IAP::HasNeverBought() {
    return std::ranges::all_of(PurchaseHistory().Values(), [](const Ref<Net::IAP>& entry) {
        return entry->State() != App::Enum::IAP_STATE::DELIVERED && entry->Buy() < 2;
    });
}

// The goods are delivered whatever the store says.
void IAP::FinishAndEnd(const std::string& pid, const Net::IAP& verified) {
    // Built before the store is called, so the callback doesn't depend on how long verified lives.
    const auto request = Make<Net::IapEndProcess::Req>(verified.ProuctId(), verified.Tid());
    const auto end = [this, request](bool, const std::string&) { Net::AskRaw(request, On(this, &IAP::IapResultRecv)); };
    VRELManager::shared()->shopTransactionFinish(pid, {this, end});
}

void IAP::IapResultRecv(const std::string& result, const std::string& reply, const Ref<Net::ReqBase>& request) {
    std::optional<IAPTrans> trans;
    try {
        const auto asked = request.As<Net::IapEndProcess::Req>();
        if (asked->result != 1) throw GameError(Text::Format("__result is {0}", asked->result));
        trans = PendingOf(ProductEndedBy(*asked));
        Remember(PurchaseIn<Net::IapEndProcess>(result, reply));
        OpenReceipts::Drop(trans->code);
        // The exchange clears the flag, so one purchase sends the event once.
        if (std::exchange(isFirstPurchase, false)) VRELManager::shared()->SendEvent("First_Purchase");

        // Not every refusal gets as far as the screen that would end the busy panel.
        if (result != Net::Result::SUCCESS) Popups::EndBusy();
        // trans is a copy, so its handler outlives the erased entry and may start another purchase
        // of the same product.
        transMap.erase(trans->code);
        trans->recv(result, reply, request);
    } catch (const std::exception& error) {
        Fail(error, trans, request);
    }
}

IAP::IAPTrans IAP::PendingOf(int idx) const {
    const auto found = transMap.find(Table::Reader().Billing[idx].Google());
    if (found == transMap.end()) throw GameError("__not_existed_trans");
    return found->second;
}

void IAP::Fail(const std::exception& error, const std::optional<IAPTrans>& trans, const Ref<Net::ReqBase>& request) {
    if (!trans) {
        if (error.what() == std::string_view(Net::Result::EXPIRED)) return Popups::EndBusy();  // the reload tells
        AppLogger::OnException(error);
        return GiveUp(Util::ErrorText(error));
    }
    Popups::EndBusy();
    // Puts the entry back when it was erased before the handler threw; an entry that is still
    // there stays as it is.
    transMap.try_emplace(trans->code, *trans);
    trans->recv(error.what(), {}, request);
}

}  // namespace Platform
