#pragma once

#include "engine/scene/Node.h"

class Label;

// One season of the capsule tower and its highest floor.
class AccountCKSeasonItem : public Component {
    COMPONENT(AccountCKSeasonItem, Component)

    // Floor 0 stands for no record.
    void SetData(int season, int floor, bool isLatest);
    // With the player's own floor.
    void SetData(int season);

private:
    Ref<Label> labelName, labelNumber;
};
