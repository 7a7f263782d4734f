#pragma once

#include "tables/lookups/Lookups.h"
#include "tables/rows/CArmsBoxDesc.h"

namespace Table::Ganerate {

// Names and pictures of weapon boxes, by BoxID and then BoxLv.
class ArmsBoxDesc : public Index<Index<TBL::Data::CArmsBoxDesc>> {
public:
    explicit ArmsBoxDesc(const TBL::ArmsBoxDesc& table);

    // The row for the player's box level, else that of level 1; the empty row for an unknown box.
    TBL::Data::CArmsBoxDesc Item(int key) const;
    TBL::Data::CArmsBoxDesc operator[](int key) const { return Item(key); }
};

}  // namespace Table::Ganerate
