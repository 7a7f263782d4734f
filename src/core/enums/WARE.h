#pragma once

#include "core/enums/NamedNumbers.h"

namespace App::Enum {

// What is sold for the game's own money: the column Type of ArmsShop.
NAMED_NUMBERS(WARE, BOX = 0, WEAPON = 1, HERO = 2, PARCEL = 3);

// The column TypeOption of what is meant for the hero in CharCondition.
constexpr int FOR_ONE_HERO = 2;

// And where: the column ShopType. Each fair has a number of its own.
NAMED_NUMBERS(WARE_SHOP, CHESTS = 0, DUELS = 1, RAIDS = 2, WEAPONS = 3, GUILD_MASTERS = 4, PETS = 5, FIRST_FAIR = 91,
              LAST_FAIR = 101);
constexpr bool IsFair(int shop) {
    return shop >= WARE_SHOP::FIRST_FAIR && shop <= WARE_SHOP::LAST_FAIR;
}

}  // namespace App::Enum
