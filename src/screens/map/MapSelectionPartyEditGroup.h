#pragma once

#include "engine/scene/Node.h"
#include "screens/party/PartyCards.h"
#include "tables/rows/CMapData.h"

class Grid;
class Label;
class MapSelectionPanel;
class UIButtonSet;

// The second step of the map choice: who comes along, whether the dragon carries them, and the way in. It changes the
// player's own party list of that map; the server hears of it with the entry.
class MapSelectionPartyEditGroup : public Component {
    COMPONENT(MapSelectionPartyEditGroup, Component)

    // The story map comes as index 0 with an empty row.
    void Init(int index, const TBL::Data::CMapData& row, Action onBack);
    void SetData();
    void SetUseDragonInfo();
    void Back();
    Routine DelayReposition(float timer);  // of the buttons

private:
    Ref<MapSelectionPanel> Screen() const;

    std::vector<int>& deckList();

    void ToggleUseDragon();
    void UseDragon(bool use);

    void SetCleanUp();
    std::string WhyNoCleanUp() const;
    void OnClickCleanUp();
    void OnClickButtonCallOstrel();
    void OnClickButtonGo();

    Ref<Grid> buttonGrid;
    Ref<Node> infoGroup;
    Ref<Node> buttonBack, buttonGo, buttonOstrel, buttonCleanup, buttonGoFreeGroup, buttonGoCostGroup;
    Ref<Label> labelMapName, labelMapDesc, labelCost, labelMonsterInfo, labelDropInfo;
    Ref<Node> objCleanUpAble, objCleanUpDisAble, objWhy;
    Ref<Label> labelWhy;
    Ref<Node> buttonUseDragon, iconCheckUseDragon;
    Ref<UIButtonSet> buttonSetUseDragon;

    int mapIdx = 0;
    TBL::Data::CMapData mapData;
    Action onClickBackButton;
    std::vector<int> firstParty;  // for a planet that was never entered
};
