#pragma once

#include "engine/scene/Node.h"

class Label;
class Progress;

// How often the guild has fought today, and the boxes that this brings to everybody.
class RaidPanelDailyRewardGroup : public Component {
    COMPONENT(RaidPanelDailyRewardGroup, Component)

    void Init();
    void UpdateCount(int target);

private:
    void OnDisable() override { HideHelp(); }
    void ShowHelp();
    void HideHelp();

    Ref<Node> helpObj, itemGrid, buttonHelp, buttonClose;
    Ref<Progress> bar;
    Ref<Label> labelCount;
};
