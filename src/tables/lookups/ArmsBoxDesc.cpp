/*
 * Files the box descriptions by box and level, and picks one for the player.
 */
#include "tables/lookups/ArmsBoxDesc.h"

#include "tables/lookups/BoxLevel.h"

namespace Table::Ganerate {

ArmsBoxDesc::ArmsBoxDesc(const TBL::ArmsBoxDesc& table) {
    // The base's operator is named because this class's own [] hides it and returns a row by
    // value.
    for (auto [id, row] : table) OrderedMap::operator[](row.BoxID()).Set(row.BoxLv(), row);
}

TBL::Data::CArmsBoxDesc ArmsBoxDesc::Item(int key) const {
    const auto* levels = Find(key);
    return levels ? AtPlayersBoxLevel(*levels) : TBL::Data::CArmsBoxDesc();
}

}  // namespace Table::Ganerate
