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

// The map selection screen, as far as the rewards know it.
class MapTicketScreen {
public:
    virtual ~MapTicketScreen() = default;
    virtual void MapSelectionRefresh(bool isRefreshData) = 0;
};

}  // namespace App::Data
