#include "model/rules/DoublingPrice.h"

#include "net/connection/RunningEvents.h"
#include "net/records/EventMap.h"
#include "tables/Tables.h"

namespace App::Data {

int DoublingOnSale(const Net::EventMap& events, int mapId, int usual) {
    using enum Enum::SHOP_EVENT;
    constexpr int MAP_WITH_OWN_SALE = 4;
    return mapId == MAP_WITH_OWN_SALE ? events.GetPrice(DOUBLE_KARMA, mapId, usual) : events.GetPrice(KARMA, 0, usual);
}

DoublingPrice PriceOfDoubling(const BigInteger& karma, int mapId) {
    const BigInteger steps = (karma / BigInteger(static_cast<float>(Table::Const("REBORN_REWARD_UNIT")))).Ceil();
    const BigInteger price = steps * Table::ConstInt("REBORN_REWARD_PRICE");
    const int usual = price.min(Table::ConstInt("REBORN_REWARD_MAX")).IntValue();

    const Ref<Net::EventMap> events = Global::Events();
    return {usual, events ? DoublingOnSale(*events, mapId, usual) : 0};
}

}  // namespace App::Data
