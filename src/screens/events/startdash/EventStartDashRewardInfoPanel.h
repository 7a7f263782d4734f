/*
 * Declares the window and the Opening that a caller passes to show it.
 */
#pragma once

#include "engine/content/Template.h"
#include "tables/rows/CArmsBox.h"
#include "tables/rows/CStartDash.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class Sprite;

// What a step of the road brings.
class EventStartDashRewardInfoPanel : public TSBasePanel {
    COMPONENT(EventStartDashRewardInfoPanel, TSBasePanel)
    struct Opening {
        // Ties the argument to its window, so ShowPanel can be called with an Opening and no
        // separate id.
        static constexpr UI_PANEL PANEL = UI_PANEL::STARTDASH_REWARD_INFO_PANEL;
        TBL::Data::CStartDash step;
        std::vector<TBL::Data::CArmsBox> things;  // in its box
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Node> buttonClose, grid;
    Ref<Label> labelTitle, labelStage;
    Ref<Sprite> iconBox;
    Template itemPref;
};
