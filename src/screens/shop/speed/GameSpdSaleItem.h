#pragma once

#include "engine/scene/Node.h"
#include "ui/views/BuffShop.h"

class Label;
class Sprite;

// One game speed on sale: for diamonds or a film, or the time until it can be had again.
class GameSpdSaleItem : public Component {
    COMPONENT(GameSpdSaleItem, Component)

    void Init(TBL::Data::CShop row);
    void OnClickButtonBuy();
    void OnClickButtonAds();

private:
    void OnFrame() override;
    void SetInfo();
    void SetBtn();
    void SetEventIcon();
    void ResetEventIcon();
    void RunTimer();
    void ItemBuyCost();
    void ItemBuyAD();
    void Next(bool isSuccess);
    const App::UI::BuffShop& Offer() const;
    int64_t SaleEnd() const;

    Ref<Node> buttonAds, buttonBuy, buttonCoolTime, salePriceGroup, saleMarkObj, spAble, spDisAble;
    Ref<Sprite> itemImage;
    Ref<Label> labelTitle, labelTimer, labelDesc, labelCost, labelButtonCoolTime, labelSaleCost, labelSaleOriginalCost;
    TBL::Data::CShop item;
    bool isTimer = false;      // the cool-down runs
    int64_t eventEndTime = 0;  // of the sale shown, in server seconds
};
