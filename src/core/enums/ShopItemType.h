#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The kinds of card in the shop.
NAMED_ENUM(ShopItemType, Normal = 0, HotDeal = 1, CharacterGroup = 2, ArmBoxItem = 3, CharacterItem = 4,
           SingleWeaponPack = 5, TwoWeaponPack = 6, AllWeaponPack = 7, CharacterWeaponPack = 8, SweetDream = 9,
           BuffShopItem = 10, PackageItem = 11, CashShopItem = 12, CharacterPack = 13, CostumePack = 14,
           PVPShopItem = 15, RaidShopHolyItemPack = 16, PRODUCT_SINGLE_BOX = 17, PRODUCT_COMMON_BOX = 18,
           PRODUCT_COMMON_ASSET = 19, PRODUCT_SINGLE_WEAPON = 20, PRODUCT_DOULBE_WEAPON = 21, PRODUCT_CHARACTER = 22,
           PRODUCT_DOUBLE_ITEM = 23);

}  // namespace App::Enum
