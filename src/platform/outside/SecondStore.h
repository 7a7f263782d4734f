#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/system/Replaceable.h"

namespace Platform {

// The second store's purchase library on this device. The one to start with is not there.
class SecondStore : public Replaceable<SecondStore> {
public:
    // Answers with the messages CommandResponse, CommandError, PaymentResponse and PaymentError (SendMessage).
    class Adapter {
    public:
        using Ids = std::vector<std::string>;

        virtual ~Adapter() = default;
        virtual void requestProductInfo(bool flag, const std::string& appId) = 0;
        virtual void requestPurchaseHistory(bool flag, const std::string& appId, const Ids& productIds) = 0;
        virtual void requestCheckPurchasability(bool flag, const std::string& appId, const Ids& productIds) = 0;
        virtual void requestPayment(const std::string& appId, const std::string& productId,
                                    const std::string& productName, const std::string& tid,
                                    const std::string& bpInfo) = 0;
        virtual void exit() = 0;
    };

    static std::shared_ptr<SecondStore> MakeDefault() { return std::make_shared<SecondStore>(); }

    virtual bool IsEditor() const { return false; }
    // The adapter's answers go to the node of that name. None when no activity can host the store's screens.
    virtual std::unique_ptr<Adapter> CreateAdapter(const std::string& /*objectName*/, bool /*debug*/) { return {}; }
};

}  // namespace Platform
