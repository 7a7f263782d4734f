#pragma once

#include "screens/mine/MineDay.h"
#include "ui/helpers/DayTurn.h"
#include "ui/panels/base/TSBasePanel.h"

// What the mine gives on each day of the week.
class MineDefenseRewardInfoPanel : public TSBasePanel {
    COMPONENT(MineDefenseRewardInfoPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void OnFrame() override;
    void ShowDays();

    Ref<Node> buttonClose;
    std::vector<MineDay> dayList;
    DayTurn day;
};
