/*
 * Prices the doubling of karma by started units up to a maximum, then asks the running events for
 * a sale price.
 */
#include "model/rules/DoublingPrice.h"

#include "net/connection/RunningEvents.h"
#include "net/records/EventMap.h"
#include "tables/Tables.h"

namespace App::Data {

std::pair<Enum::SHOP_EVENT, int> SaleOfDoubling(int mapId) {
    constexpr int MAP_WITH_OWN_SALE = 4;
    if (mapId == MAP_WITH_OWN_SALE) return {Enum::SHOP_EVENT::DOUBLE_KARMA, mapId};
    return {Enum::SHOP_EVENT::KARMA, 0};
}

DoublingPrice PriceOfDoubling(const BigInteger& karma, int mapId) {
    // A started unit counts in full: with a unit of 100 and a price of 10, 250 karma makes 3 steps
    // and costs 30.
    const BigInteger steps = (karma / BigInteger(static_cast<float>(Table::Const("REBORN_REWARD_UNIT")))).Ceil();
    const BigInteger price = steps * Table::ConstInt("REBORN_REWARD_PRICE");
    // The maximum is applied before the conversion, so that a huge price still fits an int.
    const int usual = price.min(Table::ConstInt("REBORN_REWARD_MAX")).IntValue();

    const Ref<Net::EventMap> events = Global::Events();
    const auto [sale, item] = SaleOfDoubling(mapId);
    return {usual, events ? events->GetPrice(sale, item, usual) : 0};
}

}  // namespace App::Data
