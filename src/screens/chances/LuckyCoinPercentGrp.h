#pragma once

#include "engine/content/Template.h"

class Label;
class Sprite;

// One boost of a lucky coin, with its chance at the first toss and at a repeat.
class LuckyCoinPercentStatItem : public Component {
    COMPONENT(LuckyCoinPercentStatItem, Component)

    struct Data {
        std::string name, firstRate, rateRetry;
    };
    void SetData(const Data& data);

private:
    Ref<Label> labelName, labelFirstRate, labelRateRetry;
};

// The block of one coin: its headings, and a line for each boost.
class LuckyCoinPercentGrp : public Component {
    COMPONENT(LuckyCoinPercentGrp, Component)

    // `num` counts the coins from 1.
    void SetData(int num, const std::vector<LuckyCoinPercentStatItem::Data>& boosts);

private:
    static constexpr int LINE_GAP_LENGTH = 45, LINE_DEFAULT_LENGTH = 50, LINE_THICKNESS = 4;

    Template statPref;
    Ref<Node> grid;
    Ref<Sprite> line, line2;
    Ref<Label> labelSlotName01;
};
