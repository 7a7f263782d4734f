/*
 * Steers the shop: which tab or back room is open, what stands beside it and when its cards are
 * out of date. Init takes the opening and SetData opens the tab, whose callback OnTab clears the
 * old page and turns to a room, the films, the cash page or a plain list of offers. Changes of
 * assets or receipts only set isStale, and OnFrame turns that into one RefreshItems. While cards
 * slide, redrawing and closing have to wait.
 */
#include "screens/shop/ShopPanel.h"

#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Screen.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "model/user/User.h"
#include "model/user/Zone.h"
#include "modes/stage/PeriodPackages.h"
#include "platform/manager/VRELManager.h"
#include "platform/store/OpenReceipts.h"
#include "screens/common/StoreProduct.h"
#include "screens/heroes/CharConditionGroup.h"
#include "screens/main/MainPanel.h"
#include "screens/shop/CharWeaponShopList.h"
#include "screens/shop/cards/RoomOffer.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/HotDeal.h"

DESCRIBE(ShopPanel) {
    FIELD(tabWeapon, tabHelper, tabCash, tabPVP, tabRaid, tabPackage, tabAds, tabGroup, toggleBgObj, closeButtonObj);
    FIELD(buttonPlusDiamond, scrollBackground, grpExpStone, grpPVPAsset);
    FIELD(grpRaidAsset, grpMissionAsset, grpPureKarmaAsset, grpGiftPoint, grpCavePiece, grpTermAsset, gridTab);
    FIELD(itemGrid, itemGrid2, itemGrid600, itemGrid3, scrollView, animList, labelTerms, charWeaponShop);
    FIELD(charConditionGroup, petConditionGroup);
    CLICK(closeButtonObj, ClickCloseBtn);
    CLICK(buttonPlusDiamond, DiaPlusBtnClick);
    CLICK(grpTermAsset, OnClickTermButton);
}

namespace {

using App::Enum::ASSET;
using App::Enum::UI_PANEL;
using enum App::Enum::UI_TAB_TYPE;
using enum App::Enum::SHOP_PANEL_TYPE;
using PANEL_TYPE = ShopPanel::PANEL_TYPE;

// Read in both directions. TabOf and PageOf count on finding a pair, so a new page needs its line
// here.
constexpr std::pair<PANEL_TYPE, Tabs::Type> TABS[] = {
    {WEAPON, TAB_WEAPON_SHOP}, {BUFF, TAB_HELPER_SHOP},     {CASH, TAB_CASH_SHOP}, {PVP, TAB_PVP_SHOP},
    {RAID, TAB_RAID_SHOP},     {PACKAGE, TAB_PACKAGE_SHOP}, {ADS, TAB_ADS_SHOP}};

Tabs::Type TabOf(PANEL_TYPE page) {
    return std::ranges::find(TABS, page, &std::pair<PANEL_TYPE, Tabs::Type>::first)->second;
}

PANEL_TYPE PageOf(Tabs::Type tab) {
    return std::ranges::find(TABS, tab, &std::pair<PANEL_TYPE, Tabs::Type>::second)->first;
}

// What a page's cards are paid with: a change of it changes their buttons.
constexpr std::pair<PANEL_TYPE, ASSET> MONEY[] = {
    {WEAPON, ASSET::DIAMOND},     {WEAPON, ASSET::KARMA}, {WEAPON, ASSET::PVP_COIN}, {WEAPON, ASSET::CAVE_PIECE},
    {BUFF, ASSET::DIAMOND},       {PVP, ASSET::PVP_COIN}, {RAID, ASSET::RAID_POINT}, {RAID, ASSET::KARMA_PIECE},
    {RAID, ASSET::GIFT_POINT},    {RAID, ASSET::STONE},   {RAID, ASSET::HOLY_STONE}, {RAID, ASSET::MISSION_COIN},
    {RAID, ASSET::REBORN_TICKET}, {ADS, ASSET::DIAMOND}};

ShopPanel* OpenShop() {
    return Global::UI::Panel().As<ShopPanel>(UI_PANEL::SHOP_PANEL);
}

}  // namespace

void ShopPanel::Refresh() {
    if (ShopPanel* shop = OpenShop()) shop->isStale = true;
}

void ShopPanel::OnCreate() {
    // The three groups of the weapon tab are the ones that ShowAssetsOfRoom later divides between
    // pets and heroes.
    tabs.Bind({tabWeapon, tabHelper, tabCash, tabPVP, tabRaid, tabPackage, tabAds},
              {{TAB_WEAPON_SHOP, {grpExpStone, grpCavePiece, grpPVPAsset}},
               {TAB_HELPER_SHOP, {grpExpStone}},
               {TAB_CASH_SHOP, {grpExpStone, grpPVPAsset}},
               {TAB_PVP_SHOP, {grpExpStone, grpPVPAsset}},
               {TAB_RAID_SHOP, {grpExpStone, grpRaidAsset, grpMissionAsset, grpPureKarmaAsset, grpGiftPoint}},
               {TAB_PACKAGE_SHOP, {grpExpStone, grpPVPAsset}},
               {TAB_ADS_SHOP, {grpExpStone, grpPVPAsset}}},
              On(this, &ShopPanel::OnTab));
}

void ShopPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    onFinshed.Add(On(this, &ShopPanel::OnClosed));
    const auto opening = data.Get<App::UI::ShopOpening>(0, {.tab = nowPanel});
    nowPanel = opening.tab;
    // Has to be set before SetData, since OnTab reads it when the tab opens.
    startSelectCharIdx = opening.room;
    actionButton = opening.onClose;
    // Starting from the present count, OnFrame reacts only to receipts that come or go from now
    // on.
    openPayments = Global::Data::User().restoreList.size();
    Global::Info().IsShowIapPopUp = true;
    toggleBgObj->SetActive(false);

    const std::string scene = Global::UI::Panel().SceneName();
    const bool isOnMap = scene == "Map";
    tabHelper->GetNode()->SetActive(!isOnMap && scene != "Goodnight");
    for (const auto& tab : {tabPVP, tabRaid, tabAds}) tab->GetNode()->SetActive(!isOnMap);
    SetData();
}

void ShopPanel::OpenAniEndEvent() {
    TSBasePanel::OpenAniEndEvent();
    // Init has turned tabs on or off, so their row is laid out again.
    gridTab->Reposition();
}

void ShopPanel::SetData() {
    SetCharacterCondition(-1, {});
    tabs.Open(TabOf(nowPanel));
    LockTabs();
}

void ShopPanel::LockTabs() {
    const auto lock = [](TabContainer& tab, const char* constant) {
        const int level = Table::ConstInt(constant);
        // Reaching the level is enough: if the constant is 10, a party of level 9 is locked out
        // and one of level 10 is not.
        const bool isLocked = level > Global::Data::User().PartyLv();
        tab.SetLocked(isLocked, isLocked ? ShopText::Filled("UI_PARTY_LV_NEED_TEXT", Text::Of(level)) : "");
    };
    lock(*tabPVP, "ReqTeamLv_PvPShop");
    lock(*tabRaid, "ReqTeamLv_ValuablesShop");
}

void ShopPanel::OnTab(Tabs::Type tab) {
    nowPanel = PageOf(tab);
    // The room is used up here: the exchange leaves 0, so the next turn to the weapon tab shows
    // the plain page unless a room is asked for again. Other pages leave the number as it is.
    const int room = nowPanel == WEAPON ? std::exchange(startSelectCharIdx, 0) : 0;
    ClearShopItems();
    // IsInRoom reads this switch: on the weapon page, a hidden tabGroup means that a room is open.
    tabGroup->SetActive(room == 0);
    charWeaponShop->GetNode()->SetActive(room != 0);
    SetCharacterCondition(-1, {});
    animList->ResetToBeginning();
    scrollView->ResetPosition();
    SetScrollViewBackgroundPosition();

    const bool isForMoney = nowPanel == CASH || nowPanel == PACKAGE || room != 0;
    labelTerms->SetText(isForMoney ? Util::UIText("UI_ArmShop_017") : "");
    grpTermAsset->SetActive(isForMoney && Util::GetGlobalZoneID() == 1);
    if (isForMoney) {
        // RefreshCards looks the shop up again and does nothing if it finds none, so it doesn't
        // matter how late it is called. It touches only the cards made so far.
        StoreProduct::CheckStore(&ShopPanel::RefreshCards);
        Platform::OpenReceipts::Fetch();
    }
    if (room != 0)
        ShowRoom(room);
    else
        ShowPage();
}

void ShopPanel::ShowPage() {
    // Films are not ShopOffers, so they go round ShowOffers and its list of cards.
    if (nowPanel == ADS) return ShowFilms();
    if (nowPanel == BUFF) Global::Info().GoodnightAlarmActive = false;
    if (nowPanel == CASH) return ShowCash();
    ShowOffers(OffersOf(nowPanel));
}

// What has run out decides which period is offered, so its dates come first.
void ShopPanel::ShowCash() {
    // By the time the dates arrive the shop may be gone or another tab open. The lease and the
    // check of nowPanel drop such a late answer.
    const auto show = [self = Lease(this)](bool) {
        if (self && self->nowPanel == CASH) self->ShowOffers(self->OffersOf(CASH));
    };
    if (App::Game::PeriodPackages::FetchBonusDates(show))
        ShowLoading(true);
    else
        show(true);
}

void ShopPanel::ShowRoom(int charIdx) {
    ShowAssetsOfRoom(charIdx == RoomOffer::PETS);
    animList->Restart();
    // Init calls back into SlideIn, which starts the making of the room's cards.
    charWeaponShop->Init(charIdx);
}

void ShopPanel::ShowAssetsOfRoom(bool isOfPets) {
    grpCavePiece->SetActive(isOfPets);
    grpExpStone->SetActive(!isOfPets);
    grpPVPAsset->SetActive(!isOfPets);
}

void ShopPanel::ShowCharWeaponShop(int charIdx) {
    // Set before the tab opens, because OnTab takes the room from here. With 0 the same path leads
    // back to the plain page.
    startSelectCharIdx = charIdx;
    tabs.Open(TAB_WEAPON_SHOP);
    LockTabs();
}

void ShopPanel::ShowWeaponShopCharacterList() {
    ShowCharWeaponShop(0);
}

int ShopPanel::GetCharWeaponNowCharIdx() const {
    return charWeaponShop->NowCharIdx();
}

bool ShopPanel::IsInRoom() const {
    return nowPanel == WEAPON && !tabGroup->IsActive();
}

// Pets and heroes have a group each, and at most one of them is on. For -1 both go off and the
// format is not used.
void ShopPanel::SetCharacterCondition(int charIdx, const std::string& format) {
    const bool isPets = charIdx == RoomOffer::PETS;
    charConditionGroup->GetNode()->SetActive(charIdx > 0 && !isPets);
    petConditionGroup->GetNode()->SetActive(isPets);
    if (isPets)
        petConditionGroup->SetLabel(charIdx, format);
    else if (charIdx > 0)
        charConditionGroup->SetData(charIdx, format);
}

void ShopPanel::RefreshItems() {
    // This returns before isStale is cleared, so a redraw asked for during the slide is tried
    // again by OnFrame until the last card has arrived.
    if (characterWeaponItemTweenCount > 0) return;
    isStale = false;
    if (nowPanel == ADS) return ShowFilms();
    // ShowOffers takes this mark and clears it. It is a field because the offers of a room come
    // round through CharWeaponShopList, which knows nothing of it.
    isOnRefresh = true;
    if (IsInRoom())
        charWeaponShop->RefrashItems();
    else
        ShowOffers(OffersOf(nowPanel));
}

void ShopPanel::UpdateAsset(ASSET type) {
    // The mark is only ever added here, so a second asset can't undo the first. A change of
    // RAID_POINT marks the raid page, but not the cash page, which has no pair in MONEY.
    isStale |= std::ranges::count(MONEY, std::pair(nowPanel, type)) > 0;
}

void ShopPanel::OnFrame() {
    if (!IsShown()) return;
    if (nowPanel == WEAPON) FollowHotDeal();
    // What is paid is claimed, whatever became of the answer.
    const size_t open = Global::Data::User().restoreList.size();
    // A change in either direction counts: from 0 to 1 when a receipt opens, from 1 to 0 when it
    // is claimed.
    isStale |= std::exchange(openPayments, open) != open;
    if (isStale) RefreshItems();
}

// A purchase changes the deal's record, but not its end.
void ShopPanel::FollowHotDeal() {
    Global::UI::Data().HotDeal().Follow();
    const int64_t end = Global::Data::User().HotDeal()->TTL();
    if (end == dealEnd) return;
    // dealEnd is 0 while no deal has been seen. Going from 0 to 5000 therefore leaves the panel
    // alone, while going from 5000 to 0 or to 9000 ends the panel of the earlier deal.
    if (std::exchange(dealEnd, end) != 0) Global::UI::Panel().End(UI_PANEL::HOTDEAL_PANEL);
    MainPanel::SaveHotDealTTL(end);
    RefreshCards();
}

void ShopPanel::ClickCloseBtn(const Ref<Node>& go) {
    if (characterWeaponItemTweenCount > 0) return;
    // The action is emptied before it runs, so a further click can't run it a second time.
    std::exchange(actionButton, nullptr)();
    TSBasePanel::ClickCloseBtn(go);
}

void ShopPanel::OnClickCloseButton() {
    if (characterWeaponItemTweenCount == 0) EndPanel();
}

// Reached both from onFinshed and from EndScene. A second run finds no cards left to give back.
void ShopPanel::OnClosed() {
    ClearShopItems();
    Global::Info().IsShowIapPopUp = false;
}

void ShopPanel::DiaPlusBtnClick() {
    if (nowPanel == CASH) return;
    Global::UI::Panel().End(UI_PANEL::WEAPON_UPGRADE_PANEL);
    // SetData opens the tab that belongs to nowPanel, so the page is changed first.
    nowPanel = CASH;
    SetData();
}

void ShopPanel::OnClickTermButton() {
    VRELManager::shared()->promotionShowCustomView(VRELManager::TermsContentsKey());
}

void ShopPanel::ShowLoading(bool on) {
    if (on)
        Global::UI::Panel().ShowSmallConnectingPanel();
    else
        Global::UI::Panel().EndSmallConnectingPanel();
}

// On a screen wider than 16:9 the rail follows the list to the side.
void ShopPanel::SetScrollViewBackgroundPosition() {
    constexpr float USUAL = 16 / 9.0f, SHARE = 1.9f;
    const float shape = Screen::Aspect();
    // Up to 16:9 there is no shift. At an aspect of 2 and a to.x of -100, the screen is 1.125
    // times the usual shape, which gives -100 * 0.125 * 1.9 = -23.75.
    const float shift = shape <= USUAL ? 0 : animList->to.x * (shape / USUAL - 1) * SHARE;
    const Vec3 place = scrollBackground->LocalPosition();
    scrollBackground->SetLocalPosition({shift, place.y, 0});
}
