/*
 * Keeps leases on a unit's floating texts, so it does not hold them alive, and drops expired ones
 * at each Add or Remove.
 */
#include "battle/show/FloatingValueList.h"

#include "battle/show/FloatingValue.h"

void FloatingValueList::Add(const Ref<Node>& go) {
    Remove(go);
    entries.push_back(go);
}

void FloatingValueList::Remove(const Ref<Node>& go) {
    std::erase_if(entries, [&](const Lease<Node>& entry) { return !entry || entry == go; });
}

void FloatingValueList::ClearAll() {
    // The list is emptied first, because Disable leads back to Remove, which would otherwise erase
    // from the vector being walked.
    for (const Lease<Node>& go : std::exchange(entries, {})) {
        const Ref<FloatingValue> text = go ? go->Get<FloatingValue>() : nullptr;
        if (text) Guard("FloatingValueList.ClearAll", [&] { text->Disable(); });
    }
}
