/*
 * Groups box rows by box and level, and lists the boxes that are opened at once.
 */
#include "tables/lookups/ArmBox.h"

#include "tables/lookups/BoxLevel.h"

namespace Table::Ganerate {

namespace {

constexpr int EVENT_TYPE_LISTED_LAST = 3;
constexpr int BOX_TYPE_OPENED_AT_ONCE = 1000;

}  // namespace

ArmBox::ArmBox(const TBL::ArmsBox& table) {
    // Two passes over the table: the first takes all rows but those of the event type listed last,
    // the second appends these. Within each part the table's order stays.
    for (bool last : {false, true})
        for (auto [id, row] : table)
            if ((row.EventType() == EVENT_TYPE_LISTED_LAST) == last) (*this)[row.BoxID()][row.BoxLv()].push_back(row);
}

const std::vector<TBL::Data::CArmsBox>* ArmBox::GetBox(int key) const {
    const auto* levels = Find(key);
    // Points into this object's own lists, so it must not outlive them.
    return levels ? &AtPlayersBoxLevel(*levels) : nullptr;
}

InstOpenBox ArmBox::OpenedAtOnce(const TBL::ArmsBox& table) {
    InstOpenBox boxes;
    for (auto [id, row] : table)
        if (row.EventType() != EVENT_TYPE_LISTED_LAST && row.BoxType() == BOX_TYPE_OPENED_AT_ONCE)
            boxes.Set(row.BoxID(), true);
    return boxes;
}

}  // namespace Table::Ganerate
