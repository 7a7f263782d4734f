#pragma once

#include <vector>

#include "engine/scene/Node.h"

// The floating texts of one unit, so that they can go when it does. A text that ends leaves it by itself.
class FloatingValueList {
public:
    // One that is listed already is not added twice.
    void Add(const Ref<Node>& go);
    void Remove(const Ref<Node>& go);
    int Count() const { return static_cast<int>(entries.size()); }

    void ClearAll();

private:
    std::vector<Lease<Node>> entries;
};
