#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;
class Tween;

// Sells tickets for duels, one or ten at once. The price climbs with each of the day.
class PvPTicketBuyPanel : public TSBasePanel {
    COMPONENT(PvPTicketBuyPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override { SetData(); }

private:
    void SetData();
    void ClickBuyBtn() { Buy(0, boughtOne); }
    void ClickMultibuyBtn() { Buy(10, boughtTen); }
    void Buy(int count, const Ref<Tween>& flash);

    Ref<Node> buttonClose, buttonBuy, buttonBuyTen, coverBuy, coverBuyTen;
    Ref<Label> labelInfo, labelCost, labelCostTen;
    Ref<Tween> boughtOne, boughtTen;  // flashes
};
