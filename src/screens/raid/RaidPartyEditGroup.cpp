/*
 * Lets the player fill a party of four and a bench of four for one raid boss and start a real or a
 * practice fight. The shared state is places: cards and rows ask PlaceOf whether a hero is in,
 * AddJoinList and RemoveTeamList change it, and ShowParties then redraws rows and buttons. Init
 * has to come first, since it loads the boss's row and sizes places. Both kinds of fight end in
 * Enter, which leaves team, raid index and fight in User before the scene loads.
 */
#include "screens/raid/RaidPartyEditGroup.h"

#include "core/links/Refusal.h"
#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "model/rules/Raids.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "screens/party/CharacterPartyListItem.h"
#include "screens/party/PartyList.h"
#include "screens/raid/RaidPanel.h"
#include "screens/raid/RaidPanelPartyEditMonsterGroup.h"
#include "tables/Tables.h"
#include "tables/rows/CMonster.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/CommonScreens.h"
#include "ui/widgets/UIButtonSet.h"

DESCRIBE(RaidPartyEditGroup) {
    FIELD(monsterGroup, teamListMain, teamListSub, characterPartyItemGrid, partyListGroup, buttonStartBattle,
          buttonPracticeBattle, lackOfMemeberObj, labelBuffs1, labelBuffs2);
    CLICK(buttonStartBattle, OnClickButtonStartBattle);
    CLICK(buttonPracticeBattle, OnClickButtonPracticeBattle);
}

using App::Net::RaidBossBegin, App::Net::RaidBossTeam;
using Global::Data::User;

namespace {

constexpr int PARTY = 4;

// Drops the empty places but keeps the order: {7, 0, 9, 0} becomes {7, 9}. The gaps are not saved,
// so a restored party has closed up.
std::vector<int> Compact(std::vector<int> party) {
    std::erase(party, 0);
    return party;
}

}  // namespace

Ref<RaidPanel> RaidPartyEditGroup::Lobby() const {
    return GetNode()->GetAbove<RaidPanel>();
}

void RaidPartyEditGroup::Init(int raid_index) {
    raidTableInfo = Table::Reader().Guild_Raid[raid_index];
    // Has to precede DealCards, whose cards get their team number from places.
    RestoreTeam();
    // The callback holds a lease, so a call after this group is gone answers false instead of
    // touching it.
    const auto isSelected = [self = Lease(this)](int idx) { return self && self->PlaceOf(idx) >= 0; };
    for (const Ref<PartyList>& row : {teamListMain, teamListSub})
        row->Init({}, false, isSelected, On(this, &Self::RemoveTeamList), 0, false);
    DealCards();
    monsterGroup->Init(raidTableInfo);
    labelBuffs1->SetText(raidTableInfo.EndSpeech1());
    labelBuffs2->SetText(raidTableInfo.EndSpeech2());
    ShowParties();
}

void RaidPartyEditGroup::Refresh() {
    monsterGroup->SetHp(raidTableInfo);
    ShowButtons();
}

// A hero who may not come any more leaves an empty place.
void RaidPartyEditGroup::RestoreTeam() {
    // Eight empty places are set before the early return, so the other methods can index them even
    // without a saved team.
    places.assign(2 * PARTY, 0);
    const Team saved = User().RaidJoins().GetOr(raidTableInfo.Index());
    if (!saved) return;
    const auto restore = [this](const std::vector<int>& party, int first) {
        // Takes four entries at most and leaves a 0 where a hero is banned or already placed: {5,
        // 5, 8} becomes 5, 0, 8, 0.
        for (int i = 0; i < std::min<int>(PARTY, std::ssize(party)); ++i)
            if (!IsBanned(party[i]) && PlaceOf(party[i]) < 0) places[first + i] = party[i];
    };
    // The party goes first, so a hero saved in both lists stays in the party and not on the bench.
    restore(saved->join, 0);
    restore(saved->standBy, PARTY);
}

void RaidPartyEditGroup::DealCards() {
    const auto setUp = [this](CharacterPartyListItem& card, int hero, const DrawPanel& layer) {
        card.isSelectItem = [self = Lease(this)](int idx) { return self && self->PlaceOf(idx) >= 0; };
        card.getTeamNumber = [self = Lease(this)](int idx) { return self ? self->GetTeamNumber(idx) : 0; };
        card.AddPartyList = On(this, &Self::AddJoinList);
        card.RemovePartyList = On(this, &Self::RemoveTeamList);
        card.InitRaid(hero, layer, raidTableInfo.Index(), GetTeamNumber(hero));
    };
    const auto view = characterPartyItemGrid->GetNode()->GetAbove<ScrollView>();
    cards.Deal(*this, {characterPartyItemGrid, view, partyListGroup}, setUp);
}

bool RaidPartyEditGroup::IsBanned(int idx) const {
    // The three Speech columns are compared as text with the hero's id, so a column that holds
    // anything else bans nobody.
    const std::string own = Text::Of(idx);
    return raidTableInfo.Speech1() == own || raidTableInfo.Speech2() == own || raidTableInfo.Speech3() == own;
}

int RaidPartyEditGroup::PlaceOf(int idx) const {
    const auto found = std::ranges::find(places, idx);
    // 0 marks an empty place and would be found as if it were a hero, hence the separate test.
    return idx == 0 || found == places.end() ? -1 : static_cast<int>(found - places.begin());
}

int RaidPartyEditGroup::GetTeamNumber(int idx) const {
    const int place = PlaceOf(idx);
    // Places 0 to 3 are team 1, places 4 to 7 team 2; 0 means in neither.
    return place < 0 ? 0 : place < PARTY ? 1 : 2;
}

void RaidPartyEditGroup::SetFocus(int idx) {
    // Counts from 1 across both rows, with 0 for no choice: 5 is the first place on the bench.
    focusedSlotIndex = idx;
    for (const Ref<PartyList>& row : {teamListMain, teamListSub}) row->SetFocus(idx);
}

// Puts a hero on the chosen place, or else on the first that is free.
void RaidPartyEditGroup::AddJoinList(int idx) {
    // A chosen place counts only while it is empty. With just the first place taken, focus 3 fills
    // index 2, but focus 1 falls back to the first free one, index 1.
    const bool isChosen = focusedSlotIndex > 0 && places[focusedSlotIndex - 1] == 0;
    const auto place = isChosen ? places.begin() + focusedSlotIndex - 1 : std::ranges::find(places, 0);
    if (place == places.end()) return Core::Refuse(Util::UIText("UI_Character_023"));
    *place = idx;
    ShowParties();
}

void RaidPartyEditGroup::RemoveTeamList(int idx) {
    const int place = PlaceOf(idx);
    if (place < 0) return;
    places[place] = 0;
    ShowParties();
    // The removal can also come from a party row, so every card is told to update and not just the
    // one that was tapped.
    for (const auto& card : cards.All()) card->SetData();
}

void RaidPartyEditGroup::ShowParties() {
    teamListMain->Refresh({places.begin(), places.begin() + PARTY}, false, true);
    teamListSub->Refresh({places.begin() + PARTY, places.end()}, false, true);
    // A choice lasts for one change only; the next hero goes to the first free place unless the
    // player chooses again.
    SetFocus(0);
    ShowButtons();
}

RaidPartyEditGroup::Team RaidPartyEditGroup::MakeTeam() const {
    auto team = Make<App::Net::Account::RaidJoin>();
    team->join = Compact({places.begin(), places.begin() + PARTY});
    team->standBy = Compact({places.begin() + PARTY, places.end()});
    return team;
}

bool RaidPartyEditGroup::IsPracticeStart() const {
    const auto& record = Lobby()->RaidBossInfo();
    if (!record || !App::Data::IsRunning(record->raid.Get()) || !Global::Data::Guild().Self()) return false;
    const auto left = App::Data::HpLeft(*record->raid, raidTableInfo);
    // A beaten boss cannot be practised on, and heroes on the bench alone do not make a party.
    return left && !left->IsZero() && !MakeTeam()->join.empty();
}

// False while somebody else fights this boss.
bool RaidPartyEditGroup::IsBattleStart() const {
    // IsPracticeStart must stay the first test: it makes sure that the record and the guild's Self
    // exist, which the lines below use unchecked.
    if (!IsPracticeStart() || Global::Data::Guild().Self()->RaidNum() >= Table::ConstInt("Raid_Battle_Count"))
        return false;
    const App::Net::RaidBossInfo::Ack& record = *Lobby()->RaidBossInfo();
    const int64_t now = Global::Utils().Secs(), length = Table::ConstInt("Raid_Time");
    return std::ranges::none_of(record.nowList, [&](const auto& battle) {
        // A listed battle blocks the boss for Raid_Time seconds from its ttl. If that were 300 and
        // ttl 1000, it would block at 1299 and no longer at 1300.
        return battle->bossId == raidTableInfo.BossID() && now - battle->ttl < length;
    });
}

void RaidPartyEditGroup::ShowButtons() {
    using enum UIButtonSet::ButtonState;
    const auto self = Global::Data::Guild().Self();
    const int total = Table::ConstInt("Raid_Battle_Count"), used = self ? self->RaidNum() : 0;
    // Shows the attempts left, never below 0: one used out of three gives ( 2/3 ).
    const std::string left = Text::Format("( {0}/{1} )", std::max(total - used, 0), total);
    buttonStartBattle->Get<UIButtonSet>()->SetData(IsBattleStart() ? Enabled : Disabled, left);
    buttonPracticeBattle->Get<UIButtonSet>()->SetData(IsPracticeStart() ? Enabled : Disabled);
    lackOfMemeberObj->SetActive(MakeTeam()->join.empty());
}

void RaidPartyEditGroup::OnClickButtonStartBattle() {
    // Tested again at the click, because the state may have changed since the buttons were last
    // drawn.
    if (!IsBattleStart()) return;
    const std::string boss = Table::Reader().Monster[raidTableInfo.BossID()].Name();
    Global::UI::Panel().ShowQuestion(Text::Format(Util::UIText("UI_ETC_273"), boss), On(this, &Self::StartRaidBattle));
}

void RaidPartyEditGroup::OnClickButtonPracticeBattle() {
    if (IsPracticeStart())
        Global::UI::Panel().ShowPanel(App::UI::QuestionOpening{
            .title = "UI_RAID_35", .text = "UI_RAID_36", .yes = On(this, &Self::GoPraticeMode)});
}

void RaidPartyEditGroup::StartRaidBattle() {
    const auto request = Make<RaidBossBegin::Req>();
    request->idx = raidTableInfo.RaidGrade();
    request->bossId = raidTableInfo.BossID();
    request->team = MakeTeam();
    // The team is captured as it was sent, so changes made while the answer is on its way do not
    // get into the fight.
    const auto take = [self = Lease(this), team = request->team](const RaidBossBegin::Ack& ack) {
        if (!self) return;
        // A battle for this boss in the answer means no entry: the panel gets that battle, and no
        // attempt is counted.
        if (ack.battle && ack.battle->bossId == self->raidTableInfo.BossID())
            return self->Lobby()->ResetRaidScene(ack.battle);
        Global::Data::Guild().AddRaidJoinNum(User().GuildUUID);
        self->Enter(team, Make<RaidBossBegin::Ack>(ack));
    };
    Ask<RaidBossBegin>(request, take, {.covered = true});
}

// It begins even if the party could not be saved, once the player has read that, but only while he waits for it.
void RaidPartyEditGroup::GoPraticeMode() {
    // The record may have changed while the question was open.
    if (!IsPracticeStart()) return;
    const auto request = Make<RaidBossTeam::Req>();
    request->idx = raidTableInfo.RaidGrade();
    request->boss = raidTableInfo.BossID();
    request->team = MakeTeam();
    const auto enter = [self = Lease(this), team = request->team] {
        if (!self || !self->GetNode()->IsActiveInHierarchy()) return;
        // This fight is made up locally without a RaidBossBegin request, and no attempt is added
        // to the guild's count. The result panel reads practice to hide the rewards.
        const auto fight = Make<RaidBossBegin::Ack>();
        fight->boss = self->raidTableInfo.BossID();
        fight->practice = 1;
        self->Enter(team, fight);
    };
    const auto tell = [enter](const std::string&) {
        Global::UI::Panel().ShowMessage(Util::UIText("UI_RAID_PARTY_UNSAVED"), enter);
    };
    Ask<RaidBossTeam>(request, [enter](const auto&) { enter(); }, tell, {.covered = true, .mayGetLost = true});
}

void RaidPartyEditGroup::Enter(const Team& team, const Ref<RaidBossBegin::Ack>& fight) {
    // Stored under the same index that RestoreTeam reads, so the editor opens with this team next
    // time.
    User().RaidJoins().Add(raidTableInfo.Index(), team);
    User().RaidIndex = raidTableInfo.Index();
    User().RaidBegin = fight;
    Global::UI::Panel().LoadScene("Raid", false);
}
