#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Node.h"
#include "tables/Tables.h"

class Label;
class Sprite;
class TableLayout;

// Chooses the map on which play goes on after a reserved return.
class ReturnReservationPanelMapGroup : public Component {
    COMPONENT(ReturnReservationPanelMapGroup, Component)

    // The card of one map.
    struct MapItem {
        RECORD(MapItem)
        void SetData(const TBL::Data::CMapData& row, int curMapId);
        void OnFocus(bool focused);
        bool IsLocked() const { return isLocked; }
        int MapId() const { return mapId; }

        Ref<Node> go, lockedObj, checkMarkerObj, playerMarkerObj;
        Ref<Sprite> mapImage;
        Ref<Node> costObj;
        Ref<Label> labelName, labelCondition, labelCost;
        Ref<TableLayout> table;
        int mapId = 0;
        bool isFocused = false;
        bool isLocked = false;
    };

    // Each opening: locks and markers are those of the moment, the choice stays.
    void Init();
    void OnSelected(int index);
    void Choose(int mapId);
    int FocusedMapId() const { return focusedMapId; }

    Action onChosen;

private:
    void OnClickButton(const Ref<Node>& button);
    void Focus(int index);

    std::vector<MapItem> mapItems;
    std::vector<Ref<Node>> buttons;
    int focusedMapId = 0;
    int focusedItemIndex = 0;
};
