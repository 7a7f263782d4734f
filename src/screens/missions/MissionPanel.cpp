/*
 * Runs a window with three tabs, for the guild's mission, the player's own on a map, and the
 * rules, and swaps the map for a page where a party is chosen. A touched mission goes from the map
 * to OnTouchMission, which opens the party's page or a panel for a mission under way. The party's
 * page calls StartMission, which asks the player first; OnConfirmStartMission then sends the
 * request and redraws once the answer is taken in. SetData does that redrawing, and also serves
 * opening and reloading. SetPartyEditMode decides which of the two pages is in front.
 */
#include "screens/missions/MissionPanel.h"

#include "core/enums/CONTENT_PRICE_TYPE.h"
#include "core/enums/MissionState.h"
#include "core/enums/REWARD_TYPE.h"
#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "model/rules/MissionUtil.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/common/RuleBookGroupPanel.h"
#include "screens/missions/MissionMap.h"
#include "screens/missions/MissionPanelGuildMissionGroup.h"
#include "screens/missions/MissionPanelPartyEditGroup.h"
#include "screens/missions/MissionPelloranPanel.h"
#include "screens/missions/MissionRemainingCharacterListItem.h"
#include "screens/missions/progress/MissionInProgressPanel.h"
#include "tables/Tables.h"
#include "tables/rows/CContentPrice.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

DESCRIBE(MissionPanel) {
    FIELD(worldMapGroup, guildMissionGroup, partyEditGroup, worldMapPointGroup, worldMapButtonGroup, ruleBookGroup,
          contentsAreaWidget, tabGroup, tabGuildMission, tabSoloMission, tabHelp, buttonClose, buttonBackToNormalState,
          btnResetMissions, btnBuyMissionRestTicket, btnBuyGem, labelAssetMissionResetTicket, remainingCharacterGroup,
          remainingCharacterItemGrid);
    CLICK(tabGuildMission, OnClickTabGuildMission);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonBackToNormalState, OnClickButtonBackToNormalState);
    CLICK(btnResetMissions, OnClickButtonResetMissions);
    CLICK(btnBuyMissionRestTicket, OnClickButtonBuyMissionResetTicket);
    CLICK(btnBuyGem, OnClickButtonBuyGem);
    // CallRepeating in Init asks for this method by its name as a string, so a new name has to be
    // given in both places.
    METHOD(ShowTickets);
}

namespace {

using enum App::Enum::UI_PANEL;
using enum App::Enum::UI_TAB_TYPE;
using App::Enum::ASSET;
using App::Net::SoloMissionStart;
using Global::Data::User;

constexpr int RULES_OF_MISSIONS = 6;  // a group of the table RuleBook

}  // namespace

void MissionPanel::OnCreate() {
    // Each tab brings its own nodes to the front; the button for resetting missions goes with the
    // map and is hidden with it.
    pages.Bind({tabGuildMission, tabSoloMission, tabHelp},
               {{TAB_GUILD_MISSION, {guildMissionGroup->GetNode()}},
                {TAB_SOLO_MISSION, {worldMapPointGroup, worldMapButtonGroup, btnResetMissions}},
                {TAB_MISSION_HELP, {ruleBookGroup}}},
               On(this, &Self::OnTab), &TabContainer::Init2);
    ruleBook = Instantiate("UI/Common/RuleBookGroupPanel", ruleBookGroup)->Get<RuleBookGroupPanel>();
    ruleBook->Init(RULES_OF_MISSIONS, contentsAreaWidget);
    worldMapGroup->onMission = On(this, &Self::OnTouchMission);
}

void MissionPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    pages.Open(TAB_SOLO_MISSION);
    // The window may have been left on the party's page, so each opening puts the map back in
    // front.
    SetPartyEditMode(false);
    ShowTickets();
    CallRepeating("ShowTickets", 1, 1);
}

// The pins and the free heroes wait for the end of the opening animation; until then Init has
// filled in just the tickets.
void MissionPanel::OpenAniEndEvent() {
    TSBasePanel::OpenAniEndEvent();
    SetData();
}

void MissionPanel::Reload() {
    // A party being chosen survives a reload as long as its mission is still there. Before a first
    // choice IsOnOffer is false too, and the call merely sets the map's side again.
    if (!partyEditGroup->IsOnOffer()) SetPartyEditMode(false);
    SetData();
    RefreshGuildMissionInfo();
}

void MissionPanel::SetData() {
    ShowTickets();
    worldMapGroup->SetMissionPoints();
    MissionRemainingCharacterListItem::ShowAll(remainingCharacterGroup, remainingCharacterItemGrid);
}

void MissionPanel::UpdateAsset(ASSET type) {
    TSBasePanel::UpdateAsset(type);
    if (type == ASSET::MISSION_RESET_TICKET) ShowTickets();
}

void MissionPanel::ShowTickets() {
    using enum App::Enum::CONTENT_PRICE_TYPE;
    const auto price = Table::Reader().ContentPrice[static_cast<int>(SOLO_MISSION_RESET_TICKET)];
    // With 3 tickets and a maximum of 10 this reads "3/10".
    labelAssetMissionResetTicket->SetText(Text::Format("{0}/{1}", User().MissionResetTicket()->Count(), price.Max()));
}

void MissionPanel::ClickCloseBtn(const Ref<Node>& button) {
    // While the reset panel is open, a click on the close button does nothing here.
    if (!Global::UI::Panel().IsOpen(MISSION_RESET_PANEL)) TSBasePanel::ClickCloseBtn(button);
}

// The back key leads from the party's page to the map.
bool MissionPanel::ActionAndroidBackButton() {
    // Read before anything closes, because SetPartyEditMode turns this node off and the result
    // must still tell that the key was used. An open detail window takes the first press for
    // itself, and the next one leads to the map.
    const bool isChoosing = partyEditGroup->GetNode()->IsActive();
    if (isChoosing && !partyEditGroup->CloseDetail()) SetPartyEditMode(false);
    return isChoosing;
}

void MissionPanel::OnTab(App::Enum::UI_TAB_TYPE tab) {
    if (tab == TAB_MISSION_HELP) ruleBook->ShowRuleBook();
    // Cards left open on the map are closed when the guild's page comes up. That page is filled by
    // the tab's click, not here.
    if (tab == TAB_GUILD_MISSION) worldMapGroup->CloseAll();
}

// The page begins anew even when its tab is in front already.
void MissionPanel::OnClickTabGuildMission() {
    guildMissionGroup->Init();
}

void MissionPanel::RefreshGuildMissionInfo() {
    // A page that is not in front needs no refresh, as the click that brings it up fills it.
    if (pages.Now() == TAB_GUILD_MISSION) guildMissionGroup->Init();
}

// The two sides exclude each other: the party's page has its own way back, while the close button,
// the tabs and the map go away together, so the tab can't be changed in the middle of a choice.
void MissionPanel::SetPartyEditMode(bool on) {
    partyEditGroup->GetNode()->SetActive(on);
    buttonBackToNormalState->SetActive(on);
    buttonClose->SetActive(!on);
    tabGroup->SetActive(!on);
    worldMapGroup->GetNode()->SetActive(!on);
}

void MissionPanel::OnTouchMission(const App::Net::SoloMission& mission) {
    // A mission in another state opens its progress panel if it has missionInfo; without that the
    // touch does nothing.
    if (mission.state == App::Enum::MissionState::UnVailed)
        EnterMissionCharacterList(mission.index);
    else if (mission.missionInfo)
        Global::UI::Panel().ShowPanel(MissionInProgressPanel::Opening{mission.index});
}

// The group reads the mission's record at once, so idx must belong to a mission the account has.
void MissionPanel::EnterMissionCharacterList(int64_t idx) {
    SetPartyEditMode(true);
    partyEditGroup->Init(idx);
}

void MissionPanel::StartMission(int64_t idx, std::vector<int> charList, float power) {
    // The answer comes after this method has returned, so the party and its power are captured as
    // copies.
    const Action start(this, [=, this] { OnConfirmStartMission(idx, charList, power); });
    Global::UI::Panel().ShowQuestion(Util::UIText("UI_GuildMission_Popup_Begin"), start);
}

void MissionPanel::OnConfirmStartMission(int64_t idx, const std::vector<int>& charList, float power) {
    SetPartyEditMode(false);
    Global::Data::Guild().SetVisible(true);
    const auto request = Make<SoloMissionStart::Req>();
    request->joinCharacterIdxList = charList;
    request->index = idx;
    request->performancePerMin = power;
    const auto take = [idx, self = Lease(this)](const SoloMissionStart::Ack& ack) {
        // The account takes the answer in even if the window has gone by then. It must do so
        // before SetData, which draws from the account.
        App::Data::Take(ack, idx);
        if (!self) return;
        self->SetData();
        Global::UI::Panel().ShowPanel(MissionPelloranPanel::Opening{idx});
    };
    Ask<SoloMissionStart>(request, take, {.covered = true});
}

int MissionPanel::GetMapIdInWorldMapPointByMissionIdx(int64_t missionIndex) const {
    return worldMapGroup->MapOf(missionIndex);
}

void MissionPanel::OnClickButtonBuyMissionResetTicket() {
    Global::UI::Panel().SellTickets(App::Enum::REWARD_TYPE::MISSION_RESET_TICKET, On(this, &Self::ShowTickets));
}

void MissionPanel::OnClickButtonBuyGem() {
    Global::UI::Panel().GoToShop(App::Enum::SHOP_PANEL_TYPE::CASH);
}

void MissionPanel::OnClickButtonResetMissions() {
    Global::UI::Panel().ShowPanel(MISSION_RESET_PANEL);
}
