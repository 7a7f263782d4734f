/*
 * Builds the list of offers for each shop page from the tables and the state of the account.
 * Products and Boxes do the shared work: they filter rows, sort them by the table's own column and
 * wrap each row in an offer, while the public functions choose the page and the kind of card.
 * Nothing is kept between calls, so a page must ask again after a purchase.
 */
#include "screens/shop/lists/ShopLists.h"

#include "core/enums/BATTLE_PET.h"
#include "core/enums/GOODS_TYPE.h"
#include "core/enums/WARE.h"
#include "model/user/User.h"
#include "screens/shop/cards/BoxOffer.h"
#include "screens/shop/cards/HotDealOffer.h"
#include "screens/shop/cards/ProductOffer.h"
#include "screens/shop/cards/RoomOffer.h"
#include "tables/Tables.h"
#include "tables/rows/CCharacter.h"
#include "ui/helpers/Sales.h"
#include "ui/views/Data.h"
#include "ui/views/IAPInfo.h"

namespace ShopLists {
namespace {

using App::Enum::ShopItemType;
using App::Enum::WARE, App::Enum::WARE_SHOP;
using TBL::Data::CArmsShop;
using TBL::Data::CBilling;

enum Tab { SPECIAL = 1, ELSEWHERE = 3 };  // of the column Tab

bool IsForEveryHero(const CBilling& row) {
    return row.ConditionNoneChar() == 0 && row.ConditionChar() == 0;
}

// Parcels have a page of their own.
bool IsParcel(const CBilling& row) {
    return row.GoodsType() == App::Enum::GOODS_TYPE::PARCEL;
}

// The first row of a series speaks for all of it.
bool BelongsTo(bool parcels, const CBilling& row) {
    // The Tab is checked for cash products alone; parcels pass with any Tab.
    return row.ConditionUserType() == 0 && IsParcel(row) == parcels && (parcels || row.Tab() != SPECIAL);
}

// Products that stand alone, and the members of each series whose turn has come. What is paid waits here to be claimed,
// whoever may still buy it and wherever it was sold.
Offers Products(bool parcels, ShopItemType kind) {
    Global::UI::Data().IAPInfo().SetData();
    std::vector<CBilling> rows;
    for (const auto row : Table::Reader().Billing.Values()) {
        // Series members are left to the second loop, so here SeriesID must be 0 or less. A
        // product that comes back next month stays listed even if its period or purchase history
        // would rule it out.
        const bool isOffered =
            BelongsTo(parcels, row) && IsForEveryHero(row) && row.Tab() != ELSEWHERE && row.SeriesID() <= 0 &&
            Util::CheckSaleCondition(row) &&
            (Util::ComesBackNextMonth(row) || (Util::CheckSalePeriod(row) && Util::CheckHistoryBuy(row)));
        // For a paid row only the page has to match; the other conditions are skipped so that it
        // can still be claimed.
        if (Util::IsPaid(row) ? IsParcel(row) == parcels : isOffered) rows.push_back(row);
    }
    for (const auto& [id, series] : Table::GenData().BillingSeries) {
        if (!BelongsTo(parcels, series.front()) || !Util::CheckPrecedBuy(series.front())) continue;
        // Paid members were already added by the first loop, and taking them here would list them
        // twice.
        for (const CBilling& row : series)
            if (IsForEveryHero(row) && Util::IsForSale(row) && !Util::IsPaid(row)) rows.push_back(row);
    }
    // A stable sort keeps rows with equal Sorting in the order they were added, single products
    // before series.
    std::ranges::stable_sort(rows, {}, &CBilling::Sorting);

    Offers offers;
    for (const CBilling& row : rows) offers.push_back(Make<ProductOffer>(row, kind));
    return offers;
}

// Heroes leave once they are owned; what is for one hero waits for that hero.
Offers Boxes(WARE_SHOP shop, const std::function<ShopItemType(const CArmsShop&)>& kindOf) {
    std::vector<CArmsShop> rows;
    for (const auto row : Table::Reader().ArmsShop.Values()) {
        if (row.ShopType() != shop) continue;
        // For a hero row BoxID is the id of the unit, so it can be compared with the units owned.
        const bool isGone = row.Type() == WARE::HERO && Util::HasUnit(row.BoxID());
        const bool waits = row.CharCondition() != 0 && !Util::HasUnit(row.CharCondition());
        // On the duels' shelf a row tied to a hero is kept only with the option FOR_ONE_HERO; the
        // raids' shelf has no such rule.
        const bool isElsewhere =
            shop == WARE_SHOP::DUELS && row.CharCondition() != 0 && row.TypeOption() != App::Enum::FOR_ONE_HERO;
        if (!isGone && !waits && !isElsewhere) rows.push_back(row);
    }
    std::ranges::stable_sort(rows, {}, &CArmsShop::Sort);

    Offers offers;
    for (const CArmsShop& row : rows) offers.push_back(Make<BoxOffer>(row, kindOf(row)));
    return offers;
}

ShopItemType RaidKindOf(const CArmsShop& row) {
    if (row.Type() == WARE::WEAPON) return ShopItemType::PRODUCT_SINGLE_WEAPON;
    return row.Type() == WARE::HERO ? ShopItemType::PRODUCT_CHARACTER : ShopItemType::PRODUCT_COMMON_BOX;
}

}  // namespace

Offers CharShopList() {
    // Three fixed cards lead, then one room for each character in table order, battle pets left
    // out.
    Offers offers{Make<HotDealOffer>(), Make<RoomOffer>(RoomOffer::CHESTS), Make<RoomOffer>(RoomOffer::PETS)};
    for (const auto [id, row] : Table::Reader().Character)
        if (row.UnitType() != App::Enum::BATTLE_PET::UNIT_TYPE) offers.push_back(Make<RoomOffer>(id));
    return offers;
}

Offers CashShopList() {
    return Products(false, ShopItemType::CashShopItem);
}

Offers PackageShopList() {
    return Products(true, ShopItemType::PackageItem);
}

Offers PvPShopList() {
    return Boxes(WARE_SHOP::DUELS, [](const CArmsShop&) { return ShopItemType::PVPShopItem; });
}

Offers RaidShopList() {
    return Boxes(WARE_SHOP::RAIDS, &RaidKindOf);
}

std::vector<TBL::Data::CADShop> AdsShopList() {
    const int level = Global::Data::User().PartyLv();
    std::vector<TBL::Data::CADShop> rows = Table::Reader().ADShop.Values();
    // Both bounds are included: a row for levels 10 to 20 shows at 10 and at 20, and goes at 21.
    std::erase_if(rows, [level](const auto& row) { return level < row.ShownLvMin() || level > row.ShownLvMax(); });
    return rows;
}

}  // namespace ShopLists
