/*
 * Declares the popup for one mark and the opening that names its panel and carries its event.
 */
#pragma once

#include "engine/content/Template.h"
#include "net/records/EventMap.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class Sprite;

// What lies at a mark of the payment bar.
class EventRewardInfoPanel : public TSBasePanel {
    COMPONENT(EventRewardInfoPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::EVENT_REWARD_INFO_PANEL;
        // Must not be null: Init reads the amount and the rewards from it.
        Ref<App::Net::EventItem> event;
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Node> buttonClose, grid;
    Ref<Label> labelPayment;
    Ref<Sprite> iconEvent;
    Template itemPref;
};
