#pragma once

#include <vector>

#include "engine/content/Template.h"
#include "engine/widgets/Arranger.h"

// A short list: shows so many rows below `list`, makes those that are missing and keeps the rest for later. A list of
// more than about 20 entries is a ZYUIWrapContent.
template <class Row>
std::vector<Ref<Row>> Rows(const Ref<Node>& list, const Template& pattern, size_t count) {
    while (list->ChildrenView().size() < count) pattern.Instantiate(list);
    std::vector<Ref<Row>> rows;
    for (const Ref<Node>& child : list->Children()) {
        child->SetActive(rows.size() < count);
        if (child->IsActive()) rows.push_back(child->Get<Row>());
    }
    if (const Ref<Arranger> arranger = list->Get<Arranger>()) arranger->Reposition();
    return rows;
}
