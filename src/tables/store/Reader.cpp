/*
 * Builds typed maps over the buffers of a Version and throws when a buffer it needs is missing.
 */
#include "tables/Reader.h"

#include "tables/store/Version.h"

namespace TBL {
namespace {

const std::shared_ptr<const Buffer>& BufferOf(const Version& version, const std::string& name) {
    const Version::Item* item = version.Find(name);
    if (!item || !item->buf) throw GameError("the table set lacks " + name);
    return item->buf;
}

template <class TableMap>
const TableMap& Keep(std::vector<std::shared_ptr<const void>>& maps, const Version& version, const char* name) {
    const auto* map = new TableMap(BufferOf(version, name));
    // The vector owns the map through an untyped pointer whose deleter knows the type; the
    // returned reference stays valid when the vector grows.
    maps.emplace_back(
        static_cast<const void*>(map), +[](const void* kept) { delete static_cast<const TableMap*>(kept); });
    return *map;
}

}  // namespace

Reader::Reader(const Version& version)
    :
#include "tables/ReaderFields.inc"
{
}

}  // namespace TBL
