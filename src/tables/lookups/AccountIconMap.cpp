/*
 * Splits the used account levels into groups and finds the group for a level.
 */
#include "tables/lookups/AccountIconMap.h"

namespace Table::Ganerate {

AccountIconMap::AccountIconMap(const TBL::AccountLv& table) {
    constexpr int GROUP_SIZE = 16;
    int used = 0;
    // Used rows 1 to 16 go to group 1, and the 17th opens group 2.
    for (auto [level, row] : table)
        if (row.Use() != 0) items[1 + used++ / GROUP_SIZE].push_back(row);
}

int AccountIconMap::GetIconGrpNum(int nowLvl) const {
    int found = 1;
    for (const auto& [group, rows] : items)
        if (rows.front().AccountLevel() <= nowLvl) found = group;
    return found;
}

}  // namespace Table::Ganerate
