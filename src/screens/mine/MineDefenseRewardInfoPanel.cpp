/*
 * Lists the mine's reward table by day and marks today's entry, on opening and on each reload.
 */
#include "screens/mine/MineDefenseRewardInfoPanel.h"

#include "tables/Tables.h"

DESCRIBE(MineDefenseRewardInfoPanel) {
    FIELD(buttonClose, dayList);
    CLICK(buttonClose, ClickCloseBtn);
}

void MineDefenseRewardInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    Reload();
}

void MineDefenseRewardInfoPanel::Reload() {
    auto entry = dayList.begin();
    for (const auto row : Table::Reader().MineRewardInfo.Values()) {
        // Rows and entries are paired by position, and the shorter of the two ends the list.
        if (entry == dayList.end()) break;
        entry->Show(row);
        entry->selectObj->SetActive(MineDay::IsToday(row));
        ++entry;
    }
}
