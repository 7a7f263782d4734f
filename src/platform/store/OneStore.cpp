/*
 * Sells through the second store, where the server's transaction id ties the payment to the
 * purchase. BuyGoods asks for that id, IapTransIdRecv opens the payment with it, and
 * PaymentResponse notes the payment and asks the server again. The same IapTransIdRecv then either
 * ends the purchase, when it is reported as verified, or has AwaitVerification ask later. transMap
 * carries the purchase between these callbacks by the store's product id, and the receipt kept in
 * OpenReceipts tells a paid purchase from an unpaid one. Prices come in separately through
 * CommandResponse.
 */
#include "platform/store/OneStore.h"

#include "core/enums/IAP_STATE.h"
#include "core/log/AppLogger.h"
#include "core/settings/CInfo.h"
#include "core/settings/Settings.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "net/connection/Ask.h"
#include "platform/Popups.h"
#include "platform/bridge/JSONObject.h"
#include "platform/store/OpenReceipts.h"
#include "platform/store/PurchaseReplies.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"
#include "tables/texts/UIText.h"

DESCRIBE(Platform::OneStore) {
    METHOD(CommandResponse);
    METHOD(CommandError);
    METHOD(PaymentResponse);
    METHOD(PaymentError);
}

namespace Platform {
namespace {

namespace Net = App::Net;
using vrel::JSONObject;

constexpr char PAID[] = "0000";

const std::string& AppId() {
    return Global::Settings().oneStoreAppId;
}

void LogError(const char* where, const std::string& text) {
    const JSONObject error = JSONObject::Parse(text);
    AppLogger::Debug("{0}. requestId:{1}, errorCode:{2}, errorMessage:{3}", where, error["requestId"].Text(),
                     error["errorCode"].Text(), error["errorMessage"].Text());
}

void SetCashItemInfo(const JSONObject& response) {
    if (response["method"].Text() != "request_product_info") return;
    OrderedMap<std::string, std::string> codes;
    // The store answers with its own product ids, while Meta is kept by product code, so this
    // table translates between them.
    for (const auto row : Table::Reader().Billing.Values()) codes.Set(row.OneStore(), row.ProductCode());

    for (const JSONObject& product : response["result"]["product"].Children()) {
        const std::string id = product["id"].Text();
        // Caught inside the loop, so a product with a GameError is logged and the others still get
        // their price.
        try {
            const double price = ParseDouble(product["price"].Print());
            IAPBase::Meta().Set(codes.At(id), {"KRW", price});
            AppLogger::Debug("SetCashItemInfo. code:{0}, price:{1}", codes.At(id), price);
        } catch (const GameError& error) {
            AppLogger::Warn("SetCashItemInfo. code:{0}, ex:{1}", id, error.what());
        }
    }
}

}  // namespace

// An error here is only logged. Without an adapter the component stays, and each request to the
// store throws from Adapter().
void OneStore::OnStart() try {
    if (SecondStore::Inst().IsEditor()) return;
    const std::string& branch = Global::Info().Branch;
    // The last argument is false for the branches "live" and "review" and true for any other name.
    iapRequestAdapter = SecondStore::Inst().CreateAdapter(OBJECT_NAME, branch != "live" && branch != "review");
    LoadStoreItemInfo();
} catch (const std::exception& error) {
    AppLogger::Warn("OneStore.Start. ex:{0}", error.what());
    AppLogger::OnException(error);
}

SecondStore::Adapter& OneStore::Adapter() const {
    if (!iapRequestAdapter) throw GameError("UI_POPUP_GOOGLE_LOGIN_NEED_TEXT");
    return *iapRequestAdapter;
}

void OneStore::LoadStoreItemInfo() {
    // Prices that have come once are kept in the shared Meta, so a later start doesn't ask again.
    if (Meta().IsEmpty()) RequestProductInfo();
}

void OneStore::RequestProductInfo() {
    Adapter().requestProductInfo(false, AppId());
}

void OneStore::RequestPurchaseHistory(const std::vector<std::string>& productIds) {
    Adapter().requestPurchaseHistory(false, AppId(), productIds);
}

void OneStore::RequestCheckPurchasability(const std::vector<std::string>& productIds) {
    Adapter().requestCheckPurchasability(false, AppId(), productIds);
}

void OneStore::RequestPayment(const std::string& productId, const std::string& productName, const std::string& tid) {
    Adapter().requestPayment(AppId(), productId, productName, tid, {});
}

void OneStore::Exit() {
    Adapter().exit();
}

void OneStore::CommandResponse(const std::string& text) {
    SetCashItemInfo(JSONObject::Parse(text));
}

void OneStore::CommandError(const std::string& text) {
    LogError("CommandError", text);
}

// The buyer's handler isn't told and the entry stays in transMap, ready for the next BuyGoods.
void OneStore::PaymentError(const std::string& text) {
    LogError("PaymentError", text);
    Popups::EndBusy();
}

void OneStore::BuyGoods(int idx, Net::OnNetRecv onRecv) {
    const auto row = Table::Reader().Billing[idx];
    const Ref<Net::IAP> item = PurchaseHistory().GetOr(idx, Make<Net::IAP>(idx));
    const IAPTrans fresh{idx, {}, Global::Utils().Secs(), 0, item, {}};
    // An entry left by an earlier attempt is kept with its TID, and fresh is used only when there
    // is none. The retry count and the handler are renewed in both cases.
    IAPTrans& trans = transMap.try_emplace(row.OneStore(), fresh).first->second;
    trans.retry = 0;
    trans.recv = std::move(onRecv);  // an earlier attempt may have been cancelled on another screen
    item->State() == App::Enum::IAP_STATE::VERIFIED ? EndProcess(*item) : PurchasIapGetTransID(row.ProductID());
}

void OneStore::PurchasIapGetTransID(int idx) {
    Net::AskRaw(Make<Net::IapGetTransID::Req>(idx), On(this, &OneStore::IapTransIdRecv));
}

// Runs for the first request and for each later question about the same purchase. What happens
// next depends on the state the server reports and on whether a receipt is kept.
void OneStore::IapTransIdRecv(const std::string& result, const std::string& reply, const Ref<Net::ReqBase>& request) {
    Net::OnNetRecv recv;
    try {
        IAPTrans& trans = PendingOf(request.As<Net::IapGetTransID::Req>()->idx);
        // Copied before the result is checked, so the catch block can hand a refusal to the buyer.
        // It stays empty when no purchase is pending, and the error is then logged.
        recv = trans.recv;
        if (result != Net::Result::SUCCESS) throw GameError(result);
        const Ref<Net::IAP> item = PurchaseIn<Net::IapGetTransID>(result, reply);
        Remember(item);
        // A receipt pays for one transaction only. The server has a new one when it has delivered the last.
        const std::string pid = Table::Reader().Billing[trans.productId].Google();
        // If the kept receipt is for T1 and the server now names T2, T1 has been used up: the
        // receipt is dropped and the buyer gets the error. With T1 in both places the purchase
        // goes on.
        if (const auto paid = OpenReceipts::Of(pid); paid && paid->bypassInfo != item->Tid()) {
            OpenReceipts::Drop(pid);
            throw GameError("__iap_already_receive");
        }
        trans.TID = item->Tid();
        trans.item = item;

        if (item->State() == App::Enum::IAP_STATE::VERIFIED) return EndProcess(*item);
        // A kept receipt means that the player has paid, so the payment must not be opened again
        // while the server hasn't verified it.
        if (OpenReceipts::Of(pid)) return AwaitVerification(trans);
        RequestPayment(Table::Reader().Billing[trans.productId].OneStore(), {}, trans.TID);
    } catch (const std::exception& error) {
        Popups::EndBusy();
        recv ? recv(error.what(), {}, request) : AppLogger::OnException(error);
    }
}

void OneStore::PaymentResponse(const std::string& text) {
    const JSONObject result = JSONObject::Parse(text)["result"];
    if (result["code"].Text() != PAID || result["receipt"].Text().empty()) return Popups::EndBusy();

    const auto& products = result["product"].Children();
    // An empty product list is treated like an unknown product, which also keeps front() from
    // being called on it.
    const auto paid = products.empty() ? transMap.end() : transMap.find(products.front()["id"].Text());
    if (paid == transMap.end()) {
        AppLogger::Debug("transMap is not found");
        return Popups::EndBusy();
    }
    // Has to come before the question to the server: without the receipt IapTransIdRecv would take
    // an unverified purchase for unpaid and open a second payment.
    OpenReceipts::KeepOfTransaction(Table::Reader().Billing[paid->second.productId].Google(), paid->second.TID);
    PurchasIapGetTransID(paid->second.productId);
}

// When the server has still not heard of the payment, the purchase waits to be claimed: the next BuyGoods asks again.
void OneStore::AwaitVerification(IAPTrans& trans) {
    // With MAX_RETRY at 5 the first four unverified answers each lead to another question after 2
    // seconds, and the fifth shows the popup. That makes five questions with 8 seconds of waiting
    // between them, besides the time the answers take.
    if (++trans.retry < MAX_RETRY) {
        Start(AskAgainLater(trans.productId));
        return;
    }
    Popups::EndBusy();
    const std::string name = Table::Reader().Billing[trans.productId].ProductName();
    Popups::Show(Popups::POPUP_STATE::NORMAL, Text::Format(Util::UIText("UI_ETC_090"), name));
}

Routine OneStore::AskAgainLater(int idx) {
    co_await Wait::RealSeconds(RETRY_SECONDS);
    // The purchase may have ended during the wait. That is also why the routine takes the
    // product's number and not a reference to the entry.
    if (transMap.contains(Table::Reader().Billing[idx].OneStore())) PurchasIapGetTransID(idx);
}

void OneStore::EndProcess(const Net::IAP& item) {
    Net::AskRaw(Make<Net::IapEndProcess::Req>(item.ProuctId(), item.Tid()), On(this, &OneStore::IapResultRecv));
}

void OneStore::IapResultRecv(const std::string& result, const std::string& reply, const Ref<Net::ReqBase>& request) {
    Net::OnNetRecv recv;
    try {
        const auto asked = request.As<Net::IapEndProcess::Req>();
        // The product is looked up through ProductEndedBy when the request's result is 1;
        // otherwise the request's own idx names it.
        const int idx = asked->result == 1 ? ProductEndedBy(*asked) : asked->idx;
        // The handler is copied out, since the entry is erased before it is called and the catch
        // block needs it too.
        recv = PendingOf(idx).recv;
        if (asked->result == 1) {
            const Ref<Net::IAP> ended = PurchaseIn<Net::IapEndProcess>(result, reply);
            if (!PurchaseHistory().Contains(ended->ProuctId())) throw GameError("__not_existed_IAPHistory");
            Remember(ended);
        }
        // A receipt left behind would make IapTransIdRecv take the next purchase of this product
        // for one already paid.
        OpenReceipts::Drop(Table::Reader().Billing[idx].Google());
        if (result != Net::Result::SUCCESS) Popups::EndBusy();
        transMap.erase(Table::Reader().Billing[idx].OneStore());
        recv(result, reply, request);
    } catch (const std::exception& error) {
        Popups::EndBusy();
        if (result != Net::Result::EXPIRED) {  // of a lost answer the reload tells
            Popups::Show(Popups::POPUP_STATE::ERROR, Util::ErrorText(error));
            AppLogger::OnException(error);
        }
        recv(error.what(), {}, request);
    }
}

// Returns a reference into transMap, so that changes to TID and retry last. It is valid until the
// entry is erased.
OneStore::IAPTrans& OneStore::PendingOf(int idx) {
    const auto found = transMap.find(Table::Reader().Billing[idx].OneStore());
    if (found == transMap.end()) throw GameError("__not_existed_trans");
    return found->second;
}

}  // namespace Platform
