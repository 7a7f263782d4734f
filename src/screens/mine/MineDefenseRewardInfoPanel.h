#pragma once

#include "screens/mine/MineDay.h"
#include "ui/panels/base/TSBasePanel.h"

// What the mine gives on each day of the week.
class MineDefenseRewardInfoPanel : public TSBasePanel {
    COMPONENT(MineDefenseRewardInfoPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;

private:
    Ref<Node> buttonClose;
    std::vector<MineDay> dayList;
};
