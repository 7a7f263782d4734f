#pragma once

#include "engine/scene/Node.h"
#include "screens/shop/cards/ShopOffer.h"

class Label;
class Looks;
class Sprite;
class TableLayout;
class UIShopItemButtonSet;

// A card of the shop: one offer with its picture, its terms and its button. Cards come from a pool and show another
// offer each time.
class UIShopItem : public Component {
    COMPONENT(UIShopItem, Component)

    void Show(const Ref<ShopOffer>& shown);
    const ShopOffer& Offer() const { return *offer; }
    // What it says now, after a purchase or another change of the account.
    void Refresh();

private:
    struct Thing {
        RECORD(Thing)
        Ref<Node> go;
        Ref<Sprite> icon;
        Ref<Label> labelCount;
    };
    struct Half {
        RECORD(Half)
        Ref<Node> go;
        Ref<Sprite> iconItem;
        Ref<Label> labelAmount, labelNote;
        Ref<UIShopItemButtonSet> buttonSet;
    };

    void Tick();
    void ShowWords(const ShopFace& face);
    void ShowPicture(const ShopFace& face);
    void ShowMarks(const ShopFace& face);
    void ShowContents(const ShopFace& face);
    void ShowButton(const ShopButton& button);
    void ShowHalves(const std::vector<Ref<ShopOffer>>& offers);
    Action Redraw();
    void OnClickInfo();

    Ref<Label> labelTitle, labelNote, labelLimit, labelTime, labelAmount, labelBase, labelDouble, labelGrade, labelMain,
        labelDays, labelLocked, labelBadge, labelSale;
    Ref<Sprite> iconItem, iconArrow, iconWeapon, ribbonGrade, imageHero, iconMain, iconDays;
    Ref<Node> buttonInfo, doubleGroup, bonusGroup, pairGroup, lockedGroup, saleMark;
    Ref<Looks> stage, badge;
    Ref<TableLayout> contents;
    Ref<UIShopItemButtonSet> buttonSet;
    std::vector<Thing> things;
    std::vector<Half> halves;
    Ref<ShopOffer> offer;
    bool hasClock = false;  // what it says changes by the second
};
