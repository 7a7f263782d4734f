/*
 * Connects the model to the platform services. Constructing CPlatform installs a store link and a
 * device link in place of the model's own. Purchases then go to the platform's store, while events
 * and local notifications go to the shared manager.
 */
#include "platform/CPlatform.h"

#include "model/user/Links.h"
#include "platform/GamePlatform.h"
#include "platform/manager/VRELManager.h"

namespace {

class PlatformStoreLink : public App::Data::StoreLink {
public:
    void BuyGoods(int productId, App::Net::OnNetRecv recv) override {
        const Ref<Platform::IAPBase> store = Global::Platform().IAP;
        // Without a platform store the base class handles the purchase. The conditional evaluates
        // just one branch, so recv is moved once.
        store ? store->BuyGoods(productId, std::move(recv)) : StoreLink::BuyGoods(productId, std::move(recv));
    }

    std::string MarketPidOf(const Ref<vrel::IAPV4::IAPV4Receipt>& receipt) const override {
        // The receipt must not be null.
        return receipt->product.marketPid;
    }

    void ConfirmAuthType() override { GamePlatform::Inst()->SetAuthType(GamePlatform::Inst()->tmpAuthType); }
};

// The model still speaks while the application closes, when the manager has gone.
class PlatformDeviceLink : public App::Data::DeviceLink {
public:
    void SendEvent(const std::string& name) override {
        // Fetched anew for each call and held in a local while in use; once the manager has gone,
        // the event is dropped.
        if (const auto manager = VRELManager::shared()) manager->SendEvent(name);
    }

    void RegisterLocalPush(const std::string& title, const std::string& text, int seconds) override {
        if (const auto manager = VRELManager::shared()) manager->registerLocalPush(title, text, seconds);
    }

    void UnregisterLocalPushAll() override {
        if (const auto manager = VRELManager::shared()) manager->unregisterLocalPushAll();
    }
};

}  // namespace

Global::CPlatform::CPlatform() {
    App::Data::StoreLink::Use<PlatformStoreLink>();
    App::Data::DeviceLink::Use<PlatformDeviceLink>();
}

Global::CPlatform& Global::Platform() {
    return Service<CPlatform>();
}
