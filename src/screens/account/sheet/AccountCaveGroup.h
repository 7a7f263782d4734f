#pragma once

#include "engine/scene/Node.h"

class Label;

// The farthest run in the caves, the player's or a guild member's.
class AccountCaveGroup : public Component {
    COMPONENT(AccountCaveGroup, Component)

    void SetData(float distanceRecord);

private:
    Ref<Label> labelBestRecord;
};
