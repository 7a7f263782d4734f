/*
 * Orders granted boxes by their table rows: SetTag has to run before Sort, since untagged entries
 * are equal and keep their order.
 */
#include "net/records/RewardList.h"

namespace App::Net {

FIELDS_OF(RewardItem, type, count, value, _result);
FIELDS_OF(RewardBox, idx, count, total);

void RewardItem::SetTag(const TBL::Data::CArmsBox& row) {
    openSequence = row ? std::optional(row.OpenSequence()) : std::nullopt;
}

int RewardItem::CompareTo(const RewardItem& other) const {
    // An empty optional compares below any number, which puts untagged entries first.
    return (openSequence > other.openSequence) - (openSequence < other.openSequence);
}

void RewardList::Sort() {
    std::stable_sort(begin(), end(), [](const auto& a, const auto& b) { return a->CompareTo(*b) < 0; });
}

}  // namespace App::Net
