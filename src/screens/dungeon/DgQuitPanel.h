#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;
class ZYUISoundPlay;

// Leave the dungeon? It waits at the same stage.
class DgQuitPanel : public TSBasePanel {
    COMPONENT(DgQuitPanel, TSBasePanel)
    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void ClickQuitBtn();

    Ref<Label> LBDungeonInfo, LBStageInfo;
    Ref<ZYUISoundPlay> GOQuitBtnGrp;
    Ref<Node> GOCloseBtnGrp;
};
