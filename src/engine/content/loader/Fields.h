#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

// Walks over listed fields without knowing their types.
namespace Fields {

// Tells what a copied link leads to.
using LinkMap = std::function<Object*(Object* original)>;

// Values, records and lists in full; links only when there is a map.
void Copy(const FieldType& type, void* to, void* from, const LinkMap* links = nullptr);

// The names of the links, lists of links and records that are empty and not optional.
std::vector<std::string> Unbound(Component& component);

}  // namespace Fields
