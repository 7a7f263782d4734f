/*
 * Decides whether a component lies in a scope and whether a key means a node.
 */
#include "engine/content/loader/Source.h"

#include <algorithm>

bool SourceComponent::IsIn(int scope) const {
    return scope == 0 || std::ranges::count(scopes, scope) > 0;
}

bool SourceNode::IsCalled(std::string_view key) const {
    return Name() == key || std::ranges::count(ids, key, &SourceId::name) > 0;
}
