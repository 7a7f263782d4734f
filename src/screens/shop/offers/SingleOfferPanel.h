#pragma once

#include "tables/rows/CArmsShop.h"
#include "ui/panels/base/TSBasePanel.h"

// One thing of the duels' or the raids' shelf, before it is bought. Argument: its ArmsShop row.
class SingleOfferPanel : public TSBasePanel {
    COMPONENT(SingleOfferPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void UpdateAsset(App::Enum::ASSET type) override;

private:
    void SetData();
    void SetButton();
    void ClickBuy();

    Ref<Label> labelTitle, labelDesc, labelAmount, labelLimit, labelTime, labelOwned, labelCost, labelLack, labelLackCost,
        labelGrade;
    Ref<Sprite> iconItem, iconOwned, iconCost, iconLack, ribbonGrade;
    Ref<Node> buttonClose, buttonBuy, buttonLack;
    TBL::Data::CArmsShop item;
};

class PvPShopSingleInfoPanel : public SingleOfferPanel {
    COMPONENT(PvPShopSingleInfoPanel, SingleOfferPanel)
};

class RaidShopSingleInfoPanel : public SingleOfferPanel {
    COMPONENT(RaidShopSingleInfoPanel, SingleOfferPanel)
};
