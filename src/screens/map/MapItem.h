#pragma once

#include "engine/scene/Node.h"
#include "tables/Tables.h"

class Label;
class TableLayout;

// A map's card: its name, and either the best stage there or what it takes to open it.
class MapItem : public Component {
    COMPONENT(MapItem, Component)

    void SetData(const TBL::Data::CMapData& row);
    void UpdateDisplayContents(bool isShow);
    bool IsUnlocked() const { return isUnlocked; }
    // What it takes shakes its head.
    void ShowLock();

private:
    void OnCreate() override;

    Ref<Node> titleBackgroundGroup, mapInfoGroup;
    Ref<Node> unlockInfoGroup;  // a card without one is always open
    Ref<Label> labelMapName, labelMax, labelCondition, labelCost;
    Ref<TableLayout> tableMaxStage, tableDropInfo;
    bool isUnlocked = true;
};
