#pragma once

#include "net/operations/Raids.h"
#include "screens/party/PartyCards.h"
#include "screens/party/PartyListSlot.h"
#include "tables/rows/CGuild_Raid.h"

class Grid;
class PartyList;
class RaidPanel;
class RaidPanelPartyEditMonsterGroup;
class TableLayout;
class UIButtonSet;

// The party for a boss and the bench behind it. Every hero keeps their place, and an empty one can be chosen for the
// next.
class RaidPartyEditGroup : public Component, public PartyFocusOwner {
    COMPONENT(RaidPartyEditGroup, Component)

    void Init(int raid_index);
    void Refresh();  // the raid's record has changed
    void ShowButtons();
    void SetFocus(int idx) override;

private:
    using Team = Ref<App::Net::Account::RaidJoin>;

    Ref<RaidPanel> Lobby() const;
    void RestoreTeam();
    void DealCards();
    void ShowParties();
    bool IsBanned(int idx) const;
    int PlaceOf(int idx) const;  // from 0; -1 outside both parties
    int GetTeamNumber(int idx) const;
    void AddJoinList(int idx);
    void RemoveTeamList(int idx);
    Team MakeTeam() const;

    bool IsPracticeStart() const;
    bool IsBattleStart() const;
    void OnClickButtonStartBattle();
    void OnClickButtonPracticeBattle();
    void StartRaidBattle();
    void GoPraticeMode();
    void Enter(const Team& team, const Ref<App::Net::RaidBossBegin::Ack>& fight);

    Ref<RaidPanelPartyEditMonsterGroup> monsterGroup;
    Ref<PartyList> teamListMain, teamListSub;
    Ref<Grid> characterPartyItemGrid;
    Ref<Node> partyListGroup, buttonStartBattle, buttonPracticeBattle, lackOfMemeberObj;
    Ref<Label> labelBuffs1, labelBuffs2;

    TBL::Data::CGuild_Raid raidTableInfo;
    std::vector<int> places;  // of the party, then of its bench; 0: nobody
    int focusedSlotIndex = 0;
    PartyCards cards;
};
