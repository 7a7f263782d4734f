#include "screens/mine/MineDefenseRewardInfoPanel.h"

#include "tables/Tables.h"

DESCRIBE(MineDefenseRewardInfoPanel) {
    FIELD(buttonClose, dayList);
    CLICK(buttonClose, ClickCloseBtn);
}

void MineDefenseRewardInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    auto entry = dayList.begin();
    for (const auto [idx, day] : Table::Reader().MineRewardInfo) {
        if (entry == dayList.end()) break;
        entry->Show(day);
        entry->selectObj->SetActive(MineDay::IsToday(day));
        ++entry;
    }
}
