/*
 * Takes the player into the guild hub, the raid or the missions. Each of the three marks the guild
 * as visible, sends one request and opens its screen from the answer. The hub gets the parsed
 * record, while the raid and mission screens are handed the result code and the reply text.
 */
#include "screens/guild/GuildEntry.h"

#include "model/social/Guild.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Guilds.h"
#include "net/operations/Raids.h"
#include "screens/guild/GuildPanel.h"
#include "screens/main/MainPanel.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/GuildScreens.h"

using App::Enum::UI_PANEL;
using App::Net::Ask;
using App::Net::AskRaw;
using App::Net::GuildInfoGet;
using App::Net::GuildMissionList;
using App::Net::RaidBossInfo;
using App::Net::ShowRefusal;

void EnterGuild() {
    const App::Data::User& user = Global::Data::User();
    // Either sign of having no guild is enough; nothing is asked then and the guild is not marked
    // as visible.
    if (user.Guild() == 0 || user.GuildUUID.empty()) {
        auto* chat = Global::UI::Panel().As<App::UI::IGuildChatingPanel>(UI_PANEL::GUILD_CHATING_PANEL);
        if (chat) chat->PressOpenButton();
        return;
    }
    Global::Data::Guild().SetVisible(true);
    const auto open = [](const GuildInfoGet::Ack& ack) {
        Global::UI::Panel().ShowPanel(GuildPanel::Opening{Ref(&ack)});
    };
    Ask<GuildInfoGet>(Make<GuildInfoGet::Req>(), open, {.covered = true, .mayGetLost = true});
}

void EnterRaid() {
    Global::Data::Guild().SetVisible(true);
    const auto answered = [](const std::string& result, const std::string& reply, const auto&) {
        // Success and a closed raid both put the chat away. The main panel is given every result,
        // refusals included.
        if (result == App::Net::Result::SUCCESS || result == "__raid_closed") Global::UI::Panel().CloseChating();
        if (auto* main = Global::UI::Panel().As<App::UI::IMainPanel>(UI_PANEL::MAIN_PANEL))
            main->LoadRaidPanel(result, reply);
    };
    AskRaw(Make<RaidBossInfo::Req>(), answered, {.covered = true, .mayGetLost = true});
}

void EnterMissions() {
    // Tested before anything changes, so without the main panel no request is sent.
    if (!Global::UI::Panel().IsOpen(UI_PANEL::MAIN_PANEL)) return;
    Global::Data::Guild().SetVisible(true);
    const auto answered = [](const std::string& result, const std::string& reply, const auto&) {
        if (result != App::Net::Result::SUCCESS) return ShowRefusal(result);
        Global::UI::Panel().CloseChating();
        MainPanel::LoadMissionPanel(result, reply);
    };
    AskRaw(Make<GuildMissionList::Req>(), answered, {.covered = true, .mayGetLost = true});
}
