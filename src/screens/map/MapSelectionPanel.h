#pragma once

#include "core/enums/SHOP_PANEL_TYPE.h"
#include "model/user/Links.h"
#include "tables/rows/CMapData.h"
#include "ui/panels/base/BasePanel.h"
#include "ui/panels/links/StageScreens.h"

class Label;
class MapItem;
class MapSelectionAnimation;
class MapSelectionPartyEditGroup;

// MAP_CLEAN_UP_PANEL, the instant clear, as the map choice knows it.
class MapCleanUpScreen {
public:
    virtual ~MapCleanUpScreen() = default;
    virtual void RefreshData() = 0;
};

// Where to after a return: a card for each map, which opens into the party editor. After a reserved return it enters
// the reserved map at once.
class MapSelectionPanel : public BasePanel, public App::UI::IMapSelectionPanel, public App::Data::MapTicketScreen {
    COMPONENT(MapSelectionPanel, BasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void StartPanel() override;
    void UpdateAsset(App::Enum::ASSET type) override;
    void MapSelectionRefresh(bool isRefreshData) override;
    bool ActionAndroidBackButton() override;
    void BackToMapSelection();
    void SetAnimationComplete() { OnCompleteAnimation(); }

    int DragonFood() const { return dragonFood; }  // the ASSET that the next entry spends, or 0
    void SetUseDragonFood(bool use);
    void ToggleUseDragonFood() { SetUseDragonFood(dragonFood < 1); }

private:
    void OnCreate() override;
    bool IsEditingParty() const;
    void SetTitle();
    void ShowFuel();  // it comes back while one waits
    void OnClickMapButton(const Ref<Node>& go);
    void OnCompleteAnimation();
    void StartScheduledMap();

    void OnChangeAsset();
    void OnClickButtonBuyMapTicket();
    void OnClickButtonBuyGem();
    void OnClickButtonBuyFood();
    void OpenShop(App::Enum::SHOP_PANEL_TYPE page);

    Ref<MapSelectionPartyEditGroup> partyEditGroup;
    Ref<Node> mapSelectionGroup;
    std::vector<Ref<Node>> mapButtons;  // these three in the order of the table MapData
    std::vector<Ref<MapSelectionAnimation>> anims;
    std::vector<Ref<MapItem>> mapItems;
    Ref<Node> buttonBuyTicket, buttonBuyGem, buttonBuyFood, buttonMail;
    Ref<Label> labelTitle, labelInfo, labelTicket;

    std::vector<TBL::Data::CMapData> mapDataList;
    size_t index = 0;             // the chosen card
    bool isShowNextStep = false;  // it is opening, or open
    int scheduledMapId = -1;
    int dragonFood = 0;
};
