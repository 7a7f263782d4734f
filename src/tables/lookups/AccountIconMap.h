#pragma once

#include "tables/lookups/Lookups.h"
#include "tables/rows/CAccountLv.h"

namespace Table::Ganerate {

// The used account levels in groups of sixteen, numbered from 1.
class AccountIconMap {
public:
    using Items = Group<TBL::Data::CAccountLv>;

    explicit AccountIconMap(const TBL::AccountLv& table);

    // The group of the highest row at or below a level; 1 when there is none.
    int GetIconGrpNum(int nowLvl) const;

    Items items;
};

}  // namespace Table::Ganerate
