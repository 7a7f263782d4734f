#pragma once

#include "screens/guild/GuildPage.h"

class Label;
class Sprite;

// The guild round its fire: who it is, the season's pot with what it wants now, the ore, and the ways to bells, raid
// and missions. While the hub is open it follows the season, whichever page is in front.
class GuildInfoGrp : public GuildPage {
    COMPONENT(GuildInfoGrp, GuildPage)

    void Init() override;
    void Refresh() override { SetData(); }
    void EndPanel() override;

    void SetMimicInfo();  // the season
    void SetCandyCost();
    void SetRaid();  // and the missions

    // The player's ore of this season, by the rows of GuildCandy.
    static void ShowOwnOre(const std::vector<Ref<Label>>& labels);
    static void OpenSeasonRewards();

private:
    void OnCreate() override;
    void SetData();
    void SetGuildTitle();

    void FollowSeason();
    bool HasNewSeason();
    void ShowNewPhase();
    void SetMimicSeason();
    void ShowPhase(int saying, const Ref<Label>& countdown, const char* words);
    void RefreshSeason(int64_t phaseEnd);
    void RefreshCandy();
    void SetGoldenBellBtn();
    void SetMimic();
    void SetPotButton(bool canOpen);

    void SetRaidInfo();
    int GetRaidOpenNum() const;
    void GetMissions();
    void SetMissionInfo();

    void OnClickMimicOpenBtn();
    void OnClickButtonChallenge();
    void OnClickGoldenbellBtn();
    void HideGoldenDesc();

    Ref<Sprite> SPFlagBg, SPPattern, SPMark, spPotIcon;
    Ref<Label> LBGuildLimitLevel, LBGuildType, LBGuildCapacity, LBTotalMaxStage, LBGulidDesc, labelGuildCountryCode;

    std::vector<Ref<Node>> potDescList;  // by phase: hungry, simmering, done, resting
    Ref<Label> lbOreTimeLeft, lbGodGiftTimeLeft, lbOpenTimeLeft, lbCoolTimeLeft;
    Ref<Node> GOMimicOpenBtn, potOpen, potClose, potChallegneStart, potChallengeOn, GOGuildRewardInfoBtn;
    Ref<Label> labelChallenge;
    std::vector<Ref<Label>> LBCandyInfo, LBCandyInfoMy;  // by the rows of GuildCandy

    Ref<Node> objGoldenBell, goGoldenbellAvailable, GODescGrp, buttonEnterRaid, buttonEnterMission;
    Ref<Node> raidNotiObj, missionNotiObj;
    Ref<Label> lbGoldBellCnt, LBNumOpenTicket, LBNumRaidTicket;
    std::vector<Ref<Label>> labelNumOfState;  // missions on offer, under way, over

    int curSeasonState = 0;  // as last drawn
    int curSeason = 0;       // its number when the hub last looked
    bool isUpdateSeasonTime = false, isCandyUpdating = false;
    int64_t watchedSince = 0, nextRefresh = 0;  // server seconds
    int64_t closedFor = 0;                      // the end of a phase for which all screens were closed
};
