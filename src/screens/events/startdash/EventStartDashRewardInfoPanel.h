#pragma once

#include "engine/content/Template.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class Sprite;

// What a step of the road brings. Arguments: the rows of its box, its StartDash row.
class EventStartDashRewardInfoPanel : public TSBasePanel {
    COMPONENT(EventStartDashRewardInfoPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Node> buttonClose, grid;
    Ref<Label> labelTitle, labelStage;
    Ref<Sprite> iconBox;
    Template itemPref;
};
