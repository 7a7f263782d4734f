#pragma once

#include "tables/lookups/Lookups.h"
#include "tables/rows/CArmsBox.h"

namespace Table::Ganerate {

// The column Ratio: what surely is in the box.
inline constexpr int CERTAIN = 10000;

// What weapon boxes hold, by BoxID and then BoxLv. In each list the rows of EventType 3 stand last.
class ArmBox : public Index<Group<TBL::Data::CArmsBox>> {
public:
    explicit ArmBox(const TBL::ArmsBox& table);

    // The rows for the player's box level, else those of level 1; null for an unknown box.
    const std::vector<TBL::Data::CArmsBox>* GetBox(int key) const;

    static InstOpenBox OpenedAtOnce(const TBL::ArmsBox& table);
};

}  // namespace Table::Ganerate
