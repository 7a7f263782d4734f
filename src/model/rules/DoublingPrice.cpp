#include "model/rules/DoublingPrice.h"

#include "net/connection/RunningEvents.h"
#include "net/records/EventMap.h"
#include "tables/Tables.h"

namespace App::Data {

DoublingPrice PriceOfDoubling(const BigInteger& karma, int mapId) {
    constexpr int MAP_WITH_OWN_SALE = 4;
    const BigInteger steps = (karma / BigInteger(static_cast<float>(Table::Const("REBORN_REWARD_UNIT")))).Ceil();
    const BigInteger price = steps * Table::ConstInt("REBORN_REWARD_PRICE");
    const int usual = price.min(Table::ConstInt("REBORN_REWARD_MAX")).IntValue();

    using enum Enum::SHOP_EVENT;
    const Ref<Net::EventMap> events = Global::Events();
    if (!events) return {usual};
    return {usual, mapId == MAP_WITH_OWN_SALE ? events->GetPrice(DOUBLE_KARMA, mapId, usual)
                                              : events->GetPrice(KARMA, 0, usual)};
}

}  // namespace App::Data
