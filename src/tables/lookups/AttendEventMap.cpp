/*
 * Groups attendance rewards under one text key made of group and day.
 */
#include "tables/lookups/AttendEventMap.h"

namespace Table::Ganerate {

namespace {

std::string KeyOf(int group, int day) {
    // The separator keeps group 1, day 12 ("1_12") apart from group 11, day 2 ("11_2").
    return Text::Format("{0}_{1}", group, day);
}

}  // namespace

AttendEventMap::AttendEventMap(const TBL::CapsuleAttend& table) {
    for (auto [id, row] : table) (*this)[KeyOf(row.RewardGroup(), row.RewardDay())].push_back(row);
}

const std::vector<TBL::Data::CCapsuleAttend>* AttendEventMap::GetList(int group, int day) const {
    return Find(KeyOf(group, day));
}

}  // namespace Table::Ganerate
