/*
 * Spreads the used rows over all levels between them, then answers for the player's capped party
 * level through Current, whose row tests false when there is none.
 */
#include "tables/lookups/AccountLvMap.h"

#include "core/links/Player.h"

namespace Table::Ganerate {

AccountLvMap::AccountLvMap(const TBL::AccountLv& table) {
    int next = 1;
    TBL::Data::CAccountLv below;
    for (auto [level, row] : table) {
        if (row.Use() == 0) continue;
        // With used rows at levels 1 and 4, levels 2 and 3 get row 1. Nothing is filled in before
        // the first used row, as below is still empty.
        for (; below && next < level; ++next) Set(next, below);
        Set(level, row);
        next = level + 1;
        below = row;
        maxLv = std::max(maxLv, level);
    }
}

int AccountLvMap::PartyLv() const {
    return std::min(Core::Player::Inst().PartyLv(), maxLv);
}

TBL::Data::CAccountLv AccountLvMap::Current() const {
    return GetOr(PartyLv());
}

int AccountLvMap::ArmBoxLv() const {
    const auto row = Current();
    return row ? row.ArmsboxLv() : 1;
}

float AccountLvMap::SoulIncrease() const {
    const auto row = Current();
    return row ? row.SoulIncrease() : 0;
}

float AccountLvMap::BoxDesc() const {
    const auto row = Current();
    return row ? row.ArmsboxDesc() : 0;
}

int AccountLvMap::CharLvMax() const {
    const auto row = Current();
    return row ? row.CharLvMax() : 0;
}

}  // namespace Table::Ganerate
