#pragma once

#include "core/enums/ASSET.h"
#include "tables/rows/CArmsShop.h"

// An offer of the weapon shop as it stands for the player now; false for the empty row.
struct WeaponOffer {
    explicit WeaponOffer(TBL::Data::CArmsShop row);
    explicit operator bool() const { return exists; }

    bool CanBuy() const { return exists && !isSoldOut && isAffordable; }

    App::Enum::ASSET money{};
    int price = 0;           // of the next purchase
    bool isSoldOut = false;  // for today; at a fair until its end
    bool isAffordable = false;

private:
    bool exists;
};
