#pragma once

#include "screens/chances/PooledRows.h"

class Grid;
class Label;
class Sprite;

// One boost of a lucky coin, with its chance at the first toss and at a repeat.
class LuckyCoinPercentStatItem : public Component {
    COMPONENT(LuckyCoinPercentStatItem, Component)

    Ref<Label> labelName, labelFirstRate, labelRateRetry;
};

// The block of one coin: its headings, and a line for each boost.
class LuckyCoinPercentGrp : public Component {
    COMPONENT(LuckyCoinPercentGrp, Component)

    void Release() { prefList.Release(); }
    void SetText(int num);
    void SetData(const std::string& name, const std::string& firstRate, const std::string& rateRetry);
    void SetReposition();

private:
    static constexpr int LINE_GAP_LENGTH = 45, LINE_DEFAULT_LENGTH = 50, LINE_THICKNESS = 4;

    PooledRows prefList;
    Template statPref;
    Ref<Grid> grid;
    Ref<Sprite> line, line2;
    Ref<Label> labelSlotName01, labelSlotName02, labelSlotName03;
};
