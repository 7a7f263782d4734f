#pragma once

#include "ui/panels/base/TSBasePanel.h"

class GameSpdSaleItem;
class Grid;

// Offers faster battles: one row for each game speed of the shop, as many as the template has.
class GameSpdSalePanel : public TSBasePanel {
    COMPONENT(GameSpdSalePanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Grid> itemGrid;
    Ref<Node> buttonClose;
    std::vector<Ref<GameSpdSaleItem>> items;
};
