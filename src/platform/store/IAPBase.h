#pragma once

#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "net/protocol/OnNetRecv.h"

namespace Platform {

// Sells a product of the table Billing for real money.
class IAPBase : public Component {
    COMPONENT(IAPBase, Component)

public:
    struct IAPDesc {
        std::string isoCurrencyCode;
        double localizedPrice = 0;
    };

    // Makes the store of this build's market: the first one on `host`, the second on a node of its own. None for any
    // other market. Call it once.
    static Ref<IAPBase> CreateForMarket(const Ref<Node>& host);

    // The prices of the second store by product code.
    static OrderedMap<std::string, IAPDesc>& Meta();

    // `onRecv` gets the reply to "_iap_end_process" and then ends the busy panel. A purchase that ends earlier ends the
    // busy panel itself, and either shows a popup or gives `onRecv` the failure without a reply.
    virtual void BuyGoods(int /*idx*/, App::Net::OnNetRecv /*onRecv*/) {}
};

}  // namespace Platform
