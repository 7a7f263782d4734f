#pragma once

#include "net/records/Shop.h"
#include "tables/rows/CShop.h"

namespace App::UI {

// One item of the buff shop: its row, what the player has of it, and its price.
class BuffShop : public Object {
public:
    explicit BuffShop(const TBL::Data::CShop& row) : id(row.ID()) {}

    TBL::Data::CShop Info() const;
    Ref<Net::Shop> BuffShopItem() const;  // none when never bought; the next three are 0 then
    int Level() const;
    double CoolTime() const;
    float TTL() const;
    // Diamonds for the next level; -1 at the last.
    int GetPrice(bool is_no_event = false) const;

private:
    int id;
};

}  // namespace App::UI
