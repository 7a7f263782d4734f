#pragma once

#include "engine/scene/Node.h"
#include "ui/views/BuffShop.h"

class Label;
class Sprite;
class ZYUIPartclePlay;

// One buff on a card of its own, with the one button that fits it now. For a template to carry: the shop shows its
// buffs on the cards that all its pages use.
class BuffShopItem : public Component {
    COMPONENT(BuffShopItem, Component)

    BuffShopItem();
    ~BuffShopItem() override;

    // Shows that Shop row.
    void Init(int idx);
    // The same item, as it stands now.
    void SetData();
    void BtnClick(const Ref<Node>& go);
    void ItemBuyAD();
    void ItemBuyCost();
    void Next(bool isSuccess);

private:
    enum class Group { NONE, ON_SALE, SOLD_OUT, REGEN, AD, NOT_BUY };

    void OnCreate() override;
    void OnFrame() override;
    void SetTexts();
    void SetBtn();
    void SetBtnActive();
    Group ShownGroup() const;
    void SetEventIcon();
    void RunTimer();
    const App::UI::BuffShop& Item() const;

    Ref<Label> LBTitle, LBLvlInfo, LBBuffDesc, LBSaleTitle, LBSaleCost, LBSolodOutTitle, LBSoldOutCost, LBNotBuyDesc;
    Ref<Label> timer;
    Ref<Sprite> SPBuffIcon, SPArrowIcon;
    Ref<Node> GOOnSaleBtnGrp, GOSoldOutBtnGrp, GORegenBtnGrp, GOADGrp, GOADCoverBtn, GONotBuyGrp, GOEventIcon;
    Ref<Node> GOBuyBtnGrp, GOADBuyBtnGrp, GONotBuyBtnGrp;

    int idx = 0;
    TBL::Data::CShop info;
    bool isTimer = false;  // the cool-down runs
    bool isJob = false;    // a purchase is under way
    Ref<ZYUIPartclePlay> partclePlay;
    int64_t eventEndTime = 0;  // of the sale shown, in server seconds
};
