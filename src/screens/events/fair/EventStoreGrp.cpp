/*
 * Builds the two pages of the fair from table rows that pass their filters and from the events now
 * running. Init fills the coin, the periods and both lists before it turns to the first page.
 * Refresh later rebuilds one list and does not reset the scroll position itself. Both pages share
 * one scroll panel, so turning a page resets the position as well.
 */
#include "screens/events/fair/EventStoreGrp.h"

#include "core/enums/SALE_PERIOD.h"
#include "core/time/CUtils.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/ScrollView.h"
#include "model/user/User.h"
#include "net/connection/RunningEvents.h"
#include "screens/events/fair/EventStoreItem.h"
#include "screens/events/fair/EventStorePackageItem.h"
#include "screens/heroes/costumes/CostumeOffer.h"
#include "tables/Tables.h"
#include "tables/rows/CEventCoinDesc.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/Sales.h"
#include "ui/widgets/AssetLabel.h"
#include "ui/widgets/Rows.h"

DESCRIBE(EventStoreGrp) {
    FIELD(buttonNormal, buttonPackage, objNormalOn, objPackageOn, objPackageNoti, grid, gridPackage, imgCoin, purse,
          labelOpenPeriod, labelDropPeriod, mPanel, itemPref, packagePref);
    CLICK(buttonNormal, OnClickNormal);
    CLICK(buttonPackage, OnClickPackage);
}

using App::Enum::ASSET;
using App::Enum::SHOP_EVENT;
using Global::Data::User;

namespace {

constexpr int FIRST_COIN = 51, LAST_COIN = 70;  // of the assets

// The option of the running event is the number of the asset used as coin, so the picture, the
// purse and the coin's name follow the event.
ASSET Coin() {
    return static_cast<ASSET>(Global::Events()->GetStoreOptTypeEvent(SHOP_EVENT::EVENT_SHOP_OPEN));
}

// A bound below 1 lifts the whole limit, not just its own side: with 10 and 0, a party at level 3
// still sees the row. With 10 and 20, both ends are included.
bool IsForThisLevel(const TBL::Data::CArmsShop& row) {
    const int level = User().PartyLv();
    return row.ShowMinLevel() < 1 || row.ShowMaxLevel() < 1 ||
           (level >= row.ShowMinLevel() && level <= row.ShowMaxLevel());
}

std::vector<TBL::Data::CArmsShop> Things() {
    const int stall = Global::Events()->GetStoreSubTypeEvent(SHOP_EVENT::EVENT_SHOP_OPEN);
    auto rows = Table::Reader().ArmsShop.Values();
    std::erase_if(rows, [&](const auto& row) { return row.ShopType() != stall || !IsForThisLevel(row); });
    // Stable, so rows with the same Sort keep the order in which Values gave them.
    std::ranges::stable_sort(rows, {}, &TBL::Data::CArmsShop::Sort);
    return rows;
}

std::vector<TBL::Data::CCostume> CostumesForCoins() {
    auto rows = Table::Reader().Costume.Values();
    std::erase_if(rows, [](const auto& row) {
        if (row.PriceType() < FIRST_COIN || row.PriceType() > LAST_COIN) return true;
        // A costume needs a sale window that is open now; one without a window is left out even if
        // its price is in coins.
        const CostumeOffer offer(row);
        return !offer.hasWindow || !offer.isInWindow;
    });
    return rows;
}

std::vector<TBL::Data::CBilling> Packages() {
    auto rows = Table::Reader().Billing.Values();
    std::erase_if(rows, [](const auto& row) {
        return row.ShowInEventStore() == 0 || row.Saleperiod() != App::Enum::SALE_PERIOD::IN_A_WINDOW ||
               !Util::IsForSale(row) || !Util::CheckPrecedBuy(row);
    });
    std::ranges::stable_sort(rows, {}, &TBL::Data::CBilling::Sorting);
    return rows;
}

// Only the first event of the kind counts. For the drop event, an empty text tells ShowPeriods
// that none runs.
std::string EndOfFirst(SHOP_EVENT kind) {
    const auto events = Global::Events()->GetStoreEvent(kind);
    return events.empty() ? "" : Global::CUtils::ToLocalTime(events.front()->end).ToString("yyyy-MM-dd");
}

}  // namespace

void EventStoreGrp::Init() {
    ShowCoin();
    ShowPeriods();
    ShowThings();
    ShowPackages();
    Turn(false);
}

void EventStoreGrp::Refresh(bool isPackage) {
    isPackage ? ShowPackages() : ShowThings();
}

void EventStoreGrp::Turn(bool toPackages) {
    objNormalOn->SetActive(!toPackages);
    objPackageOn->SetActive(toPackages);
    grid->SetActive(!toPackages);
    gridPackage->SetActive(toPackages);
    SetPosition();
}

void EventStoreGrp::SetPosition() {
    mPanel->ResetPosition();
}

void EventStoreGrp::ShowThings() {
    const auto things = Things();
    const auto costumes = CostumesForCoins();
    const auto cards = Rows<EventStoreItem>(grid, itemPref, things.size() + costumes.size());
    // The costumes follow the things in one grid: with 5 things, card 5 shows costume 0.
    for (size_t i = 0; i < cards.size(); ++i)
        i < things.size() ? cards[i]->Init(things[i]) : cards[i]->Init(costumes[i - things.size()]);
}

void EventStoreGrp::ShowPackages() {
    const auto packages = Packages();
    const auto cards = Rows<EventStorePackageItem>(gridPackage, packagePref, packages.size());
    for (size_t i = 0; i < cards.size(); ++i) cards[i]->Init(packages[i]);
    buttonPackage->SetActive(!packages.empty());
    objPackageNoti->SetActive(std::ranges::any_of(packages, &Util::IsPaid));
    // Without parcels their button is gone, so a player who stands on that page is brought back to
    // the things.
    if (packages.empty() && gridPackage->IsActive()) Turn(false);
}

void EventStoreGrp::ShowCoin() {
    imgCoin->SetSpriteName(Util::GetAssetTypeIconName(Coin()));
    purse->SetAsset(Coin());
}

void EventStoreGrp::ShowPeriods() {
    const auto coin = Table::Reader().EventCoinDesc.Find(static_cast<int>(Coin()));
    // Without a row for the coin its name stays empty, and the periods are still shown.
    const std::string name = coin ? coin.Name() : "";
    const std::string drop = EndOfFirst(SHOP_EVENT::EVENT_ASSET_DROP);
    labelOpenPeriod->SetText(Text::Format(Util::UIText("UI_SHOP_UNTIL"), EndOfFirst(SHOP_EVENT::EVENT_SHOP_OPEN)));
    labelDropPeriod->SetText(drop.empty() ? Text::Format(Util::UIText("UI_FAIR_TAGS_OVER"), name)
                                          : Text::Format(Util::UIText("UI_FAIR_TAGS"), name, drop));
}
