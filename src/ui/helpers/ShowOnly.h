#pragma once

#include <vector>

#include "engine/scene/Node.h"

namespace Util {

// Of the parts, nodes or what stands on them, that one shows; none for a place outside.
template <class Part>
void ShowOnly(const std::vector<Ref<Part>>& parts, int64_t place) {
    for (int64_t i = 0; i < std::ssize(parts); ++i) {
        if constexpr (std::is_same_v<Part, Node>)
            parts[i]->SetActive(i == place);
        else
            parts[i]->GetNode()->SetActive(i == place);
    }
}

}  // namespace Util
