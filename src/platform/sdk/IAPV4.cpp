/*
 * Sends purchase requests to the native side by method name and turns the replies into typed
 * listener calls. A request goes out through call with its listener and arguments; the reply
 * enters at executeEngine, where DeliverOnce uses READINGS to find the reader for that method. A
 * request's name must therefore also stand in a READINGS row, and the handler type there must
 * match the one the request took. Receipts pass through one factory, which picks the class by
 * store.
 */
#include "platform/sdk/IAPV4.h"

#include "platform/bridge/Calls.h"

namespace vrel::IAPV4 {
namespace {

constexpr Calls call{"IAPV4"};

// Reads one list element as a store, in the form List takes; an unknown name becomes
// GOOGLE_PLAYSTORE through getIAPV4Type.
IAPV4Type StoreOf(const JSONObject& name) {
    return getIAPV4Type(name.Text());
}

std::string TextOf(const JSONObject& text) {
    return text.Text();
}

// Methods share a row when their replies have the same layout and handler type.
// checkPromotePurchase can sit with transactionFinish because its handler type is an alias of that
// one.
const Reading READINGS[]{
    {{"marketConnect", "showMarketSelection"},
     [](const Reply& r) { r.Tell<onIAPV4MarketInfo>(r["iapV4TypeList"].List(StoreOf)); }},
    {{"getProductInfo", "getSubscriptionProductInfo"},
     [](const Reply& r) {
         r.Tell<onIAPV4ProductInfo>(r["iapV4ProductList"].List<IAPV4Product>(), r["balance"].Int());
     }},
    {{"purchase", "purchaseSubscriptionUpdate"},
     [](const Reply& r) { r.Tell<onIAPV4Purchase>(IAPV4ReceiptJsonTo4Receipt(r["iapV4Receipt"])); }},
    {{"restore", "restoreSubscription"},
     [](const Reply& r) {
         Receipts receipts = r["iapv4ReceiptList"].List(IAPV4ReceiptJsonTo4Receipt);
         // An element that is no object becomes a null receipt, so a list of object, null, object
         // shrinks from three to two here. The purchase reader has no such filter and can pass
         // null on.
         std::erase_if(receipts, [](const auto& receipt) { return !receipt; });
         r.Tell<onIAPV4Restore>(receipts);
     }},
    {{"transactionFinish", "checkPromotePurchase"},
     [](const Reply& r) { r.Tell<onIAPV4TransactionFinish>(r["marketPid"].Text()); }},
    {{"transactionMultiFinish"},
     [](const Reply& r) {
         // This handler takes no single ResultAPI in front, so TellOnly hands over just the two
         // lists.
         r.TellOnly<onIAPV4TransactionMultiFinish>(r["resultList"].List<ResultAPI>(), r["marketPidList"].List(TextOf));
     }},
    {{"getBalanceInfo", "showCharge"}, [](const Reply& r) { r.Tell<onIAPV4Balance>(r["balance"].Int()); }},
};

}  // namespace

void marketConnect(onIAPV4MarketInfo listener) {
    call("marketConnect", listener);
}

void showMarketSelection(onIAPV4MarketInfo listener) {
    call("showMarketSelection", listener);
}

void getProductInfo(onIAPV4ProductInfo listener) {
    call("getProductInfo", listener);
}

void getSubscriptionProductInfo(onIAPV4ProductInfo listener) {
    call("getSubscriptionProductInfo", listener);
}

void restore(onIAPV4Restore listener) {
    call("restore", listener);
}

void restoreSubscription(onIAPV4Restore listener) {
    call("restoreSubscription", listener);
}

void getBalanceInfo(onIAPV4Balance listener) {
    call("getBalanceInfo", listener);
}

void showCharge(onIAPV4Balance listener) {
    call("showCharge", listener);
}

void checkPromotePurchase(onIAPV4CheckPromotePurchase listener) {
    call("checkPromotePurchase", listener);
}

void purchase(const std::string& marketPid, const std::string& additionalInfo, onIAPV4Purchase listener) {
    call("purchase", listener, {{"marketPid", marketPid}, {"additionalInfo", additionalInfo}});
}

void purchaseSubscriptionUpdate(const std::string& marketPid, const std::string& oldMarketPid,
                                const std::string& additionalInfo, onIAPV4Purchase listener) {
    call("purchaseSubscriptionUpdate", listener,
         {{"marketPid", marketPid}, {"oldMarketPid", oldMarketPid}, {"additionalInfo", additionalInfo}});
}

void transactionFinish(const std::string& marketPid, onIAPV4TransactionFinish listener) {
    call("transactionFinish", listener, {{"marketPid", marketPid}});
}

void transactionMultiFinish(const std::vector<std::string>& marketPidList, onIAPV4TransactionMultiFinish listener) {
    call("transactionMultiFinish", listener, {{"marketPidList", JSONObject::ArrayOrNull(marketPidList)}});
}

IAPV4Type getIAPV4Type(std::string_view iapV4TypeName) {
    return ByName(iapV4TypeName, IAPV4Type::GOOGLE_PLAYSTORE);
}

Ref<IAPV4Receipt> IAPV4ReceiptJsonTo4Receipt(const JSONObject& iapV4ReceiptJson) {
    if (!iapV4ReceiptJson.IsObject()) return nullptr;
    // An unknown type name first becomes GOOGLE_PLAYSTORE and then falls to default, as does a
    // store without a case of its own, so both end as an IAPV4ReceiptGoogle.
    switch (StoreOf(iapV4ReceiptJson["type"])) {
        case IAPV4Type::APPLE_APPSTORE: return Make<IAPV4ReceiptApple>(iapV4ReceiptJson);
        case IAPV4Type::VREL_PAVO: return Make<IAPV4ReceiptPavo>(iapV4ReceiptJson);
        case IAPV4Type::ONESTORE: return Make<IAPV4ReceiptOneStoreV5>(iapV4ReceiptJson);
        default: return Make<IAPV4ReceiptGoogle>(iapV4ReceiptJson);
    }
}

void executeEngine(const JSONObject& reply) {
    DeliverOnce(reply, READINGS);
}

}  // namespace vrel::IAPV4
