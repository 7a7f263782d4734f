#pragma once

#include <map>

#include "net/records/IAP.h"
#include "platform/sdk/IAPRecords.h"
#include "platform/store/IAPBase.h"

namespace Platform {

// A purchase in the publisher's store: pay, have the server verify the receipt, finish the store's transaction, have
// the server deliver. Whichever step was the last before a crash, the next BuyGoods goes on without a second payment.
class IAP : public IAPBase {
    COMPONENT(IAP, IAPBase)

public:
    void BuyGoods(int idx, App::Net::OnNetRecv onRecv) override;

    void shopPurchase(const std::string& pid);
    void OnShopPurchaseCB(bool isSuccess, const std::string& message, const Ref<vrel::IAPV4::IAPV4Receipt>& receipt);
    void onIAPV4RestoreCB(bool isSuccess, const std::string& message, const vrel::IAPV4::Receipts& receipts);
    void IapVerifyRecv(const std::string& result, const std::string& reply, const Ref<App::Net::ReqBase>& request);
    void IapResultRecv(const std::string& result, const std::string& reply, const Ref<App::Net::ReqBase>& request);

private:
    struct IAPTrans {
        std::string code;  // the store's id of the product
        App::Net::OnNetRecv recv;
        bool isClaim = false;  // it was paid for before
    };

    static bool HasNeverBought();
    bool Verify(const Ref<vrel::IAPV4::IAPV4Receipt>& receipt);
    void BuyAnew(const std::string& pid);
    void FinishAndEnd(const std::string& pid, const App::Net::IAP& verified);
    IAPTrans PendingOf(int idx) const;
    void Fail(const std::exception& error, const std::optional<IAPTrans>& trans, const Ref<App::Net::ReqBase>& request);

    bool isFirstPurchase = false;
    std::map<std::string, IAPTrans> transMap;
    std::string currentPid;  // of the purchase started last
};

}  // namespace Platform
