#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;

// How sleep works, with the numbers of one map. Argument: the map.
class GoodnightInfoPanel : public TSBasePanel {
    COMPONENT(GoodnightInfoPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    bool ActionAndroidBackButton() override;

private:
    void SetInfo(int mapId);

    Ref<Label> labelOffStageTitle, labelOffStage, labelSPM, labelKPM;
    Ref<Node> buttonClose;
};
