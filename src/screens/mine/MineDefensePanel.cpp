/*
 * Prepares a run in the mine: it seats heroes, shows tickets and today's rewards, and sends the
 * teams with a starting wave to the server, whose reply leads into the battle scene. The vector
 * places is the one record of who stands where; the team rows and hero cards are drawn from it and
 * change it through callbacks. Init first settles User().isMineReplay, which decides between going
 * on with a saved run and choosing teams for a new one. A prize for yesterday's place is claimed
 * alongside by two requests in a row.
 */
#include "screens/mine/MineDefensePanel.h"

#include "core/links/Refusal.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "model/rules/Fevers.h"
#include "model/rules/Places.h"
#include "model/social/Ranking.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/help/HelpInfoPanel.h"
#include "screens/mine/MineDefenseRankInfoPanel.h"
#include "screens/mine/MineDefenseRankRewardInfoPanel.h"
#include "screens/party/CharacterPartyListItem.h"
#include "screens/party/PartyList.h"
#include "tables/Tables.h"
#include "tables/rows/CMine.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/CommonScreens.h"
#include "ui/panels/links/RewardScreens.h"

DESCRIBE(MineDefensePanel) {
    FIELD(playList, holdList, partyItemGrid, scrollView, buttonDiaPlus, buttonRevivalPlus, buttonMinePlus, buttonStart,
          buttonRank, buttonRuleBook, buttonClose, buttonDailyInfo, objLocked, objStart, objContinue, objDisable,
          selectList, preiodObject, labelRevival, labelMine, labelReplayBubble, labelBestScore, sunDayObj,
          mon_satDayObj);
    CLICK(buttonStart, OnClickStartBtn);
    CLICK(buttonRank, OnClickRank);
    CLICK(buttonRuleBook, OnClickRuleBook);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonDailyInfo, OnClickDailyInfo);
    CLICK(buttonDiaPlus, OnClickDiaPlus);
    CLICK(buttonRevivalPlus, OnClickRevivalPlus);
    CLICK(buttonMinePlus, OnClickMinePlus);
}

namespace {

using namespace App::Net;
using App::Enum::REWARD_TYPE;
using App::Enum::UI_PANEL;
using Global::Data::User;

int BestWave() {
    return User().Mine() ? User().Mine()->bestWaveRecord : 0;
}

// The wave behind which a jump begins.
int JumpTarget() {
    // With a best wave of 50 and an adjustment of 10 the jump leads behind wave 40; a best wave of
    // 6 would give -4 and is held at 0.
    return std::max(BestWave() - Table::ConstInt("Mine_StartWaveAdjust"), 0);
}

// Adds up the gold of the table's rows up to and including the given wave, so a jump is credited
// with what the skipped waves would have paid.
BigInteger GoldUpTo(int wave) {
    BigInteger sum;
    for (const auto [idx, row] : Table::Reader().Mine)
        if (idx <= wave) sum += BigInteger(row.GetGold());
    return sum;
}

}  // namespace

void MineDefensePanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // Opened without an Opening, the panel gets an empty one, so the reward is null and nothing is
    // claimed.
    mineRankingReward = data.Get<Opening>(0, {}).reward;
    const Ref<MineData>& run = User().MineDefenceInfo;
    // A saved run with a wave other than 0 is one to go on with. SetTeams, SetDisplay and
    // SetCharList read this flag, so it has to be set before they are called.
    User().isMineReplay = run && run->idx != 0;
    if (mineRankingReward && mineRankingReward->isReward == 0) ReqMineRankReward();

    // The run's idx is the wave already behind the player, hence the 1 added: 12 is shown as wave
    // 13.
    if (run) labelReplayBubble->SetText(Text::Format(Util::UIText("UI_MINE_CURRENTWAVE"), run->idx + 1));
    labelBestScore->SetText(Text::Format(Util::UIText("UI_MINE_BEST_WAVE"), BestWave()));
    SetTeams();
    SetDisplay();
    SetReward();
    // The teams of a run that goes on are fixed, and SetDisplay has hidden the list, so no cards
    // are dealt.
    if (!User().isMineReplay) SetCharList();
}

// Leaves places alone, so the heroes chosen so far stay seated when the panel is reloaded.
void MineDefensePanel::Reload() {
    SetReward();
    SetDisplay();
}

// Shows the teams of the run that goes on, else those that began the last one.
void MineDefensePanel::SetTeams() {
    const size_t fighters = Table::ConstInt("Mine_BattleEntryMembers"),
                 waiters = Table::ConstInt("Mine_WaitEntryMembers");
    // With 5 fighters and 3 waiters, places 0 to 4 belong to those who fight and 5 to 7 to those
    // who wait. PlacesOf relies on this size and order.
    places.assign(fighters + waiters, 0);
    const auto seat = [this](const MemberList& team, size_t first, size_t count) {
        // The smaller of the two sizes keeps a longer saved team from running into the other
        // team's places; a shorter one leaves the rest free. A null member also counts as a free
        // place.
        for (size_t i = 0; i < std::min(team.size(), count); ++i) places[first + i] = team[i] ? team[i]->idx : 0;
    };
    if (const Ref<MineData>& run = User().MineDefenceInfo) {
        const bool goesOn = User().isMineReplay;
        seat(goesOn ? run->playList : run->firstPlayList, 0, fighters);
        seat(goesOn ? run->holdList : run->firstHoldList, fighters, waiters);
    }
    // The rows start out empty and only get their callbacks here; RefreshTeamList then fills them
    // from places.
    for (const Ref<PartyList>& row : {playList, holdList})
        row->Init({}, false, AskSelection(), On(this, &Self::RemoveTeamList), 0, User().isMineReplay);
    RefreshTeamList();
}

// Returns a view into places, not a copy, so it must not be kept across a new assignment of the
// vector. Whatever is not BATTLE gets the waiting part.
std::span<const int> MineDefensePanel::PlacesOf(Team team) const {
    const std::span<const int> all = places;
    const size_t fighters = Table::ConstInt("Mine_BattleEntryMembers");
    return team == BATTLE ? all.first(fighters) : all.subspan(fighters);
}

// The hero must not be 0, since that number marks a free place and would be found wherever there
// is a gap.
int MineDefensePanel::GetTeamNumber(int charIdx) const {
    for (const Team team : {BATTLE, WAITING})
        if (std::ranges::count(PlacesOf(team), charIdx) > 0) return team;
    return NONE;
}

// Rows and cards keep this function, so it holds a lease on the panel and answers false once the
// panel is gone.
std::function<bool(int)> MineDefensePanel::AskSelection() {
    return [self = Lease(this)](int idx) { return self && self->GetTeamNumber(idx) != NONE; };
}

// Puts a hero on the free place that was touched last, else on the first one.
void MineDefensePanel::AddJoinList(int charIdx) {
    // The focus counts from 1, and 0 means that no place was touched. A focus of 3 therefore
    // points at places[2].
    const bool isChosen = focusedSlotIndex > 0 && focusedSlotIndex <= std::ssize(places);
    auto place = isChosen ? places.begin() + focusedSlotIndex - 1 : places.end();
    // A touched place that is already taken is not overwritten; the search for the first free one
    // takes over.
    if (place == places.end() || *place != 0) place = std::ranges::find(places, 0);
    if (place == places.end()) return Core::Refuse(Util::UIText("UI_Character_023"));
    *place = charIdx;
    RefreshTeamList();
}

void MineDefensePanel::RemoveTeamList(int charIdx) {
    const auto place = std::ranges::find(places, charIdx);
    // A hero who is in neither team changes nothing, and the rows are not redrawn.
    if (place == places.end()) return;
    *place = 0;
    RefreshTeamList();
    // A hero can be sent off from a team row as well as from a card, so the cards are set again to
    // match the new teams.
    for (const Ref<CharacterPartyListItem>& card : cards.All()) card->SetData();
}

void MineDefensePanel::RefreshTeamList() {
    const auto show = [this](PartyList& row, Team team) {
        const std::span<const int> members = PlacesOf(team);
        row.Refresh({members.begin(), members.end()}, false, true);
    };
    show(*playList, BATTLE);
    show(*holdList, WAITING);
    // The touched place counts for one choice only: after a change the next hero goes to the first
    // free place unless another is touched.
    SetFocus(0);
    SetDisplay();
}

void MineDefensePanel::SetFocus(int slotIndex) {
    focusedSlotIndex = slotIndex;
    // Both rows are given the same number, because the numbering runs through both teams.
    for (const Ref<PartyList>& row : {playList, holdList}) row->SetFocus(slotIndex);
}

void MineDefensePanel::SetCharList() {
    // Runs for a card and the hero it is to show. The questions go through the panel to places, so
    // a card need not keep its own idea of the team.
    const auto setUp = [this](CharacterPartyListItem& card, int hero, const DrawPanel& layer) {
        card.isSelectItem = AskSelection();
        // Without the panel there are no teams left to ask about, so the answer falls back to
        // NONE.
        card.getTeamNumber = [self = Lease(this)](int idx) { return self ? self->GetTeamNumber(idx) : NONE; };
        card.AddPartyList = On(this, &Self::AddJoinList);
        card.RemovePartyList = On(this, &Self::RemoveTeamList);
        card.InitMine(hero, layer, GetTeamNumber(hero));
    };
    cards.Deal(*this, {partyItemGrid, scrollView, selectList}, setUp);
}

void MineDefensePanel::SetReward() {
    for (const auto [idx, day] : Table::Reader().MineRewardInfo) {
        // The first row that is today's is drawn and ends the loop. If none matches, both day
        // boxes stay as they were.
        if (!MineDay::IsToday(day)) continue;
        constexpr int SUNDAY = 0;
        const bool isSunday = day.WhatDayCode() == SUNDAY;
        sunDayObj.go->SetActive(isSunday);
        mon_satDayObj.go->SetActive(!isSunday);
        return (isSunday ? sunDayObj : mon_satDayObj).Show(day);
    }
}

void MineDefensePanel::UpdateAsset(App::Enum::ASSET type) {
    TSBasePanel::UpdateAsset(type);
    // Whatever the asset, the counts are read anew, since a bought ticket can also turn the
    // disabled start button into a live one.
    SetDisplay();
}

void MineDefensePanel::SetDisplay() {
    preiodObject->SetActive(App::Data::IsRunning(App::Data::Fever::MINE));
    labelRevival->SetText(Text::Of(User().MineRevivalTicket()->Count(), "n0"));
    labelMine->SetText(Text::Of(User().MineTicket()->Count(), "n0"));

    // Of objContinue, objStart and objDisable exactly one is shown: going on comes first and needs
    // no ticket, and only a new run looks at the ticket count.
    const bool goesOn = User().isMineReplay, hasTicket = User().MineTicket()->Count() > 0;
    objContinue->SetActive(goesOn);
    objLocked->SetActive(goesOn);
    selectList->SetActive(!goesOn);
    objStart->SetActive(!goesOn && hasTicket);
    objDisable->SetActive(!goesOn && !hasTicket);
}

// Only the fighting places count; a team made up of waiting heroes alone cannot start.
bool MineDefensePanel::IsBattleStart() const {
    return std::ranges::any_of(PlacesOf(BATTLE), [](int idx) { return idx != 0; });
}

void MineDefensePanel::OnClickStartBtn() {
    if (User().isMineReplay) {
        // Going on is not a jump, so a mark left by an earlier start is cleared before the scene
        // loads.
        User().isMineWarp = false;
        return Global::UI::Panel().LoadScene("MineDefence", false);
    }
    // When both fighters and tickets are lacking, the player is told about the fighters.
    const bool isNobodyThere = !IsBattleStart();
    if (isNobodyThere || User().MineTicket()->Count() < 1) {
        const char* why = isNobodyThere ? "UI_POPUP_MEMBER_LACK_TEXT" : "UI_ETC_301";
        return Core::Refuse(Util::UIText(why));
    }
    const std::string terms =
        Text::Format(Util::UIText("UI_MINE_POPUP_WAVESELECT_DESC"), Table::Const("Mine_TimePerInstantWave"));
    // Both answers start a run: yes jumps to the offered wave, while no begins at wave 0 and does
    // not call the start off.
    Global::UI::Panel().ShowPanel(App::UI::QuestionOpening{.title = "UI_MINE_POPUP_WAVESELECT_TITLE",
                                                           .text = terms,
                                                           .type = App::UI::CONFIRM_TYPE::MINE_SETTING_TYPE,
                                                           .wave = JumpTarget(),
                                                           .yes = On(this, &Self::OnClickConfirmJump),
                                                           .no = On(this, &Self::OnClickConfirmFirst)});
}

void MineDefensePanel::OnClickConfirmJump() {
    // The jump needs a high enough record. Below it a yes has no effect here and no request is
    // sent.
    if (BestWave() >= Table::ConstInt("Mine_StartWaveReqMax")) Begin(JumpTarget());
}

// Free places are written down too, with idx 0, so the members keep their positions and SetTeams
// can seat them again in the same order.
MineDefensePanel::MemberList MineDefensePanel::Record(Team team, int level) const {
    MemberList members;
    for (const int idx : PlacesOf(team)) {
        const auto member = members.emplace_back(Make<MineMember>());
        member->idx = idx;
        member->Level = level;
    }
    return members;
}

void MineDefensePanel::Begin(int wave) {
    // With 2 levels a wave, 8 places and wave 30 this gives 2 * (30 - 1 - 8) = 42. For wave 0 it
    // gives -18, which is raised to 1 below. The cast keeps the sum signed; an unsigned size would
    // turn the negative value into a huge one.
    const int levels = Table::ConstInt("Mine_LevelPerInstantWave") * (wave - 1 - static_cast<int>(places.size()));
    const auto run = Make<MineData>();
    run->startIdx = run->idx = wave;
    run->gold = GoldUpTo(wave).ToNet();
    // At 1.5 a wave, 15 skipped waves give 22.5, which is cut to 22.
    run->playTime = static_cast<int>(static_cast<float>(wave) * Table::Const("Mine_TimePerInstantWave"));
    run->rageCount = Table::ConstInt("Mine_Rage_Init");
    // Capsules are worked out from the run before, so this must be read while User() still holds
    // that one.
    run->slotList = App::Data::CapsulesLeft(User().MineDefenceInfo);
    // The first lists keep the teams as they set out; SetTeams offers them again when no run is
    // left to go on with.
    run->firstPlayList = run->playList = Record(BATTLE, std::max(levels, 1));
    run->firstHoldList = run->holdList = Record(WAITING, std::max(levels, 1));

    const auto req = Make<MineIn::Req>();
    req->data = run;
    // The reply is taken in even if the panel has been closed meanwhile; only the change of scene
    // depends on it. Whether it was a jump is read from the run after the reply: wave 0 is none.
    const auto take = [self = Lease(this), run](const MineIn::Ack& ack) {
        App::Data::Take(run, ack);
        User().isMineWarp = run->idx > 0;
        if (self) Global::UI::Panel().LoadScene("MineDefence", false);
    };
    Ask<MineIn>(req, take, {.covered = true});
}

void MineDefensePanel::OnClickRank() {
    // Nothing here touches this panel, so no lease is needed: the lists travel to the new panel in
    // its Opening.
    const auto take = [](const MineRankingGet::Ack& ack) {
        App::Data::Take(ack);
        Global::UI::Panel().ShowPanel(
            MineDefenseRankInfoPanel::Opening{.yesterday = ack.previous, .today = ack.current});
    };
    Ask<MineRankingGet>(Make<MineRankingGet::Req>(), take, {.covered = true, .mayGetLost = true});
}

// The popup tells of yesterday's line, so that comes first.
void MineDefensePanel::ReqMineRankReward() {
    // The reward is held by the function itself, so it can be marked as taken even if the panel
    // closes before the reply. The mark keeps Init from claiming the same reward again.
    const auto claim = [self = Lease(this), reward = mineRankingReward](const MinRankingReward::Ack& ack) {
        App::Data::Take(ack);
        reward->isReward = 1;
        if (self) self->ShowRankReward(ack.rewardList);
    };
    const auto take = [reward = mineRankingReward, claim](const MineRankingGet::Ack& ack) {
        App::Data::Take(ack);
        // Whether the prize is due is asked only after the ranking has been taken in, and the
        // claim is sent from inside this reply to keep the order.
        if (reward->IsDue()) Ask<MinRankingReward>(Make<MinRankingReward::Req>(), claim);
    };
    Ask<MineRankingGet>(Make<MineRankingGet::Req>(), take, {.covered = true, .mayGetLost = true});
}

void MineDefensePanel::ShowRankReward(const RewardList& rewards) {
    // The count comes from the last reward in the list, or is 0 for an empty one. It is copied now
    // because the ranking arrives later, when the list may be gone.
    const auto show = [diamonds = rewards.empty() ? 0 : rewards.back()->count](const std::exception* error,
                                                                               const auto& top) {
        if (error) return Global::UI::Panel().ShowErrorPanel(*error);
        Global::UI::Panel().ShowPanel(MineDefenseRankRewardInfoPanel::Opening{
            .ranked = top.template As<MineRankingAck>()->entryCount, .count = diamonds});
    };
    // The popup also names how many were ranked, which only the previous day's ranking can tell.
    Global::Data::Ranking().GetMinePreviousTop({this, show});
}

void MineDefensePanel::OnClickRuleBook() {
    constexpr int MINE_RULES = 8;
    Global::UI::Panel().ShowPanel(HelpInfoPanel::Opening{.rules = MINE_RULES});
}

void MineDefensePanel::OnClickDailyInfo() {
    Global::UI::Panel().ShowPanel(UI_PANEL::MINE_DEFENCE_REWARD_INFO_PANEL);
}

void MineDefensePanel::OnClickDiaPlus() {
    Global::UI::Panel().GoToShop(App::Enum::SHOP_PANEL_TYPE::CASH);
}

void MineDefensePanel::OnClickRevivalPlus() {
    Global::UI::Panel().SellTickets(REWARD_TYPE::MINE_REVIVAL);
}

void MineDefensePanel::OnClickMinePlus() {
    Global::UI::Panel().SellTickets(REWARD_TYPE::MINE_TICKET);
}
