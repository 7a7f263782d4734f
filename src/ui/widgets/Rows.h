#pragma once

#include <vector>

#include "engine/content/Template.h"

// Shows a row of each of these templates below `list`, in that order: makes those that are missing, and keeps the rest
// for later. The list holds nothing else, and its rows keep the name of their template.
std::vector<Ref<Node>> ShowRows(const Ref<Node>& list, const std::vector<Template>& patterns);
std::vector<Ref<Node>> ShowRows(const Ref<Node>& list, const Template& pattern, size_t count);

// A short list of `count` rows, all of one kind. One of more than about 20 entries is a ZYUIWrapContent.
template <class Row>
std::vector<Ref<Row>> Rows(const Ref<Node>& list, const Template& pattern, size_t count) {
    const std::vector<Ref<Node>> shown = ShowRows(list, pattern, count);
    std::vector<Ref<Row>> rows(count);
    for (size_t i = 0; i < count; ++i) rows[i] = shown[i]->Get<Row>();
    return rows;
}
