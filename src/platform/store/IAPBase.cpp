/*
 * Chooses the store by market number: 1 and 2 put IAP on the host, 3 puts OneStore on a persistent
 * node named OBJECT_NAME, the name its adapter is created with too; others get null.
 */
#include "platform/store/IAPBase.h"

#include "core/settings/Const.h"
#include "engine/scene/Node.h"
#include "platform/store/IAP.h"
#include "platform/store/OneStore.h"

DESCRIBE(Platform::IAPBase) {}

namespace Platform {

Ref<IAPBase> IAPBase::CreateForMarket(const Ref<Node>& host) {
    if (Const::Market() == 1 || Const::Market() == 2) return host->Add<IAP>();
    if (Const::Market() != 3) return nullptr;
    const Ref<Node> node = Node::Create(OneStore::OBJECT_NAME);
    node->persistent = true;
    return node->Add<OneStore>();
}

OrderedMap<std::string, IAPBase::IAPDesc>& IAPBase::Meta() {
    return Service<OrderedMap<std::string, IAPDesc>>();
}

}  // namespace Platform
