#pragma once

#include <map>

#include "net/records/IAP.h"
#include "platform/outside/SecondStore.h"
#include "platform/store/IAPBase.h"

namespace Platform {

// A purchase in the second store: the server issues a transaction id, the player pays under that id, the store tells
// the server, and the purchase is ended once the server reports it as verified.
class OneStore : public IAPBase {
    COMPONENT(OneStore, IAPBase)

public:
    static constexpr const char* OBJECT_NAME = "OneStore";

    // After a payment the server is asked so often, so many seconds apart, whether it has heard of it.
    static constexpr int MAX_RETRY = 5;
    static constexpr float RETRY_SECONDS = 2;

    void BuyGoods(int idx, App::Net::OnNetRecv onRecv) override;
    void LoadStoreItemInfo();

    // To the adapter; they throw when there is none.
    void RequestProductInfo();
    void RequestPurchaseHistory(const std::vector<std::string>& productIds);
    void RequestCheckPurchasability(const std::vector<std::string>& productIds);
    void RequestPayment(const std::string& productId, const std::string& productName, const std::string& tid);
    void Exit();

    // From the adapter.
    void CommandResponse(const std::string& text);
    void CommandError(const std::string& text);
    void PaymentResponse(const std::string& text);
    void PaymentError(const std::string& text);

    void PurchasIapGetTransID(int idx);
    void IapTransIdRecv(const std::string& result, const std::string& reply, const Ref<App::Net::ReqBase>& request);
    void IapResultRecv(const std::string& result, const std::string& reply, const Ref<App::Net::ReqBase>& request);

    void OnStart() override;
    void OnDestroy() override { iapRequestAdapter.reset(); }

private:
    struct IAPTrans {
        int productId = 0;
        std::string TID;
        int64_t date = 0;
        int retry = 0;
        Ref<App::Net::IAP> item;
        App::Net::OnNetRecv recv;
    };

    SecondStore::Adapter& Adapter() const;
    IAPTrans& PendingOf(int idx);
    void EndProcess(const App::Net::IAP& item);
    void AwaitVerification(IAPTrans& trans);
    Routine AskAgainLater(int idx);

    std::unique_ptr<SecondStore::Adapter> iapRequestAdapter;
    std::map<std::string, IAPTrans> transMap;  // by the store's id of the product
};

}  // namespace Platform
