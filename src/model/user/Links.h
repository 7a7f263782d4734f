#pragma once

#include <string>

#include "engine/system/Replaceable.h"
#include "model/user/UserTypes.h"
#include "net/protocol/OnNetRecv.h"

namespace App::Data {

// The store and the sign-in, as far as the player's model needs them. The platform puts its own in place.
class StoreLink : public Replaceable<StoreLink> {
public:
    static std::shared_ptr<StoreLink> MakeDefault() { return std::make_shared<StoreLink>(); }

    // Runs the store's whole flow and tells its last result. Without a store every purchase fails.
    virtual void BuyGoods(int /*productId*/, Net::OnNetRecv recv) { recv("__iap_not_available", {}, nullptr); }
    virtual std::string MarketPidOf(const Ref<vrel::IAPV4::IAPV4Receipt>&) const { return {}; }
    // The account was linked: the pending sign-in type becomes the current one.
    virtual void ConfirmAuthType() {}
};

// Analytics and the device's notifications, as far as the model needs them. The platform puts its own in place.
class DeviceLink : public Replaceable<DeviceLink> {
public:
    static std::shared_ptr<DeviceLink> MakeDefault() { return std::make_shared<DeviceLink>(); }

    virtual void SendEvent(const std::string& /*name*/) {}
    virtual void RegisterLocalPush(const std::string& /*title*/, const std::string& /*text*/, int /*seconds*/) {}
    virtual void UnregisterLocalPushAll() {}
};

// What the model has the panel manager pass on to the main screen and the side menu.
class AccountRelays {
public:
    virtual ~AccountRelays() = default;
    virtual void SetAccountInfo() = 0;
    virtual void SetBattleBoxIcon(int boxId, int count) = 0;
};

// The map selection screen, as far as the rewards know it.
class MapTicketScreen {
public:
    virtual ~MapTicketScreen() = default;
    virtual void MapSelectionRefresh(bool isRefreshData) = 0;
};

}  // namespace App::Data
