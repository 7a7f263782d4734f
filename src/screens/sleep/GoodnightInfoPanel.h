/*
 * Declares the window with the sleep figures of one map, which is opened with an Opening and
 * closes itself when the user has no data for a map beyond the story.
 */
#pragma once

#include "core/enums/STORY_MAP.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;

// How sleep works, with the numbers of one map.
class GoodnightInfoPanel : public TSBasePanel {
    COMPONENT(GoodnightInfoPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::GOODNIGHT_INFO_PANEL;
        int mapId = App::Enum::STORY_MAP;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    bool ActionAndroidBackButton() override;

private:
    void SetInfo(int mapId);

    Ref<Label> labelOffStageTitle, labelOffStage, labelSPM, labelKPM;
    Ref<Node> buttonClose;
};
