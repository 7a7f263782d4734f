#pragma once

#include "engine/scene/Node.h"

class Label;

// The three rewards of an attendance day, each with the chances of its steps. What has no label is left out.
class AttendPercentGrp : public Component {
    COMPONENT(AttendPercentGrp, Component)

    void Clear();
    void SetTitle(size_t slot, const std::string& text);
    void SetRate(size_t slot, size_t idx, const std::string& text);

private:
    std::vector<Ref<Label>> titleLabels, rateLabels1, rateLabels2, rateLabels3;
};
