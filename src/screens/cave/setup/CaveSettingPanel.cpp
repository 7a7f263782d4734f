/*
 * Prepares a cave run: the player fills the party, buys boosters and starts, or goes on with a run
 * that was left. TakeState points `cave` at the account's own record and decides between a new
 * start and a replay; SetDeckList then tidies the party, and SetData draws everything from both.
 * Party edits change the members in `cave` directly and then refresh the slots. Purchases, starts
 * and checks go to the server, and their answers are taken into the account before the screen is
 * redrawn from it.
 */
#include "screens/cave/setup/CaveSettingPanel.h"

#include "core/enums/BUY_SLOT_TYPE.h"
#include "core/links/Popups.h"
#include "core/links/Refusal.h"
#include "core/time/CUtils.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "model/caves/Caves.h"
#include "model/rules/Places.h"
#include "model/units/ModePC.h"
#include "model/user/User.h"
#include "modes/cave/CaveSpeed.h"
#include "modes/common/DeckParty.h"
#include "net/connection/Ask.h"
#include "screens/cave/ranks/CaveRankInfoPanel.h"
#include "screens/cave/ranks/DailyCaveReward.h"
#include "screens/cave/setup/CaveBoosterSlot.h"
#include "screens/common/WatchVideo.h"
#include "screens/help/HelpInfoPanel.h"
#include "screens/mine/MineDefenseSlotItemBuyPanel.h"
#include "screens/party/CharacterPartyListItem.h"
#include "screens/party/HeroFaces.h"
#include "screens/party/PartyList.h"
#include "tables/Tables.h"
#include "tables/rows/CCaveBuffInfo.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/CaveBuffs.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"
#include "ui/widgets/Rows.h"

DESCRIBE(CaveSettingPanel) {
    FIELD(playList, partyItemGrid, objLocked, objBuffLocked, objStart, objContinue, objStartDisable, banGrid,
          banHeading, boosterGrid, buttonDiaPlus, buttonTicketPlus, buttonStart, buttonRank, buttonRuleBook,
          buttonClose, partyScrollPanel, labelCaveTicket, labelBestScore, labelReplayCurrentDistance,
          labelBuffLockedDesc);
    CLICK(buttonDiaPlus, OnClickDiaPlusBtn);
    CLICK(buttonTicketPlus, OnClickTicketPlusBtn);
    CLICK(buttonStart, OnClickStart);
    CLICK(buttonRank, OnClickRankBtn);
    CLICK(buttonRuleBook, OnClickRuleBookBtn);
    CLICK(buttonClose, ClickCloseBtn);
}

namespace {

using namespace App::Net;
using Global::Data::User;

constexpr int BOOSTERS = 0;  // among the categories of CaveBuffInfo
constexpr int RULE_PAGES = 10;

template <class List>
bool Has(const List& list, int wanted) {
    return std::ranges::find(list, wanted) != list.end();
}

// An account without a ticket record counts as having none.
int Tickets() {
    const auto& tickets = User().CaveTicket();
    return tickets ? tickets->Count() : 0;
}

}  // namespace

// The order matters: TakeState reads or replaces `banCharList`, SetDeckList needs the state and
// the record it chose, and SetData draws the result. The reward comes last, over a finished
// screen.
void CaveSettingPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto opening = data.Get<Opening>(0, {});
    banCharList = opening.resting;
    focusedSlotIndex = 0;
    TakeState();
    SetDeckList();
    SetData();
    ClaimDailyCaveReward(opening.reward);
}

// Redraws at once from what is known, then asks the server whether the resting heroes or the run
// have changed.
void CaveSettingPanel::Reload() {
    SetText();
    SetDisplay();
    AskAnew();
}

// Creates the missing records first, so `cave` is never null afterwards. It shares the account's
// object rather than copying it, so edits to the party here are edits to the account's data.
void CaveSettingPanel::TakeState() {
    auto& info = User().CaveInfo;
    if (!info) info = Make<CCaveInfo>();
    if (!info->data) info->data = Make<CaveData>();
    cave = info->data;
    // An event id of 1 or more marks a run that has begun; 0 means the next one is still being set
    // up.
    caveState = cave->eventId >= 1 ? CAVE_STATE::REPLAY : CAVE_STATE::TICKET_START;
    if (caveState == CAVE_STATE::REPLAY)  // it goes on with its party and its day
        banCharList = cave->banList;
    else
        cave->banList = banCharList;
}

// The party of the last run, without those who rest today.
void CaveSettingPanel::SetDeckList() {
    // A run under way keeps its party as it is, even if somebody in it would rest today.
    if (caveState == CAVE_STATE::REPLAY) return;
    // Pads the party with empty members up to the table's maximum: with a maximum of 5 and 3
    // members, two are added. A longer list is not cut.
    while (std::ssize(cave->pcList) < Table::ConstInt("Cave_PartyMember_Max"))
        cave->pcList.push_back(Make<CaveMember>());
    // Resting members are reset and not erased, so the others keep their places.
    for (const Ref<CaveMember>& member : cave->pcList)
        if (Has(banCharList, member->idx)) member->Reset();
}

void CaveSettingPanel::SetData() {
    const bool isReplay = caveState == CAVE_STATE::REPLAY;
    SetBoosters();
    SetText();
    SetDisplay();
    playList->Init(TeamIds(), false, {}, On(this, &Self::RemoveTeamList), static_cast<int>(cave->pcList.size()),
                   isReplay);
    playList->Refresh(TeamIds(), false, true);  // each in its own place
    // The hero cards are skipped in a replay, where the party is fixed and SetDisplay hides their
    // grid.
    if (!isReplay) SetCharList();
}

void CaveSettingPanel::SetText() {
    labelCaveTicket->SetText(Text::Format("{0:n0}", Tickets()));
    labelReplayCurrentDistance->SetText(Text::Format("{0:F0} M", cave->distance));
    const auto& best = User().CaveRecord();
    // No record, or one of zero, shows a dash instead of a distance.
    labelBestScore->SetText(best && best->distanceRecord > 0 ? Text::Format(" {0:F0} M", best->distanceRecord) : "-");

    banHeading->SetActive(!banCharList.empty());
    const auto faces = Rows<Sprite>(banGrid, Template::Find("UI/Kit2/DayOff"), banCharList.size());
    for (size_t i = 0; i < faces.size(); ++i) HeroFaces::ShowSmall(*faces[i], HeroFaces::IconOf(banCharList[i]));
}

// Shows exactly one of the three start buttons: go on with a run, start with a ticket, or the
// disabled one. Without a run and with 0 tickets, `objStartDisable` and `objBuffLocked` show, but
// not the text that explains the lock during a replay.
void CaveSettingPanel::SetDisplay() {
    const bool isReplay = caveState == CAVE_STATE::REPLAY, hasTicket = Tickets() >= 1;
    objStart->SetActive(!isReplay && hasTicket);
    objStartDisable->SetActive(!isReplay && !hasTicket);
    objContinue->SetActive(isReplay);
    objLocked->SetActive(isReplay);
    // The same condition as the one that makes the booster taps do nothing in SetBoosters; change
    // both together.
    objBuffLocked->SetActive(isReplay || !hasTicket);
    labelBuffLockedDesc->SetActive(isReplay);
    partyItemGrid->GetNode()->SetActive(!isReplay);
}

// Ticket counts are among the assets, so the buttons are redrawn along with the text, whatever the
// type.
void CaveSettingPanel::UpdateAsset(App::Enum::ASSET type) {
    TSBasePanel::UpdateAsset(type);
    SetText();
    SetDisplay();
}

// The party

std::vector<int> CaveSettingPanel::TeamIds() const {
    // Empty places stay in as 0, so an index in this list is also the place in the party.
    std::vector<int> ids;
    for (const Ref<CaveMember>& member : cave->pcList) ids.push_back(member->idx);
    return ids;
}

bool CaveSettingPanel::IsSelectItem(int idx) const {
    return !Has(banCharList, idx) && Has(TeamIds(), idx);
}

// Deals the hero cards anew. The speeds are built on each call, so this must run again when a
// booster changes them.
void CaveSettingPanel::SetCharList() {
    const App::Game::DeckParty party(App::Enum::DECK_SLOT::CAVE);
    const App::Game::CaveSpeed speeds;
    // The party and the speeds are captured by value, so the set-up does not depend on the locals
    // of this call.
    const auto setUp = [this, party, speeds](CharacterPartyListItem& card, int hero, const DrawPanel& layer) {
        // The card asks the panel each time instead of keeping a flag, so its answer follows later
        // changes to the party.
        card.isSelectItem = [this](int idx) { return IsSelectItem(idx); };
        card.AddPartyList = On(this, &Self::AddTeamList);
        card.RemovePartyList = On(this, &Self::RemoveTeamList);
        const auto unit = party.Find<App::Data::CavePC>(hero);
        // A hero the cave deck does not know is shown with a speed of 0.
        const float speed = unit ? speeds.Of(*unit) : 0;
        card.InitCave(hero, layer, Has(banCharList, hero), speed, speed >= speeds.limit);
    };
    cards.Deal(*this, {partyItemGrid, partyScrollPanel, partyItemGrid->GetNode()}, setUp);
}

void CaveSettingPanel::SetFocus(int slotIndex) {
    focusedSlotIndex = slotIndex;
    playList->SetFocus(slotIndex);
}

void CaveSettingPanel::SetPosition(Vec2 place) {
    // ScrollBy takes a difference, so the present position is subtracted: from y 100 to a wanted
    // 130 it moves by 30.
    partyScrollPanel->Panel()->ScrollBy(place - partyScrollPanel->GetNode()->LocalPosition().XY());
}

// Into the place that was touched, else into the first free one.
void CaveSettingPanel::AddTeamList(int idx) {
    const auto isFree = [](const Ref<CaveMember>& member) { return member->idx == 0; };
    const auto& team = cave->pcList;
    auto place = std::ranges::find_if(team, isFree);
    // The focus counts from 1, so a focus of 3 means `team[2]`. The range is checked before the
    // index is used, and a touched place that is already taken falls back to the first free one.
    if (focusedSlotIndex > 0 && focusedSlotIndex <= std::ssize(team) && isFree(team[focusedSlotIndex - 1]))
        place = team.begin() + focusedSlotIndex - 1;
    // With no free place the party stays as it was and the player is told why.
    if (place == team.end()) return Core::Refuse(Util::UIText("UI_Character_023"));
    (*place)->Init();
    (*place)->idx = idx;
    (*place)->grade = Global::UI::Data().Unit()[idx]->Grade();
    RefreshItem();
}

void CaveSettingPanel::RemoveTeamList(int idx) {
    const auto member = std::ranges::find(cave->pcList, idx, &CaveMember::idx);
    // A hero who is not in the party is ignored.
    if (member == cave->pcList.end()) return;
    (*member)->Reset();
    RefreshItem();
    // The cards are repainted where they are instead of being dealt again, so the freed hero shows
    // as free; those who rest are marked once more.
    for (const Ref<CharacterPartyListItem>& card : cards.All()) {
        card->SetData();
        card->SetUsed(Has(banCharList, card->CharacterIndex()));
    }
}

// Runs after each change of the party. It drops the focus, so the next hero goes to the first free
// place unless the player touches another.
void CaveSettingPanel::RefreshItem() {
    playList->Refresh(TeamIds(), false, true);
    SetFocus(0);
}

// Boosters

void CaveSettingPanel::SetBoosters() {
    std::vector<int> ids;
    for (const auto [id, row] : Table::Reader().CaveBuffInfo)
        if (row.Category() == BOOSTERS) ids.push_back(id);
    // There is one slot per id, in the same order, so both can be walked with one index.
    const auto slots = Rows<CaveBoosterSlot>(boosterGrid, Template::Find("UI/Cave/BoosterSlot"), ids.size());
    for (size_t i = 0; i < ids.size(); ++i) {
        // CaveInfo is used without a check because TakeState has created it by now.
        const bool isOwned = Has(User().CaveInfo->booster, ids[i]);
        // Ownership is fixed when the slot is drawn, so a purchase must call SetBoosters again or
        // the tap would still offer to sell. The state and the tickets are read at the time of the
        // tap.
        slots[i]->Init(ids[i], isOwned, [this, isOwned, id = ids[i]] {
            if (caveState == CAVE_STATE::REPLAY || Tickets() < 1) return;
            isOwned ? OnClickSlotInfoBtn(id) : OnClickBuySlotBtn(id);
        });
    }
}

void CaveSettingPanel::OnClickSlotInfoBtn(int booster) {
    Global::UI::Panel().ShowPanel(Core::MessageOpening{
        .title = Util::UIText(Table::Reader().CaveBuffInfo[booster].Name()), .text = Util::GetCaveBuffText(booster)});
}

// Offers two ways to pay, and both end in BuySlot: a video, which buys from the callback passed to
// WatchVideo, or diamonds, which buy directly.
void CaveSettingPanel::OnClickBuySlotBtn(int booster) {
    const auto row = Table::Reader().CaveBuffInfo[booster];
    const Action byVideo = {
        this, [this, booster] {
            WatchVideo(App::Enum::ADS_ZONE::CAVE_LUCKYCOIN, {this, [this, booster] { BuySlot(booster, false); }});
        }};
    const Action byDiamonds = {this, [this, booster] { BuySlot(booster, true); }};
    Global::UI::Panel().ShowPanel(MineDefenseSlotItemBuyPanel::Opening{.type = App::Enum::BUY_SLOT_TYPE::CAVE_BOOSTER,
                                                                       .booster = booster,
                                                                       .title = row.Name(),
                                                                       .text = row.Desc(),
                                                                       .icon = row.Icon(),
                                                                       .onVideo = byVideo,
                                                                       .onDiamonds = byDiamonds});
}

void CaveSettingPanel::BuySlot(int booster, bool isDiamond) {
    const auto request = Make<CaveBuyBooster::Req>();
    request->Idx = booster;
    request->isDiamond = isDiamond;
    // The panel may be closed before the answer comes. The account takes the booster in any case;
    // the lease then tells whether there is still a screen to redraw.
    const auto take = [self = Lease(this)](const CaveBuyBooster::Ack& ack) {
        App::Data::Take(ack);
        if (!self) return;
        self->SetBoosters();
        self->SetCharList();  // boots make everybody faster
    };
    Ask<CaveBuyBooster>(request, take, {.covered = true});
}

// Off

void CaveSettingPanel::OnClickStart() {
    // A waiting run needs neither a ticket nor a request, so the scene is loaded directly.
    if (caveState == CAVE_STATE::REPLAY) return Global::UI::Panel().LoadScene("Cave", false);
    OnClickStartBtn();
}

void CaveSettingPanel::OnClickStartBtn() {
    const std::vector<int> team = TeamIds();
    // True when all places are 0: four zeros among four places refuse the start, one hero among
    // them does not. A list without places counts as empty too.
    const bool isNobodyThere = std::ranges::count(team, 0) == std::ssize(team);
    if (isNobodyThere || Tickets() < 1) {
        // If both are lacking, the missing party is named first.
        const char* why = isNobodyThere ? "UI_POPUP_MEMBER_LACK_TEXT" : "UI_CAVE_NO_TICKET";
        return Core::Refuse(Util::UIText(why));
    }

    // The request carries a new record instead of `cave`, so the distance of the last run does not
    // travel with it; only the party, the resting list and the starting gauges are filled in.
    const auto run = Make<CaveData>();
    // Empty places are sent too, which keeps the order of the slots.
    for (const Ref<CaveMember>& member : cave->pcList) run->pcList.push_back(member->Init());
    run->banList = cave->banList;
    run->dashGauge = Table::Const("Cave_DashGuage_Init");
    run->rage = Make<Rage>();
    run->rage->count = Table::ConstInt("Cave_RageGuage_Init");
    run->rage->last = static_cast<double>(Global::Utils().MSecs());
    const auto request = Make<Caveinit::Req>();
    request->data = run;
    // Holds no lease, as it touches nothing of the panel: the scene loads even if the panel has
    // closed meanwhile.
    const auto take = [](const Caveinit::Ack& ack) {
        App::Data::Take(ack);
        Global::UI::Panel().LoadScene("Cave", false);
    };
    // A refusal may mean that this screen is out of date, so after showing the reason it fetches
    // the resting list and the run again.
    const auto refused = [self = Lease(this)](const std::string& result) {
        ShowRefusal(result);
        if (self) self->AskAnew();
    };
    Ask<Caveinit>(request, take, refused, {.covered = true});
}

// Since midnight somebody of the party may rest, who would be refused for ever; and a run may have begun whose start
// got no answer.
void CaveSettingPanel::AskAnew() {
    if (caveState == CAVE_STATE::REPLAY) return;
    const auto take = [self = Lease(this)](const CaveGetData::Ack& ack) {
        const bool hasRun = ack.caveInfo && ack.caveInfo->data && ack.caveInfo->data->eventId >= 1;
        // Taken before the lease is tested, so the account learns of the run even when the panel
        // is gone.
        if (hasRun) App::Data::Take(ack);
        // Without a run and with the same resting heroes, nothing is redrawn, so the player's
        // focus and scrolling are not disturbed.
        if (!self || (!hasRun && self->banCharList == ack.caveBanCharacter)) return;
        // Set before TakeState, which copies it into the next run or replaces it with the list of
        // the run under way.
        self->banCharList = ack.caveBanCharacter;
        self->TakeState();
        self->SetDeckList();
        self->SetData();
    };
    Ask<CaveGetData>(Make<CaveGetData::Req>(), take, SILENTLY, {.mayGetLost = true});
}

void CaveSettingPanel::OnClickDiaPlusBtn() {
    Global::UI::Panel().GoToShop(App::Enum::SHOP_PANEL_TYPE::CASH);
}

void CaveSettingPanel::OnClickTicketPlusBtn() {
    // The callback redraws what depends on tickets: the count, the boosters, and the buttons with
    // their locks.
    Global::UI::Panel().SellTickets(App::Enum::REWARD_TYPE::CAVE_TICKET, {this, [this] {
                                                                              SetText();
                                                                              SetBoosters();
                                                                              SetDisplay();
                                                                          }});
}

void CaveSettingPanel::OnClickRuleBookBtn() {
    Global::UI::Panel().ShowPanel(HelpInfoPanel::Opening{.rules = RULE_PAGES});
}

void CaveSettingPanel::OnClickRankBtn() {
    // The panel opens once the answer is there, since both rankings, yesterday's and today's, come
    // from it.
    const auto take = [](const CaveRankingGet::Ack& ack) {
        App::Data::Take(ack);
        Global::UI::Panel().ShowPanel(CaveRankInfoPanel::Opening{.yesterday = ack.previous, .today = ack.current});
    };
    Ask<CaveRankingGet>(Make<CaveRankingGet::Req>(), take, {.covered = true, .mayGetLost = true});
}
