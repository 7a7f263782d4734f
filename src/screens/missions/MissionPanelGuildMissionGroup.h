#pragma once

#include "engine/scene/Node.h"

class Label;
class Progress;
class Sprite;

// What the whole guild is out for: how far it has come, what there will be for it, and who has helped.
class MissionPanelGuildMissionGroup : public Component {
    COMPONENT(MissionPanelGuildMissionGroup, Component)

    // Keeps what it shows while there is no such mission.
    void Init();

private:
    Ref<Progress> progressBar;
    Ref<Node> memberItemGrid, emptyGroup;
    Ref<Label> labelGuildMissionTitle, labelProgress;
    Ref<Sprite> rewardIcon;
};
