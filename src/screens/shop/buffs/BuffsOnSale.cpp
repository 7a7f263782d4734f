/*
 * Chooses what the page of buffs lists for this player: the visible Shop rows and the lantern
 * products of the billing series. The lists are built anew from the tables and the user at each
 * call, so they follow the player's progress.
 */
#include "screens/shop/buffs/BuffsOnSale.h"

#include "core/enums/GOODS_TYPE.h"
#include "core/enums/SLEEP_STATE.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CMapData.h"
#include "ui/helpers/Sales.h"

namespace BuffsOnSale {
namespace {

using Global::Data::User;
using TBL::Data::CBilling;
using TBL::Data::CShop;

constexpr int GOOD_NIGHT_ITEM = 16;
constexpr int OF_EVENTS = 1;  // of the column Tab

}  // namespace

bool SetGoodnightNotice() {
    if (User().Sleep() && User().Sleep()->state == App::Enum::SLEEP_STATE::ASLEEP) return false;
    if (User().PartyLv() < Table::ConstInt("SleepMode_Level_Limit")) return false;
    const auto map = Table::Reader().MapData.Find(User().CurrentMapID());
    // Off the road the map does not matter. On it, a map that the table does not have counts as
    // one without sleep.
    return !User().IsPlayingMap() || (map && map.Sleepable() != 0);
}

std::vector<CShop> Rows() {
    std::vector<CShop> rows;
    // The sleep item goes by its own test and its Visible column is not read. Rows with equal
    // Sorting keep the table's order.
    for (const auto [id, row] : Table::Reader().Shop)
        if (id == GOOD_NIGHT_ITEM ? SetGoodnightNotice() : row.Visible() == 1) rows.push_back(row);
    std::ranges::stable_sort(rows, {}, &CShop::Sorting);
    return rows;
}

std::vector<CBilling> GetPenguinSerise() {
    std::vector<CBilling> products;
    for (const auto& [id, series] : Table::GenData().BillingSeries) {
        // The first product speaks for its whole series, so a series must not be empty.
        if (series.front().Tab() == OF_EVENTS || !Util::CheckPrecedBuy(series.front())) continue;
        for (const CBilling& product : series)
            if (product.GoodsType() == App::Enum::GOODS_TYPE::LANTERN_LEVELS && Util::IsForSale(product))
                products.push_back(product);
    }
    return products;
}

int ShowEPenguinPackage() {
    const auto products = GetPenguinSerise();
    return products.empty() ? -1 : products.front().ProductID();
}

}  // namespace BuffsOnSale
