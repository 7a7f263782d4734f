#pragma once

#include "engine/scene/Node.h"

class Label;

// The player's best wave in the mine.
class AccountMineDefenseGroup : public Component {
    COMPONENT(AccountMineDefenseGroup, Component)

    void SetData();

private:
    Ref<Label> labelBestRecord;
};
