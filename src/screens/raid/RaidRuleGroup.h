#pragma once

#include "engine/scene/Node.h"

class Label;

// The rules of the raid, page by page and round again, as a part of any screen. It opens where the player left it.
class RaidRuleGroup : public Component {
    COMPONENT(RaidRuleGroup, Component)

private:
    void OnEnable() override { SetTransDesc(); }
    void NextDesc();
    void SetTransDesc();

    Ref<Node> buttonNext;
    Ref<Label> labelInfo;
    size_t transInfoDesc = 0;
};
