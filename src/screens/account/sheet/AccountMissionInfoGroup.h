#pragma once

#include "engine/scene/Node.h"

class Label;

// What helps on missions.
class AccountMissionInfoGroup : public Component {
    COMPONENT(AccountMissionInfoGroup, Component)

    void SetData();

private:
    Ref<Label> labelMissionBox, labelMissionWp, labelMissionStone, labelMissionWater, labelMissionMedal;
    Ref<Label> labelMissionStat;
};
