/*
 * Builds the rows of the master's shop from the ArmsShop table and later refreshes them in place.
 * Before Init there are no rows, and RefreshMastShopList does nothing.
 */
#include "screens/guild/shops/GuildShopMasterList.h"

#include "core/enums/WARE.h"
#include "engine/widgets/ScrollView.h"
#include "screens/guild/shops/GuildMasterShopItem.h"
#include "tables/Tables.h"
#include "ui/widgets/Rows.h"

DESCRIBE(GuildShopMasterList) {
    FIELD(itemScrollView, itemGrid);
}

using TBL::Data::CArmsShop;

static std::vector<CArmsShop> Offers() {
    std::vector<CArmsShop> offers;
    for (const auto [idx, row] : Table::Reader().ArmsShop)
        if (row.ShopType() == App::Enum::WARE_SHOP::GUILD_MASTERS) offers.push_back(row);
    // A stable sort keeps offers with the same Sort value in table order, so their places do not
    // change from one opening to the next.
    std::ranges::stable_sort(offers, {}, &CArmsShop::Sort);
    return offers;
}

void GuildShopMasterList::Init() {
    const std::vector<CArmsShop> offers = Offers();
    items = Rows<GuildMasterShopItem>(itemGrid, Template::Find("UI/Guild/MasterShopItem"), offers.size());
    for (size_t i = 0; i < items.size(); ++i) items[i]->Init(offers[i]);
    itemScrollView->ResetPosition();
}

void GuildShopMasterList::RefreshMastShopList() {
    for (const auto& item : items) item->RefreshItem();
}
