#pragma once

#include <optional>

#include "engine/scene/Node.h"
#include "model/rules/MissionPower.h"
#include "screens/party/PartyCards.h"

class CommonItem;
class Label;
class MissionPanelPartyEditGroupStatInfo;
class MissionPanelStatAnimation;
class PartyList;
class Sprite;
class TableLayout;
class ZYUIPartclePlay;

// Who goes on a mission: what it asks for, all heroes with what each is worth there, and what those chosen get done.
class MissionPanelPartyEditGroup : public Component {
    COMPONENT(MissionPanelPartyEditGroup, Component)

    void Init(int64_t missionIndex);
    // The account still has the mission whose party is chosen.
    bool IsOnOffer() const;
    // True when the window beside the party was open.
    bool CloseDetail();

private:
    bool IsSelectItem(int id) const;
    std::function<bool(int)> AskSelection();
    void AddTeamList(int id);
    void RemoveTeamList(int id);
    void RemoveTeamListFromTeams(int id);
    void ShowParty();
    void ShowCards();

    void SetCharList();
    void SetMissionInfo();
    void SetBonusHero();
    void SetRewardInfo();
    void UpdateMissionStats();
    void PlayBonusHero();

    void OnClickButtonDetail();
    void OnClickButtonAutoEdit();
    void OnClickButtonStart();

    Ref<PartyList> teamList;
    Ref<Node> scrollGroup, infoGroup, rewardItemGrid, buttonDetail, buttonAutoEdit, buttonStart;
    Ref<ScrollView> scrollView;
    Ref<Grid> characterPartyItemGrid;
    Ref<TableLayout> infoTable;
    Ref<Label> labelGrade, labelName, labelDesc, labelTargetStat, labelTargetValue, labelBonusCharStat,
        labelNumRewardChance, labelTitlePerformance, labelTitleTargetValue;
    Ref<Sprite> iconBonusChar;
    Ref<Node> glowBonusChar;
    Ref<MissionPanelStatAnimation> statPerformanceSet;
    Ref<MissionPanelPartyEditGroupStatInfo> statInfo;

    Ref<App::Net::SoloMission> info;
    std::optional<App::Data::MissionPower> power;
    App::Data::MissionPower::Sum sum;  // of the present party
    std::vector<int> deckList;         // the party, in the order in which it was chosen
    std::vector<int> usedCharList;     // out on other missions
    PartyCards cards;
    std::vector<Ref<CommonItem>> rewardItems;
    Ref<ZYUIPartclePlay> bonusEffect;
};
