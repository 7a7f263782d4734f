/*
 * Runs the duel lobby as four tabbed pages under a shared head of league name and tickets. OnTab
 * refreshes the head and fills the page just opened, while Tick keeps the ticket count and the
 * timers current. The ways out to the shop or back go through the party page's AskToSave first, so
 * that unsaved changes are not dropped unasked.
 */
#include "screens/pvp/PvPInfoPanel.h"

#include "core/enums/SHOP_PANEL_TYPE.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Screen.h"
#include "model/rules/Duels.h"
#include "model/user/User.h"
#include "screens/common/RulePages.h"
#include "screens/menu/OpenMenuPanel.h"
#include "screens/pvp/PvPPartyGroup.h"
#include "screens/pvp/PvPRankGroup.h"
#include "screens/pvp/PvPRewardGroup.h"
#include "tables/Tables.h"
#include "tables/rows/CContentPrice.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/ScreenFit.h"
#include "ui/panels/Panel.h"

DESCRIBE(PvPInfoPanel) {
    FIELD(tabButtons, buttonClose, buttonTicket, buttonBuyGem, labelLeagueName, labelTickets, labelTicketTimer,
          contentDeckGrp, contentRankGrp, contentRewardInfoGrp, helpInfoPanel);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonTicket, ClickBuyTicket);
    CLICK(buttonBuyGem, OnClickBuyGem);
    // Init hands this name to CallRepeating as a string, so a rename has to change both.
    METHOD(Tick);
}

using enum App::Enum::UI_TAB_TYPE;
using Global::Data::User;

namespace {

// In seconds, and a little under one, so that a countdown in whole seconds does not skip a number.
constexpr float BETWEEN_TICKS = 0.9f;
constexpr int DUEL_RULES = 3;  // a group of the RuleBook table

}  // namespace

void PvPInfoPanel::OnCreate() {
    tabs.Bind(tabButtons,
              {{TAB_PVP_PARTY, {contentDeckGrp->GetNode()}},
               {TAB_PVP_RANK, {contentRankGrp->GetNode()}},
               {TAB_PVP_REWARD_INFO, {contentRewardInfoGrp->GetNode()}},
               {TAB_PVP_RULE, {helpInfoPanel->GetNode()}}},
              On(this, &Self::OnTab));
    Screen::Resized().Add(this, [this] { ScreenFit::LimitHeight(*mainPanel); });
}

// Opens on the page that was open last.
void PvPInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    ScreenFit::LimitHeight(*mainPanel);
    mainPanel->SetActive(true);  // its pages are built while the ground still fades in
    // Drops the unsaved team of an earlier visit, and has to come before the tab opens, as the
    // party page draws that same team.
    contentDeckGrp->Revert();
    // Now() is Invalid until a tab has been opened, so the first visit starts on the party.
    tabs.Open(tabs.Now() == Invalid ? TAB_PVP_PARTY : tabs.Now());
    CallRepeating("Tick", BETWEEN_TICKS, BETWEEN_TICKS);
}

void PvPInfoPanel::Reload() {
    // The other pages are left as they are, so a party being edited survives a reload.
    if (tabs.Now() == TAB_PVP_RANK) contentRankGrp->Init();
}

void PvPInfoPanel::OnTab() {
    ShowLeague();
    // Called directly, as the repeating call would leave old labels standing for up to 0.9
    // seconds.
    Tick();
    switch (tabs.Now()) {
        case TAB_PVP_RANK: return contentRankGrp->Init();
        case TAB_PVP_REWARD_INFO: return contentRewardInfoGrp->Init();
        case TAB_PVP_RULE: return void(helpInfoPanel->ShowGroup(DUEL_RULES));
        default: contentDeckGrp->Show();
    }
}

void PvPInfoPanel::ShowLeague() {
    const std::string league = App::Data::LeagueName(User().PvP()->league), nick = User().Nick();
    // Without a league name the label keeps the text it has.
    if (league.empty()) return;
    labelLeagueName->SetText(
        Text::Format(Util::UIText("UI_PVP_LEAGUE_INFO"), nick.empty() ? Util::UIText("UI_ETC_103") : nick, league));
}

void PvPInfoPanel::Tick() {
    App::Net::TicketBase& tickets = *User().PvPTicket();
    const auto row = Table::Reader().ContentPrice[static_cast<int>(App::Enum::CONTENT_PRICE_TYPE::PVP)];
    labelTickets->SetText(Text::Format("{0}/{1}", tickets.Count(), row.Max()));
    // Below one second the countdown gives way to a fixed text, so 00:00:00 is not shown.
    labelTicketTimer->SetText(tickets.Remain() < 1
                                  ? Text::Format("[FFC300FF]  {0}[-]", Util::UIText("UI_ETC_067"))
                                  : Util::ConvertSecToTimeString(tickets.Remain(), Util::HOURS_MINUTES_SECONDS));
    // The rank page has no timer of its own and is driven from here while it is open.
    if (tabs.Now() == TAB_PVP_RANK) contentRankGrp->SetPvPEndTimer();
}

void PvPInfoPanel::ClickBuyTicket() {
    Global::UI::Panel().ShowPanel(UI_PANEL::PVP_TICKET_BUY_PANEL);
}

void PvPInfoPanel::OnClickBuyGem() {
    // The shop opens at once if nothing was changed, otherwise after the player's answer.
    contentDeckGrp->AskToSave([] { Global::UI::Panel().GoToShop(App::Enum::SHOP_PANEL_TYPE::CASH); });
}

// The lobby may ask about the party first, and stay.
bool PvPInfoPanel::ActionAndroidBackButton() {
    ClickCloseBtn(nullptr);
    return true;
}

void PvPInfoPanel::ClickCloseBtn(const Ref<Node>& sender) {
    // The answer may come much later, or after a save over the network, so the panel is leased and
    // sender is kept by value.
    contentDeckGrp->AskToSave([self = Lease(this), sender] {
        if (self) self->Leave(sender);
    });
}

// A player who has been here knows that tickets wait.
void PvPInfoPanel::Leave(const Ref<Node>& sender) {
    // The menu panel may not be there, in which case there is no mark to hide.
    if (auto* menu = Global::UI::Panel().As<OpenMenuPanel>(UI_PANEL::OPEN_MENU_PANEL))
        menu->getNotiPVP()->SetActive(false);
    // The base's method is named outright: this class's own would go to AskToSave again, and from
    // there back to here.
    TSBasePanel::ClickCloseBtn(sender);
}
