#pragma once

#include "net/operations/Dungeons.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class Sprite;

// A dungeon is done: the box and the weapon that it gave, and on for a key.
class DgClearPanel : public TSBasePanel {
    COMPONENT(DgClearPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void ClickCloseBtn(const Ref<Node>& go) override;

private:
    void Refresh();  // once a second, since keys come back
    void SetTitle();
    void SetRewardInfo(const App::Net::DungeonClear::Ack& ack);
    void ClickRetryBtn();

    Ref<Node> rewards, GOQuitBtnGrp, GORetryBtnGrp, GORetryBtnCover;
    Ref<Label> LBClearTitle, LBRetryCost, LBBoxName, LBWpCnt, LBWpName;
    Ref<Sprite> SPBoxIcon, SPWpIcon;
};
