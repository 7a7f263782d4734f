#pragma once

#include "core/enums/REWARD_TYPE.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;

// MISSION_RESET_PANEL, whose button depends on the tickets.
class MissionResetScreen {
public:
    virtual ~MissionResetScreen() = default;
    virtual void SetButtonState() = 0;
};

// Sells one more ticket for diamonds, and stays open for the next: Panel::SellTickets.
class PlanetFuelBuyPanel : public TSBasePanel {
    COMPONENT(PlanetFuelBuyPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void ClosePanel() { ClickCloseBtn(buttonClose); }

private:
    void OnFrame() override;
    void SetData();
    void ClickBuyBtn();
    void OnBought(bool tellsOnce);

    Ref<Node> buttonClose, buttonBuy, buttonBuyDisabledObj;
    Ref<Sprite> iconItem;
    Ref<Label> labelTitle, labelDesc, labelBuyNum;
    Ref<Tween> buttonBuyTween;
    Action onRefreshFuel;
    App::Enum::REWARD_TYPE itemType = App::Enum::REWARD_TYPE::MAP_TICKET;
    bool canBuy = false;
    std::pair<int, int> shown;  // purchases of the day, price
};
