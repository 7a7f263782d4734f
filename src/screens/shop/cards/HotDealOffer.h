#pragma once

#include "screens/shop/cards/ShopOffer.h"

// The weapon that is cheaper for a few hours.
class HotDealOffer : public ShopOffer {
public:
    static constexpr int ENTRY = 9999;

    HotDealOffer() : ShopOffer(App::Enum::ShopItemType::HotDeal, ENTRY) {}

    ShopFace Face() const override;
    std::string TimeText() const;
    ShopButton Button() const override;
    void Press(const Action& changed) override;
    Action Question(const Action& changed) override;
};
