#pragma once

#include "net/records/SoloMission.h"
#include "screens/missions/progress/MissionInProgressPanelReturnResultGroup.h"
#include "ui/panels/base/TSBasePanel.h"

class Animator;
class MissionInProgressPanelMissionInfoGroup;
class UIButtonSet;

// A mission under way, until its party is called home.
class MissionInProgressPanel : public TSBasePanel {
    COMPONENT(MissionInProgressPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::MISSION_IN_PROGRESS_PANEL;
        int64_t mission = 0;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;

private:
    using Homecoming = MissionInProgressPanelReturnResultGroup::Homecoming;

    void Refresh(int64_t missionIndex);
    std::string MissionName() const;
    void ShowNeighbour(int step);
    void OnClickButtonPrev() { ShowNeighbour(-1); }
    void OnClickButtonNext() { ShowNeighbour(1); }

    void UpdateProgress();
    void SetButtonState(int64_t elapsed);

    void OnClickButtonReturn();
    void RequestGuildMissionListAndEndMission();
    void PlayReturn();

    // The steps of the homecoming, called by its clips.
    void OnAnimEventReturnComplete();
    void OnAnimEventSetResultData();
    void OnAnimEventRepositionCharacterGrid();
    void OnAnimEventPlayRewardAnimation();

    Ref<MissionInProgressPanelMissionInfoGroup> infoGroup;
    Ref<MissionInProgressPanelReturnResultGroup> resultGroup;
    Ref<Node> buttonClose, buttonClose2, buttonReturn, buttonPrev, buttonNext;
    Ref<Animator> mainAnimator;

    Ref<App::Net::SoloMission> info;  // also once it has ended
    int curRewardIdx = -1;            // the chances whose finds are shown
    bool hasEnded = false;
    Homecoming home;
    int64_t curGuildMissionIndex = 0;  // when the party was called; 0: there was none
    int prevGuildMissionProgress = 0;
};
