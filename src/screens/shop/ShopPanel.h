#pragma once

#include "core/enums/SHOP_PANEL_TYPE.h"
#include "screens/party/CharacterListItem.h"
#include "screens/shop/cards/ShopOffer.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/ShopScreens.h"
#include "ui/tabs/Tabs.h"

class CharConditionGroup;
class CharWeaponShopList;
class Grid;
class Label;
class MoveTween;
class ScrollView;
class UIAdsShopItem;
class UIShopItem;

// The shop: a page of cards for each tab, and behind the first page a back room for each hero.
// Opened without a ShopOpening, it shows the page that was open last.
class ShopPanel : public TSBasePanel, public CharacterStripScreen, public App::UI::IShopPanel {
    COMPONENT(ShopPanel, TSBasePanel)
    using PANEL_TYPE = App::Enum::SHOP_PANEL_TYPE;

    // After a purchase or another change of the account, if the shop is open: the page's offers anew, or only what
    // their cards say.
    static void Refresh();
    static void RefreshCards();

    void Init(UI_PANEL id, const Args& arguments) override;
    void ClickCloseBtn(const Ref<Node>& go) override;
    void OnClickCloseButton();  // leaves what the opener wanted undone
    void UpdateAsset(App::Enum::ASSET type) override;
    void Reload() override { isStale = true; }
    void OpenAniEndEvent() override;
    void EndScene() override { OnClosed(); }

    PANEL_TYPE getPanelType() const { return nowPanel; }
    void RefreshItems() override;
    void DiaPlusBtnClick();  // to the diamonds

    // The back rooms.
    void ShowCharWeaponShop(int charIdx);
    void ShowWeaponShopCharacterList();
    int GetCharWeaponNowCharIdx() const;
    int NowIdx() const override { return GetCharWeaponNowCharIdx(); }
    // Why a room is empty; none for -1.
    void SetCharacterCondition(int charIdx, const std::string& format);

    // The cards: ShopPanelCards.cpp. One is made in each frame, unless the page is only drawn anew.
    using Offers = std::vector<Ref<ShopOffer>>;
    void ShowOffers(Offers offers);
    void SlideIn(Offers offers);  // into a room

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnClosed();
    void SetData();
    void LockTabs();
    void OnTab(Tabs::Type tab);
    void ShowPage();
    void ShowRoom(int charIdx);
    void ShowAssetsOfRoom(bool isOfPets);
    void ShowCash();
    bool IsInRoom() const;
    void FollowHotDeal();
    void OnClickTermButton();
    void ShowLoading(bool on);
    void SetScrollViewBackgroundPosition();

    Offers OffersOf(PANEL_TYPE page) const;
    void ShowFilms();
    bool ShowsAlready(const Offers& offers) const;
    void ClearShopItems();
    const Ref<Grid>& GridOf(const ShopOffer& offer) const;
    Ref<UIShopItem> AddCard(const Ref<ShopOffer>& offer);
    Routine MakeCards(bool slides);
    void SetGrids();
    void FinishCards();
    void AddTweenAnimation(const Ref<UIShopItem>& card);
    void StartSlide();
    void OnCompleteOpenAnimation();
    void EnableGrids(bool on);

    Ref<TabContainer> tabWeapon, tabHelper, tabCash, tabPVP, tabRaid, tabPackage, tabAds;
    Ref<Node> tabGroup, toggleBgObj, closeButtonObj, buttonPlusDiamond, scrollBackground, grpExpStone, grpPVPAsset,
        grpRaidAsset, grpMissionAsset, grpPureKarmaAsset, grpGiftPoint, grpCavePiece, grpTermAsset;
    Ref<Grid> gridTab, itemGrid, itemGrid2, itemGrid600, itemGrid3;
    Ref<ScrollView> scrollView;
    Ref<MoveTween> animList;
    Ref<Label> labelTerms;
    Ref<CharWeaponShopList> charWeaponShop;
    Ref<CharConditionGroup> charConditionGroup, petConditionGroup;

    Tabs tabs;
    PANEL_TYPE nowPanel = PANEL_TYPE::WEAPON;
    int startSelectCharIdx = 0;  // the room that the next turn to the first page enters
    Action actionButton;
    int64_t dealEnd = 0;  // of the hot deal whose card is shown
    size_t openPayments = 0;
    bool isStale = false;  // to be drawn anew in the next frame, however many things have changed

    Offers shown;                            // all that the page has
    std::vector<Ref<UIShopItem>> shopItems;  // their cards, as far as they are made
    Routine building;
    bool isOnRefresh = false;  // the list keeps its place
    std::vector<Ref<MoveTween>> characterWeaponItemTweens;
    int characterWeaponItemTweenCount = 0;  // still on their way
};
