#pragma once

#include "core/json/NJson.h"
#include "model/user/User.h"
#include "net/operations/Purchases.h"
#include "net/protocol/Result.h"

// What both stores do with the server's replies. Each throws the text key of what is wrong.
namespace Platform {

inline App::Net::IAPMap& PurchaseHistory() {
    return Global::Data::User().IAPHistory();
}

// The purchase record of a reply.
template <class Operation>
Ref<App::Net::IAP> PurchaseIn(const std::string& result, const std::string& reply) {
    const Ref<typename Operation::Ack> ack = reply.empty() ? nullptr : NJson::Decode<typename Operation::Ack>(reply);
    if (!ack || !ack->iap) throw GameError(result == App::Net::Result::SUCCESS ? "__not_existed_goods" : result);
    return ack->iap;
}

// The product whose transaction a request ends.
inline int ProductEndedBy(const App::Net::IapEndProcess::Req& request) {
    const Ref<App::Net::IAP> entry = PurchaseHistory().FindByTid(request.transId.value_or(""));
    if (!entry) throw GameError("__not_existed_goods");
    return entry->ProuctId();
}

inline void Remember(const Ref<App::Net::IAP>& purchase) {
    if (const Ref<App::Net::IAP> entry = PurchaseHistory().GetOr(purchase->ProuctId()))
        entry->Set(*purchase);
    else
        PurchaseHistory().Add(purchase->ProuctId(), purchase);
}

}  // namespace Platform
