#pragma once

#include "screens/shop/cards/ShopOffer.h"
#include "tables/rows/CArmsShop.h"

// A box, a weapon or a hero for the game's own money: a row of ArmsShop.
class BoxOffer : public ShopOffer {
public:
    // In the pick-up offers of pets, `regularPrice` is what it costs otherwise.
    BoxOffer(TBL::Data::CArmsShop row, App::Enum::ShopItemType kind, int regularPrice = 0)
        : ShopOffer(kind, row.Index()), row(row), regularPrice(regularPrice) {}

    ShopFace Face() const override;
    ShopButton Button() const override;
    void Press(const Action& changed) override;
    Action Question(const Action& changed) override;

    // Today's purchases have reached the limit, or the hero is here already.
    bool IsSoldOut() const;
    // The one thing inside is certain, so a popup can tell all about it.
    bool IsSureThing() const;

    const TBL::Data::CArmsShop row;

private:
    void ShowPicture(ShopFace& face) const;
    int regularPrice;
};
