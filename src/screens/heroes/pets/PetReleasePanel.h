/*
 * Declares the question shown before a pet is released, together with the data a caller must hand
 * over to open it.
 */
#pragma once

#include "engine/content/Template.h"
#include "net/records/RewardList.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class Sprite;

// Something that a pet leaves.
class PetGift : public Component {
    COMPONENT(PetGift, Component)

    Ref<Sprite> icon;
    Ref<Label> count;
};

// Asks before a pet is let go.
class PetReleasePanel : public TSBasePanel {
    COMPONENT(PetReleasePanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::PET_RELEASE_PANEL;
        // Has to be set to an owned pet's id.
        int64_t pet = 0;
        App::Net::RewardList rewards;  // that it leaves
        // Runs when the release button is pressed, and not when the panel is merely closed.
        Action onReleased;
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void ClickReleaseBtn();

    Ref<Node> buttonRelease, buttonClose, rewardGrid;
    Template rewardTemplate;
    Ref<Sprite> petIcon;
    Action onReleased;
};
