#pragma once

#include "engine/content/Template.h"
#include "ui/tabs/Tabs.h"

class ScrollView;

// The side menu's inventory window: boxes, pet eggs, the wallet and sealed boxes.
class OpenMenuPanelInventoryGroup : public Component {
    COMPONENT(OpenMenuPanelInventoryGroup, Component)

    void OnCreate() override;
    void Open();
    void Close() { GetNode()->SetActive(false); }
    bool IsOpen() const { return GetNode()->IsActive(); }
    // Draws the window anew; does nothing while it is closed.
    void Refresh();

    // One request at a time, and a short rest after each.
    void OpenBoxes(int boxId, int count);
    void ChangeBox(int index, int count);

private:
    void OnTab();
    int ShowBoxes();
    int ShowLockedBoxes();
    int ShowWallet();
    void AskFreeDiamonds();
    bool IsResting() const;
    void Rest();

    Template itemPref, lockedItemPref, walletItemPref;
    Ref<Node> buttonClose, tabGrid, itemTable, lockedTable, walletGrid;
    std::vector<Ref<TabContainer>> tabs;
    Ref<ScrollView> scrollView;
    Ref<Label> labelEmpty;

    Tabs pages;
    double restsUntil = 0;
};
