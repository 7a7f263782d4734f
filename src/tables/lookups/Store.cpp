/*
 * Turns rows of the shop, price and billing tables into lookups, each in one pass in file order.
 * The builders share no state. A row without its Nation or its store product id stops the whole
 * build with a GameError, while BuildAdjustIap confines such an error to the row that caused it.
 */
#include "tables/lookups/Store.h"

#include "core/enums/GOODS_TYPE.h"
#include "core/enums/SHOP_BUFF.h"
#include "core/log/AppLogger.h"
#include "tables/rows/CBilling.h"
#include "tables/rows/CCONST.h"
#include "tables/rows/CIAP.h"
#include "tables/rows/CShop.h"

namespace Table::Ganerate {

namespace {

constexpr int SHOP_GAME_SPEED = 11;
constexpr int MARKET_GOOGLE = 1;
constexpr int MARKET_APPLE = 2;

}  // namespace

GameSpeed BuildGameSpeed(const TBL::Shop& shop, const TBL::CONST& constants) {
    GameSpeed speeds;
    for (auto [id, row] : shop) {
        if (row.Type() != SHOP_GAME_SPEED) continue;
        GameSpeedItem item{.realSpeed = row.ShopPar()};
        // The comparison is exact: a factor that equals neither constant keeps level 0, and if
        // both constants were equal, 3 would win.
        for (int level : {2, 3})
            if (item.realSpeed == constants["Game_Speed_" + std::to_string(level)].Value()) item.speed = level;
        speeds.Set(GameSpeedKey(item.realSpeed), item);
    }
    return speeds;
}

int64_t FindGoodSleepLifeTime(const TBL::Shop& shop) {
    int64_t seconds = 0;
    // There is no early exit: the last GOOD_NIGHT row decides, and 0 is left when there is none.
    for (auto [id, row] : shop)
        if (row.Type() == App::Enum::SHOP_BUFF::GOOD_NIGHT) seconds = row.Lifetime();
    return seconds;
}

IapMap BuildIapMap(const TBL::IAP& prices) {
    IapMap nations;
    for (auto [id, row] : prices) {
        // A missing Nation reads as an empty text, so without this test such rows would gather
        // under a nameless nation.
        if (!row.HasNation()) throw GameError(Text::Format("IAP row {0} has no Nation", id));
        nations[row.Nation()][row.Market()].Add(row.ProductID(), row);
    }
    return nations;
}

PeriodIap BuildPeriodIap(const TBL::Billing& products) {
    PeriodIap packages;
    for (auto [id, row] : products)
        if (App::Enum::IsPeriod(row.GoodsType())) packages.Set(id, row);
    return packages;
}

Billing BuildBilling(const TBL::Billing& products) {
    Billing byStoreId;
    for (auto [id, row] : products) {
        if (!row.HasGoogle()) throw GameError(Text::Format("Billing row {0} has no store product id", id));
        byStoreId.Set(row.Google(), row);
    }
    return byStoreId;
}

BillingSeriesMap BuildBillingSeries(const TBL::Billing& products) {
    BillingSeriesMap series;
    // SeriesID reads as 0 when a row lacks it, so products outside a series drop out here.
    for (auto [id, row] : products)
        if (row.SeriesID() >= 1) series[row.SeriesID()].push_back(row);
    return series;
}

AdjustIapMap BuildAdjustIap(const TBL::Billing& products, int market) {
    AdjustIapMap tokens;
    if (market != MARKET_GOOGLE && market != MARKET_APPLE) return tokens;
    for (auto [id, row] : products) {
        if (row.Saleperiod() == 0) continue;
        // The try stands inside the loop, so a bad row costs only its own token.
        try {
            if (!row.HasProductCode()) throw GameError(Text::Format("Billing row {0} has no ProductCode", id));
            tokens.Add(row.ProductCode(), market == MARKET_APPLE ? row.Appleadjust() : row.Googleadjust());
        } catch (const GameError& error) {
            AppLogger::Warn("AdjustIapMap. ProductCode:{0}", row.ProductCode());
            AppLogger::OnException(error);
        }
    }
    return tokens;
}

}  // namespace Table::Ganerate
