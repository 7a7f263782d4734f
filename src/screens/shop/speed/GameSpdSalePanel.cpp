/*
 * Fills the prepared rows of the panel with the TIME_SCALE_UP goods of the shop table, in table
 * order; goods beyond the number of rows are left out, and rows without goods are hidden.
 */
#include "screens/shop/speed/GameSpdSalePanel.h"

#include "core/enums/SHOP_BUFF.h"
#include "engine/widgets/Grid.h"
#include "screens/shop/speed/GameSpdSaleItem.h"
#include "tables/Tables.h"

DESCRIBE(GameSpdSalePanel) {
    FIELD(itemGrid, buttonClose, items);
    CLICK(buttonClose, ClickCloseBtn);
}

void GameSpdSalePanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    size_t used = 0;
    for (const auto [shopId, row] : Table::Reader().Shop)
        if (row.Type() == App::Enum::SHOP_BUFF::TIME_SCALE_UP && used < items.size()) items[used++]->Init(row);
    for (size_t i = 0; i < items.size(); ++i) items[i]->GetNode()->SetActive(i < used);
    itemGrid->Reposition();
}
