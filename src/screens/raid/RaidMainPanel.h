#pragma once

#include "screens/lobbies/BossFightPanel.h"

class UIEventIconSet;

// The screen over a fight of the guild's raid: the bench stands on the left, and the next one to run in beside the
// party. Only practice can be given up.
class RaidMainPanel : public BossFightPanel {
    COMPONENT(RaidMainPanel, BossFightPanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    bool ActionAndroidBackButton() override { return false; }

private:
    void SetEventIconSet();

    std::vector<Ref<Node>> eventIconContainers;
};
