/*
 * Walks the shop in file order and returns the first row of type GOOD_NIGHT.
 */
#include "tables/lookups/Sleeping.h"

#include "core/enums/SHOP_BUFF.h"
#include "tables/Tables.h"

TBL::Data::CShop Util::GetShopItem() {
    for (const auto [id, row] : Table::Reader().Shop)
        if (row.Type() == App::Enum::SHOP_BUFF::GOOD_NIGHT) return row;
    return {};
}
