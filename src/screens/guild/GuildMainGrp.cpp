/*
 * Shows the talk beside the hub's first two pages and opens the popups for settings, messages and
 * leaving. SetData picks the buttons by the player's grade and runs again with each SetData of the
 * hub. The chat calls are passed straight on to the talk.
 */
#include "screens/guild/GuildMainGrp.h"

#include "core/enums/GUILD_MEM_GRD.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "screens/guild/GuildCommonPanel.h"
#include "screens/guild/GuildCreatePanel.h"
#include "screens/guild/GuildPanel.h"
#include "screens/guild/chat/GuildTalk.h"
#include "ui/panels/Panel.h"
#include "ui/views/GuildChat.h"

DESCRIBE(GuildMainGrp) {
    FIELD(buttonSetting, buttonAllMsg, buttonSecession, talk);
    CLICK(buttonAllMsg, OnClickedAllMsg);
    CLICK(buttonSecession, OnClickSecession);
    CLICK(buttonSetting, OnClickSetting);
}

namespace {

using App::Enum::GUILD_MEM_GRD;

// An id, or an opening.
void Open(auto popup) {
    // Ends the guild's other popups first, so that two of them do not stand open at once.
    GuildPanel::EndPopups();
    Global::UI::Panel().ShowPanel(popup);
}

}  // namespace

// A master leaves last.
void GuildMainGrp::SetData() {
    const App::Data::Guild& guild = Global::Data::Guild();
    // The member record must be there; GuildPanel::SetData tests for it before it calls this.
    const auto grade = static_cast<GUILD_MEM_GRD>(guild.Self()->grade);
    const bool isOfficer = grade == GUILD_MEM_GRD::MASTER || grade == GUILD_MEM_GRD::ADMIN;
    buttonAllMsg->SetActive(isOfficer);
    buttonSetting->SetActive(isOfficer);
    // A master alone in joins sees the button, with a second member it hides; other grades have it
    // at any size.
    buttonSecession->SetActive(grade != GUILD_MEM_GRD::MASTER || guild.Data()->joins.size() < 2);
}

void GuildMainGrp::RefreshChatList() {
    talk->RefreshChatList(App::UI::GuildChat::LETTERS_PER_LINE);
}

void GuildMainGrp::RefreshChatIcon() {
    talk->RefreshRows();
}

void GuildMainGrp::ResetChating() {
    talk->ResetChating();
}

void GuildMainGrp::OnClickedAllMsg() {
    Open(App::Enum::UI_PANEL::GUILD_MSG_PANEL);
}

void GuildMainGrp::OnClickSecession() {
    Open(GuildCommonPanel::Opening{GuildCommonPanel::PANEL_TYPE::WITHDRAW});
}

void GuildMainGrp::OnClickSetting() {
    Open(GuildCreatePanel::Opening{GuildCreatePanel::PANEL_TYPE::EDIT});
}
