#pragma once

#include "engine/scene/Node.h"

class Label;

// How far the party has come on the map being played, and how it walks on while the player is away.
class AccountPartyInfoGroup : public Component {
    COMPONENT(AccountPartyInfoGroup, Component)

    void SetBasicInfo();

private:
    void SetOffline();

    Ref<Label> labelMapName, labelMaxStage, labelMaxWarpableStage, labelAccExp, labelNumReturn, labelStagePerMin,
        labelExpPerMin;
    Ref<Label> labelOffLimitStage, labelOffSpeed, labelTimeToMaxStage;
    Ref<Node> labelTimeToMaxStageObj;
};
