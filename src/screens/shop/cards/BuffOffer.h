/*
 * Covers the boosts of the buff shop and the way to bed with one class, told apart by the id
 * alone.
 */
#pragma once

#include "net/connection/Ask.h"
#include "screens/shop/cards/ShopOffer.h"
#include "tables/rows/CShop.h"

namespace App::UI {
class BuffShop;
}

// A boost of the buff shop, or the way to bed.
class BuffOffer : public ShopOffer {
public:
    static constexpr int GOOD_NIGHT = 16;

    // Id 16 becomes SweetDream, any other BuffShopItem, so no boost may use 16.
    explicit BuffOffer(int id)
        : ShopOffer(id == GOOD_NIGHT ? App::Enum::ShopItemType::SweetDream : App::Enum::ShopItemType::BuffShopItem,
                    id) {}

    ShopFace Face() const override;
    ShopButton Button() const override;
    void Press(const Action& changed) override;

private:
    const App::UI::BuffShop& Item() const;
    std::string TimeText() const;
};
