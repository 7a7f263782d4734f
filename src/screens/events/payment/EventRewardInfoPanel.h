#pragma once

#include "engine/content/Template.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class Sprite;

// What lies at a mark of the payment bar. Argument: its EventItem.
class EventRewardInfoPanel : public TSBasePanel {
    COMPONENT(EventRewardInfoPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Node> buttonClose, grid;
    Ref<Label> labelPayment;
    Ref<Sprite> iconEvent;
    Template itemPref;
};
