/*
 * Offers the schemas listed in Schemas.inc, to walk in order or to find by exact name.
 */
#include "tables/store/Schema.h"

#include <algorithm>

namespace TBL {
namespace {
#include "tables/Schemas.inc"
}

std::span<const Schema> Schema::All() {
    return schemas;
}

const Schema* Schema::Find(std::string_view name) {
    const Schema* found = std::ranges::find(schemas, name, &Schema::name);
    // An unknown name gives null.
    return found == std::end(schemas) ? nullptr : found;
}

}  // namespace TBL
