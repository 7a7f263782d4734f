#pragma once

#include "tables/Tables.h"
#include "tables/lookups/AccountLvMap.h"

namespace Table::Ganerate {

// What a box has for the player's box level; else what it has for level 1, never for the nearest level.
template <class Value>
const Value& AtPlayersBoxLevel(const Index<Value>& levels) {
    const Value* own = levels.Find(GenData().AccountLv.ArmBoxLv());
    return own ? *own : levels.At(1);
}

}  // namespace Table::Ganerate
