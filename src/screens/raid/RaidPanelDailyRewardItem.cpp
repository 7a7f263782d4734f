#include "screens/raid/RaidPanelDailyRewardItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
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
    constexpr bool ONLY_TO_LOOK = true;
    const auto* rows = Table::GenData().ArmBox.GetBox(boxId);
    if (rows && !rows->empty())
        Global::UI::Panel().ShowPanel(App::Enum::UI_PANEL::BUY_ITEM_INFO_PNAEL, {rows->front(), nullptr, ONLY_TO_LOOK});
}
