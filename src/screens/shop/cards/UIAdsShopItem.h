#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CADShop.h"

class Label;
class Sprite;

// A present for a little film: a row of ADShop.
class UIAdsShopItem : public Component {
    COMPONENT(UIAdsShopItem, Component)

    void SetAdsShopItem(const TBL::Data::CADShop& shown);

private:
    void ShowThing();
    void ShowButtons();  // and each second, what is left of the pause
    void OnClickButtonWatch();

    Ref<Label> labelTitle, labelNote, labelAmount, labelOwned, labelCooltime, labelWait;
    Ref<Sprite> iconItem;
    Ref<Node> buttonWatch, buttonWait;
    TBL::Data::CADShop row;
};
