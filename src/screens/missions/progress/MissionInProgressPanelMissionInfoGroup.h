#pragma once

#include "engine/scene/Node.h"
#include "model/rules/MissionUtil.h"

class Grid;
class Label;
class Progress;
class ScrollView;
class Tween;
class UISkeletonCharactersManager;

// A party on its way: the road it walks, how long it has been out, its diary and what it has found.
class MissionInProgressPanelMissionInfoGroup : public Component {
    COMPONENT(MissionInProgressPanelMissionInfoGroup, Component)
    using SoloMission = App::Net::SoloMission;

    // `mapId` is that of the road; `name` the mission's.
    void Init(const SoloMission& mission, const std::string& name, int mapId);
    void UpdateData(const SoloMission& mission, const MissionUtil::Progress& progress);
    void SetRewardList(const App::Net::RewardList& finds);

private:
    void SetCharacters(const std::vector<int>& heroes);
    void SetLog(const SoloMission& mission, const MissionUtil::Progress& progress);
    void Walk(const std::vector<int>& heroes, bool on);
    void OnClickButtonArrowUp();
    void OnClickButtonArrowDown();

    Ref<UISkeletonCharactersManager> skeletonCharacterManager;
    Ref<Node> progressBarObj, fullBarObj, buttonUp, buttonDown, logItemTable, rewardGrid;
    Ref<Progress> progressBar;
    Ref<Label> labelGrade, labelMissionTitle, labelProgressTime, labelNumOfRewardChances;
    Ref<ScrollView> logScrollView;
    std::vector<Ref<Node>> backgrounds, foregrounds;  // one for each map
    Ref<Tween> backgroundTween, foregroundTween;
};
