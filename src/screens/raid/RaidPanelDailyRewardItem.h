#pragma once

#include "engine/scene/Node.h"

class Label;

// A box for a number of the guild's fights. A touch tells what may be in it.
class RaidPanelDailyRewardItem : public Component {
    COMPONENT(RaidPanelDailyRewardItem, Component)

    void SetData(int num, int box_id, bool isReached);

private:
    void OnClickButton();

    Ref<Node> button, iconOpened, iconClosed;
    Ref<Label> label;
    int boxId = 0;
};
