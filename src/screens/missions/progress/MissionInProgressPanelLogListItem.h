#pragma once

#include "engine/scene/Component.h"

class Label;

// A line of the diary.
class MissionInProgressPanelLogListItem : public Component {
    COMPONENT(MissionInProgressPanelLogListItem, Component)
    Ref<Label> label;
};
