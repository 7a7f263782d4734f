#pragma once

#include "engine/content/Template.h"
#include "ui/panels/base/TSBasePanel.h"

class Sprite;

// Asks before a pet is let go. Arguments: the pet's id, the RewardList that it leaves, and what to do when it goes.
class PetReleasePanel : public TSBasePanel {
    COMPONENT(PetReleasePanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void ClickReleaseBtn();

    Ref<Node> buttonRelease, buttonClose, rewardGrid;
    Template rewardTemplate;
    Ref<Sprite> petIcon;
};
