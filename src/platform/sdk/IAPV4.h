/*
 * Declares the requests of the purchase service, the handler types their answers arrive in, and
 * the conversion of receipt JSON into store classes. A caller passes a listener with the request
 * and learns the outcome there, since the requests return nothing. Replies from the native side
 * come in through executeEngine.
 */
#pragma once

#include "engine/base/Event.h"
#include "platform/bridge/ResultAPI.h"
#include "platform/sdk/IAPRecords.h"

// The purchase service. Each call is answered once, in a later frame.
namespace vrel::IAPV4 {

using onIAPV4MarketInfo = Handler<const ResultAPI&, const std::vector<IAPV4Type>&>;
using onIAPV4ProductInfo = Handler<const ResultAPI&, const Products&, int /*balance*/>;
using onIAPV4Purchase = Handler<const ResultAPI&, const Ref<IAPV4Receipt>&>;
using onIAPV4Restore = Handler<const ResultAPI&, const Receipts&>;
using onIAPV4TransactionFinish = Handler<const ResultAPI&, const std::string& /*marketPid*/>;
using onIAPV4TransactionMultiFinish = Handler<const std::vector<ResultAPI>&, const std::vector<std::string>&>;
using onIAPV4Balance = Handler<const ResultAPI&, int>;
using onIAPV4CheckPromotePurchase = onIAPV4TransactionFinish;

void marketConnect(onIAPV4MarketInfo listener);
void showMarketSelection(onIAPV4MarketInfo listener);
void getProductInfo(onIAPV4ProductInfo listener);
void getSubscriptionProductInfo(onIAPV4ProductInfo listener);
// The listener's receipt is null when the reply carries no receipt object, so check it before use.
void purchase(const std::string& marketPid, const std::string& additionalInfo, onIAPV4Purchase listener);
void purchaseSubscriptionUpdate(const std::string& marketPid, const std::string& oldMarketPid,
                                const std::string& additionalInfo, onIAPV4Purchase listener);
// Entries without a receipt object are dropped, so the list may be empty but holds no null.
void restore(onIAPV4Restore listener);
void restoreSubscription(onIAPV4Restore listener);
void transactionFinish(const std::string& marketPid, onIAPV4TransactionFinish listener);
// Answers with a list of results and a list of marketPid texts instead of one result for the whole
// request.
void transactionMultiFinish(const std::vector<std::string>& marketPidList, onIAPV4TransactionMultiFinish listener);
void getBalanceInfo(onIAPV4Balance listener);
void showCharge(onIAPV4Balance listener);
void checkPromotePurchase(onIAPV4CheckPromotePurchase listener);

IAPV4Type getIAPV4Type(std::string_view iapV4TypeName);  // GOOGLE_PLAYSTORE for an unknown name
// The receipt of its store's class; none for no object.
Ref<IAPV4Receipt> IAPV4ReceiptJsonTo4Receipt(const JSONObject& iapV4ReceiptJson);

void executeEngine(const JSONObject& reply);

}  // namespace vrel::IAPV4
