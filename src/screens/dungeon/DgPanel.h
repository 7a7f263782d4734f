#pragma once

#include "tables/rows/CDungeonData.h"
#include "ui/panels/base/TSBasePanel.h"

class DgSelecterItem;
class Label;
class ZYUIWrapContent;

// The dungeons of the day, and the keys that open them.
class DgPanel : public TSBasePanel {
    COMPONENT(DgPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override { SetData(); }
    void ClickCloseBtn(const Ref<Node>& go) override;

    // The player has chosen a dungeon, and goes to its door.
    void OpenDungeonPartyPanel();

private:
    void SetData();
    void SetList();
    void OnInitializeItem(DgSelecterItem& item, int index);
    void SetTimeCounter();
    void ClickDgkeyBuyBtn();

    Ref<Node> dungeonListGroup, GOCloseBtn, GODgkeyBuyBtn;
    Ref<Label> LBDgKeyCount, LBDgKeyTimer;
    Ref<ZYUIWrapContent> wrap;
    std::vector<TBL::Data::CDungeonData> nowItems;
};
