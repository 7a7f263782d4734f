#pragma once

#include "screens/rewards/CRewardItem.h"
#include "tables/Tables.h"
#include "tables/lookups/AttendEventMap.h"

// The presents of a day of the attendance, as the tab and the list of all days show them.
namespace DayPresents {

using Rows = std::vector<TBL::Data::CCapsuleAttend>;

// None for a day that the table lacks.
inline Rows Of(int group, int day) {
    const Rows* rows = Table::GenData().AttendEvent.GetList(group, day);
    return rows ? *rows : Rows();
}

inline void Show(const Rows& presents, const std::vector<Ref<CRewardItem>>& slots) {
    for (size_t i = 0; i < slots.size(); ++i) {
        slots[i]->GetNode()->SetActive(i < presents.size());
        if (i < presents.size())
            slots[i]->Init(presents[i].EventType(), presents[i].RewardCount(), presents[i].ClassType());
    }
}

}  // namespace DayPresents
