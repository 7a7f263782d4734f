#pragma once

#include <span>

#include "net/operations/MineDefence.h"
#include "screens/mine/MineDay.h"
#include "screens/party/PartyCards.h"
#include "screens/party/PartyListSlot.h"
#include "ui/panels/base/TSBasePanel.h"

class PartyList;

// Before a shift in the mine: who fights, who waits, what today brings, and the way down. A run that was broken off
// goes on with its teams.
class MineDefensePanel : public TSBasePanel, public PartyFocusOwner {
    COMPONENT(MineDefensePanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::MINE_DEFENCE_SETTING_PANEL;
        Ref<App::Net::RankingReward> reward;  // for yesterday's place, if there is one; it is taken at once
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    void UpdateAsset(App::Enum::ASSET type) override;
    void SetFocus(int slotIndex) override;

private:
    enum Team { NONE, BATTLE, WAITING };  // as the heroes' cards number them
    using MemberList = std::vector<Ref<App::Net::MineMember>>;

    void SetTeams();
    void SetReward();
    void SetDisplay();
    void SetCharList();

    // The places of both teams are numbered through: first those who fight, then those who wait.
    std::span<const int> PlacesOf(Team team) const;
    int GetTeamNumber(int charIdx) const;
    std::function<bool(int)> AskSelection();
    void AddJoinList(int charIdx);
    void RemoveTeamList(int charIdx);
    void RefreshTeamList();
    MemberList Record(Team team, int level) const;

    bool IsBattleStart() const;
    void OnClickStartBtn();
    void OnClickConfirmFirst() { Begin(0); }
    void OnClickConfirmJump();
    // Behind that wave, as if the ones up to it had been held.
    void Begin(int wave);

    void OnClickRank();
    void ReqMineRankReward();
    void ShowRankReward(const App::Net::RewardList& rewards);

    void OnClickRuleBook();
    void OnClickDailyInfo();
    void OnClickDiaPlus();
    void OnClickRevivalPlus();
    void OnClickMinePlus();

    Ref<PartyList> playList, holdList;
    Ref<Grid> partyItemGrid;
    Ref<ScrollView> scrollView;
    Ref<Node> buttonDiaPlus, buttonRevivalPlus, buttonMinePlus, buttonStart, buttonRank, buttonRuleBook, buttonClose,
        buttonDailyInfo;
    Ref<Node> objLocked, objStart, objContinue, objDisable, selectList, preiodObject;
    Ref<Label> labelRevival, labelMine, labelReplayBubble, labelBestScore;
    MineDay sunDayObj, mon_satDayObj;

    PartyCards cards;
    std::vector<int> places;  // the character of each, 0 for a free one
    int focusedSlotIndex = 0;
    Ref<App::Net::RankingReward> mineRankingReward;
};
