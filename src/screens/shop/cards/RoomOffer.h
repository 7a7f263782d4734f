#pragma once

#include "screens/shop/cards/ShopOffer.h"

// The way into a back room of the shop: the chests for everybody, the pets, or one hero's own things.
class RoomOffer : public ShopOffer {
public:
    static constexpr int CHESTS = 999, PETS = 9990;

    explicit RoomOffer(int room) : ShopOffer(App::Enum::ShopItemType::Normal, room) {}

    ShopFace Face() const override;
    ShopButton Button() const override;
    void Press(const Action& changed) override;
};
