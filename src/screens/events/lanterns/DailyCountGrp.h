#pragma once

#include "engine/content/Template.h"
#include "engine/scene/Node.h"
#include "screens/events/EventGroup.h"

class Label;
class Sprite;

// One more lantern every day, for everybody together. The presents come by mail.
class DailyCountGrp : public Component, public EventGroup {
    COMPONENT(DailyCountGrp, Component)

    void Init();

private:
    Ref<Label> labelCount, labelDate;
    Ref<Node> grid;
    std::vector<Ref<Sprite>> lanterns;
    Template itemPref;
};
