#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CArmsShop.h"
#include "tables/rows/CCostume.h"

class Label;
class Sprite;

// A thing of the fair: a row of the weapon shop, or a costume that is paid with event coins.
class EventStoreItem : public Component {
    COMPONENT(EventStoreItem, Component)

    void Init(const TBL::Data::CArmsShop& cas);
    void Init(const TBL::Data::CCostume& cot);

private:
    enum Body { PACKAGE, CHARACTER, WEAPON, COSTUME, NONE };

    void SetHead(const std::string& name, const std::string& desc, int price, int money);
    void SetBody(Body body);
    void SetPackageItem();
    void SetWeaponItem();
    void SetCharSellItem();
    void SetSoldOut(const Ref<Sprite>& picture, bool isSoldOut);
    void OnClickBuyBtn();
    void OnClickCostumeBuyBtn();
    void OnClick();

    Ref<Label> labelTitle, labelSubTitle, labelAmount, labelLimit, labelCost;
    Ref<Sprite> imgCharSellIcon, imgWeaponIcon, imgSellIcon, imgCostume;
    Ref<Node> buttonPurchase, objSoldOut, objAble, objDisAble, objButtonGrp;
    std::vector<Ref<Node>> objProductList;    // by Body
    std::vector<Ref<Sprite>> imgPackageList;  // two for boxes, one for a hero

    // What it shows; one of the two rows is empty.
    TBL::Data::CArmsShop CAs;
    TBL::Data::CCostume CCo;
};
