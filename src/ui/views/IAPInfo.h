#pragma once

#include "engine/base/OrderedMap.h"
#include "net/records/IAP.h"

namespace App::UI {

// The purchases that the shop treats as made, by product id. A product that is sold in a window counts only when it was
// bought in the present one, or is paid and not yet delivered.
class IAPInfo : public Object, public OrderedMap<int, Ref<Net::IAP>> {
public:
    IAPInfo() { SetData(); }

    // Adds from the purchase history; it never removes.
    void SetData();
    void Add(const Ref<Net::IAP>& entry) { Set(entry->ProuctId(), entry); }
};

}  // namespace App::UI
