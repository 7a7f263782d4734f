/*
 * Fills a fixed set of title and percentage labels; writes to a place that does not exist are
 * ignored.
 */
#include "screens/chances/AttendPercentGrp.h"

#include "engine/draw/Label.h"

DESCRIBE(AttendPercentGrp) {
    FIELD(titleLabels, rateLabels1, rateLabels2, rateLabels3);
}

void AttendPercentGrp::Clear() {
    for (const auto* labels : {&titleLabels, &rateLabels1, &rateLabels2, &rateLabels3})
        for (const Ref<Label>& label : *labels) label->SetText("");
}

void AttendPercentGrp::SetTitle(size_t slot, const std::string& text) {
    if (slot < titleLabels.size()) titleLabels[slot]->SetText(text);
}

void AttendPercentGrp::SetRate(size_t slot, size_t idx, const std::string& text) {
    // Slots count from 0: slot 1, index 0 and "2.5" put "2.5%" into the first label of
    // `rateLabels2`.
    const std::array slots{&rateLabels1, &rateLabels2, &rateLabels3};
    if (slot < slots.size() && idx < slots[slot]->size()) (*slots[slot])[idx]->SetText(text + "%");
}
