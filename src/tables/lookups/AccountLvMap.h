#pragma once

#include "tables/lookups/Lookups.h"
#include "tables/rows/CAccountLv.h"

namespace Table::Ganerate {

// The account's bonuses for every level from the first used row to the last; a gap takes the row below it.
// The getters answer for the player's party level at the moment they are asked, and never fail.
class AccountLvMap : public Index<TBL::Data::CAccountLv> {
public:
    explicit AccountLvMap(const TBL::AccountLv& table);

    int PartyLv() const;   // the player's, but at most maxLv
    int ArmBoxLv() const;  // 1 when the level has no row; the others give 0
    float SoulIncrease() const;
    float BoxDesc() const;
    int CharLvMax() const;

    int maxLv = 0;

private:
    TBL::Data::CAccountLv Current() const;
};

}  // namespace Table::Ganerate
