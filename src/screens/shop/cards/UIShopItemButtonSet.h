#pragma once

#include "engine/scene/Node.h"
#include "screens/shop/cards/ShopOffer.h"

class Label;
class Sprite;

// The one button of a card: a look for each state, of which the one that holds is shown.
class UIShopItemButtonSet : public Component {
    COMPONENT(UIShopItemButtonSet, Component)

    void Show(const ShopButton& button);

    Action onBuy;

private:
    struct Look {
        RECORD(Look)
        Ref<Node> go;
        Ref<Label> labelWord, labelPrice, labelTime;
        Ref<Sprite> iconCost;
    };

    Look& LookOf(ShopButton::State state);
    void OnClickButtonBuySet() { onBuy(); }

    Look buy, cash, take, lack, wait, film, visit, sleep, done;
};
