/*
 * Shows one reward box as opened or closed, with the count it needs. SetData has to run before a
 * touch, because it keeps the id by which the touch finds the box.
 */
#include "screens/raid/RaidPanelDailyRewardItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "screens/shop/BuyItemInfoPanel.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmBox.h"
#include "tables/rows/CArmsBox.h"
#include "ui/panels/Panel.h"

DESCRIBE(RaidPanelDailyRewardItem) {
    FIELD(button, iconOpened, iconClosed, label);
    CLICK(button, OnClickButton);
}

void RaidPanelDailyRewardItem::SetData(int num, int box_id, bool isReached) {
    boxId = box_id;
    label->SetText(Text::Of(num));
    iconOpened->SetActive(isReached);
    iconClosed->SetActive(!isReached);
}

void RaidPanelDailyRewardItem::OnClickButton() {
    const auto* rows = Table::GenData().ArmBox.GetBox(boxId);
    // An id without rows does nothing; otherwise the first row stands for the box.
    if (rows && !rows->empty()) Global::UI::Panel().ShowPanel(BuyItemInfoPanel::Opening{.box = rows->front()});
}
