#pragma once

#include "net/operations/Dungeons.h"
#include "ui/panels/base/TSBasePanel.h"

class DgClearWeaponItem;
class Label;

// Several runs at once are done: boxes and weapons to take home. The player may keep some of the weapons and change the
// others for diamonds; then leaves, or plays on. Until they are taken, the rewards wait at the server.
class DgClearChainPanel : public TSBasePanel {
    COMPONENT(DgClearChainPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

    // What it costs to draw the rewards that are not kept anew.
    int GetRewardResetCost() const;
    bool CheckRewardReset() const;
    void OnClickRewardResetBtn();

private:
    void SetData();
    void Refresh();  // once a second, since keys come back
    void SetBoxItemList();
    void SetWeaponItemList();
    void SetRewardResetBtn();
    void AddHoldItems(DgClearWeaponItem& card);
    void OnClickInfoBtn();
    void OnClickCloseBtn();
    void OnClickRetryBtn();
    // Takes the rewards, and then does that.
    void Claim(Action then);

    Ref<Node> GOQuitBtnGrp, GORetryBtnGrp, GOResetBtn, GOInfoBtn, GORetryBtnCover, GOResetBtnCover, GOBoxGrid,
        GOWeaponItemGrid;
    Ref<Label> LBClearDgInfo, LBClearCount, LBResetDiaCost, LBRetryCost;
    std::vector<int> holdItems;  // places in the list of weapons
    int runs = 0;
};
