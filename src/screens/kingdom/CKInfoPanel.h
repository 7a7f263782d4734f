#pragma once

#include "ui/panels/base/TSBasePanel.h"

class CKInfoPanelDetailGroup;
class CKTowerItem;
class DrawPanel;
class ScrollView;
class ZYUIWrapContent;

// The tower from the outside: all floors from the roof down, and what waits on the chosen one.
class CKInfoPanel : public TSBasePanel {
    COMPONENT(CKInfoPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void OpenAniEndEvent() override;
    using TSBasePanel::EndPanel;
    void EndPanel() override;

private:
    void OnCreate() override;
    void OnInitializeItem(CKTowerItem& item, int index);
    void OnClickItem(int stage);
    void SetSelected();
    void SetItemPanels();
    std::vector<Ref<CKTowerItem>> Items() const;

    Ref<CKInfoPanelDetailGroup> detailGroup;
    Ref<Node> buttonClose;
    Ref<DrawPanel> scrollViewPanel;
    Ref<ZYUIWrapContent> wrapContent;

    std::vector<int> floors;  // from the roof down
    int selected = 0;
};
