// The cards of the shop's pages: making them, and their places.
#include "core/pools/SimplePool.h"
#include "engine/content/Template.h"
#include "engine/draw/DrawPanel.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "screens/shop/CharWeaponShopList.h"
#include "screens/shop/ShopPanel.h"
#include "screens/shop/buffs/BuffsOnSale.h"
#include "screens/shop/cards/BuffOffer.h"
#include "screens/shop/cards/RoomOffer.h"
#include "screens/shop/cards/UIAdsShopItem.h"
#include "screens/shop/cards/UIShopItem.h"
#include "screens/shop/lists/ShopLists.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/Rows.h"

using enum App::Enum::SHOP_PANEL_TYPE;

namespace {

constexpr float HEIGHT = 12;

// Children that are switched off take no place, so they are left out of the count.
int ShownIn(const Grid& grid) {
    return static_cast<int>(std::ranges::count_if(grid.GetNode()->ChildrenView(), &Node::IsActive));
}

// What the player has paid for may lie out of sight to the right.
void ShowPaid(const std::vector<Ref<UIShopItem>>& cards, ScrollView& list) {
    for (const auto& card : cards) {
        if (card->Offer().Button().state != ShopButton::TAKE) continue;
        const Node& node = *card->GetNode();
        // The card's place is relative to its grid, so the grid's own x is added. With a middle of
        // 900, a width of 300 and a visible edge at 800, 250 are hidden and the list moves left by
        // as much. Only the first card to be taken is looked at.
        const float middle = node.Parent()->LocalPosition().x + node.LocalPosition().x;
        const float hidden = middle + node.size.x / 2 - list.Panel()->VisibleBox().max.x;
        if (hidden > 0) list.MoveBy({-hidden, 0});
        return;
    }
}

}  // namespace

ShopPanel::Offers ShopPanel::OffersOf(PANEL_TYPE page) const {
    switch (page) {
        case WEAPON: return ShopLists::CharShopList();
        case CASH: return ShopLists::CashShopList();
        case PVP: return ShopLists::PvPShopList();
        case RAID: return ShopLists::RaidShopList();
        case PACKAGE: return ShopLists::PackageShopList();
        // This leaves the buffs. ADS doesn't get here, since ShowPage and RefreshItems turn to
        // ShowFilms before asking for offers.
        default: break;
    }
    Offers offers;
    for (const auto& row : BuffsOnSale::Rows()) offers.push_back(Make<BuffOffer>(row.ID()));
    return offers;
}

bool ShopPanel::ShowsAlready(const Offers& offers) const {
    // Number and order count as well: the same offers in another order are a change.
    return std::ranges::equal(shown, offers, [](const auto& one, const auto& other) { return one->IsSameAs(*other); });
}

void ShopPanel::RefreshCards() {
    const auto* shop = Global::UI::Panel().As<ShopPanel>(App::Enum::UI_PANEL::SHOP_PANEL);
    if (!shop) return;
    for (const auto& card : shop->shopItems) card->Refresh();
}

void ShopPanel::ShowOffers(Offers offers) {
    const bool isRefresh = std::exchange(isOnRefresh, false);
    // The same offers keep their cards, and a MakeCards still at work goes on undisturbed.
    if (isRefresh && ShowsAlready(offers)) return RefreshCards();
    ClearShopItems();
    // Only after ClearShopItems, which empties this list.
    shown = std::move(offers);
    if (!isRefresh) {
        ShowLoading(true);
        building = Start(MakeCards(false));
        return;
    }
    // A redraw makes all cards in one frame and doesn't reset the scroll position. If there are
    // fewer cards than before, the list may then lie outside its bounds and is pulled back.
    for (const auto& offer : shown) AddCard(offer);
    SetGrids();
    scrollView->RestrictWithinBounds(true);
    // If the redraw has stopped a MakeCards in a room, FinishCards won't come to turn this button
    // on.
    charWeaponShop->SetButtonBackActive(true);
}

void ShopPanel::SlideIn(Offers offers) {
    ClearShopItems();
    shown = std::move(offers);
    // ClearShopItems turns dragging and the grids on, so they are turned off after it. FinishCards
    // turns them on again.
    scrollView->draggable = false;
    EnableGrids(false);
    ShowLoading(true);
    building = Start(MakeCards(true));
}

// Many cards at once would make the game stutter.
Routine ShopPanel::MakeCards(bool slides) {
    for (size_t i = 0; i < shown.size(); ++i) {
        const Ref<UIShopItem> card = AddCard(shown[i]);
        SetGrids();
        if (slides && card) AddTweenAnimation(card);
        co_await Wait::Frame();
    }
    // Without a tween, as in an empty room, no end of a slide would ever call FinishCards, so it
    // is called directly.
    if (slides && !characterWeaponItemTweens.empty())
        StartSlide();
    else
        FinishCards();
}

void ShopPanel::FinishCards() {
    // The order matters: SetGrids lays out only grids that are enabled, and ShowPaid measures from
    // the start of the list, so the reset comes before it.
    EnableGrids(true);
    SetGrids();
    scrollView->ResetPosition();
    ShowPaid(shopItems, *scrollView);
    scrollView->draggable = true;
    charWeaponShop->SetButtonBackActive(true);
    ShowLoading(false);
}

// The next page begins anew: no card of an earlier one may follow.
void ShopPanel::ClearShopItems() {
    // Stopped first, or the routine would go on adding cards while the lists are emptied.
    building.Stop();
    // The nodes go back to the pool. A tween still running on one of them could report its end
    // later and lower the count of the next slide.
    for (const auto& tween : characterWeaponItemTweens) tween->SetEnabled(false);
    for (const auto& card : shopItems) Core::SimplePool::Despawn(card->GetNode());
    shopItems.clear();
    shown.clear();
    characterWeaponItemTweens.clear();
    characterWeaponItemTweenCount = 0;
    EnableGrids(true);
    scrollView->draggable = true;
    itemGrid3->GetNode()->SetActive(false);
    ShowLoading(false);
}

const Ref<Grid>& ShopPanel::GridOf(const ShopOffer& offer) const {
    switch (offer.CardWidth()) {
        case ShopOffer::Width::PAIR: return itemGrid600;
        case ShopOffer::Width::PARCEL: return itemGrid2;
        default: return itemGrid;
    }
}

// An offer that cannot be shown leaves the others.
Ref<UIShopItem> ShopPanel::AddCard(const Ref<ShopOffer>& offer) {
    const Ref<Node> node = Core::SimplePool::Spawn(Template::Find("UI/Shop/ShopItem"), GridOf(*offer)->GetNode());
    const Ref<UIShopItem> card = node->Get<UIShopItem>();
    if (!Guard("a card of the shop", [&] { card->Show(offer); })) {
        Core::SimplePool::Despawn(node);
        return nullptr;
    }
    // Only cards that could be shown get here, so shopItems may be shorter than shown and the two
    // don't match by index.
    shopItems.push_back(card);
    return card;
}

// Side by side: the widest, the usual and the parcels. The origin of a grid is the middle of its first card.
void ShopPanel::SetGrids() {
    const float wide = itemGrid600->cell.x, usual = itemGrid->cell.x, parcel = itemGrid2->cell.x;
    // With cells of 600, 300 and 400, one wide card and two usual ones, first is 600 - 150 = 450
    // and second is 450 + 600 + 50 = 1100. Without a wide card the sum would be -150, which is
    // raised to 0.
    const float first = std::max(static_cast<float>(ShownIn(*itemGrid600)) * wide + (usual - wide) / 2, 0.0f);
    const float second = first + static_cast<float>(ShownIn(*itemGrid)) * usual + (parcel - usual) / 2;
    itemGrid600->GetNode()->SetLocalPosition({0, HEIGHT, 0});
    itemGrid->GetNode()->SetLocalPosition({first, HEIGHT, 0});
    itemGrid2->GetNode()->SetLocalPosition({second, HEIGHT, 0});
    for (const auto& grid : {itemGrid600, itemGrid, itemGrid2}) {
        grid->GetNode()->SetActive(ShownIn(*grid) > 0);  // an empty one would take room
        if (grid->IsEnabled()) grid->Reposition();
    }
}

// While cards slide, no grid may put them into their places.
void ShopPanel::EnableGrids(bool on) {
    for (const auto& grid : {itemGrid600, itemGrid, itemGrid2}) grid->SetEnabled(on);
}

void ShopPanel::AddTweenAnimation(const Ref<UIShopItem>& card) {
    constexpr int FEWEST = 6;
    constexpr float CARD = 310, PARCEL = 400, PETS = 2000;
    const auto count =
        std::ranges::count_if(shown, [](const auto& offer) { return offer->CardWidth() != ShopOffer::Width::PARCEL; });
    // A short room still starts from far off: two cards count as 6 and start at 6 * 310 = 1860,
    // nine start at 2790.
    const auto far = static_cast<float>(std::max<int64_t>(count, FEWEST));

    const Ref<MoveTween> tween = card->GetNode()->Get<MoveTween>();
    if (card->Offer().CardWidth() == ShopOffer::Width::PARCEL) {
        tween->duration = 1;
        tween->from = {far * PARCEL, 0, 0};
        // AddCard has already put this card into the grid, hence the 1 taken off: the first parcel
        // goes to 0, the second to 400.
        tween->to = {static_cast<float>(ShownIn(*itemGrid2) - 1) * PARCEL, 0, 0};
    } else if (GetCharWeaponNowCharIdx() == RoomOffer::PETS) {
        tween->duration = 0.35f;
        tween->from = {far * PETS, 0, 0};
        // Pet cards all slide to the same place; the grid lays them out once FinishCards enables
        // it.
        tween->to = {PETS, 0, 0};
    } else {
        tween->duration = 0.7f;
        tween->from = {far * CARD, 0, 0};
        // The tweens collected so far give the place: with two before it, a card goes to 620.
        tween->to = {static_cast<float>(characterWeaponItemTweens.size()) * CARD, 0, 0};
    }
    tween->onFinished.Set(On(this, &ShopPanel::OnCompleteOpenAnimation));
    // The card waits at its start until StartSlide sets all of them off together.
    tween->ResetToBeginning();
    characterWeaponItemTweens.push_back(tween);
}

void ShopPanel::StartSlide() {
    // From here until the last card arrives, RefreshItems and both ways of closing are held back.
    characterWeaponItemTweenCount = static_cast<int>(characterWeaponItemTweens.size());
    for (const auto& tween : characterWeaponItemTweens) tween->Restart();
}

void ShopPanel::OnCompleteOpenAnimation() {
    // Of three cards, the first two only lower the count to 2 and 1; the third finishes the page.
    if (--characterWeaponItemTweenCount <= 0) FinishCards();
}

void ShopPanel::ShowFilms() {
    const auto rows = ShopLists::AdsShopList();
    itemGrid3->GetNode()->SetActive(true);
    // These cards are not in shopItems, so RefreshCards passes them by and ClearShopItems only
    // hides their grid.
    const auto cards = Rows<UIAdsShopItem>(itemGrid3->GetNode(), Template::Find("UI/Shop/ShopAdItem"), rows.size());
    for (size_t i = 0; i < rows.size(); ++i) cards[i]->SetAdsShopItem(rows[i]);
}
