/*
 * Declares the detail panel shared by the duels' and the raids' shelves. The base class holds the
 * row, the nodes and all the behaviour, and the two derived classes only give each shelf a panel
 * type of its own, so a change in the base reaches both.
 */
#pragma once

#include "tables/rows/CArmsShop.h"
#include "ui/panels/base/TSBasePanel.h"

class AssetLabel;
class BoxOffer;
class Label;

// One thing of the duels' or the raids' shelf, before it is bought.
class SingleOfferPanel : public TSBasePanel {
    COMPONENT(SingleOfferPanel, TSBasePanel)
    struct Opening {  // for both shelves
        TBL::Data::CArmsShop offer;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void UpdateAsset(App::Enum::ASSET type) override;
    void Reload() override { SetData(); }

private:
    void SetData();
    void SetButton(const BoxOffer& offer);
    void ClickBuy();

    Ref<Label> labelTitle, labelDesc, labelAmount, labelLimit, labelTime, labelGrade, labelCost, labelLack,
        labelLackCost;
    Ref<AssetLabel> owned;
    Ref<Sprite> iconItem, ribbonGrade, iconOwned, iconCost, iconLack;
    Ref<Node> buttonClose, buttonBuy, buttonLack;
    // A copy of the row, set once by Init and read by each later redraw and by the purchase.
    TBL::Data::CArmsShop item;
};

class PvPShopSingleInfoPanel : public SingleOfferPanel {
    COMPONENT(PvPShopSingleInfoPanel, SingleOfferPanel)
};

class RaidShopSingleInfoPanel : public SingleOfferPanel {
    COMPONENT(RaidShopSingleInfoPanel, SingleOfferPanel)
};
