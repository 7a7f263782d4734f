#include "screens/guild/GuildEntry.h"

#include "model/social/Guild.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Guilds.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/GuildScreens.h"

using App::Net::GuildInfoGet;
using enum App::Enum::UI_PANEL;

void EnterGuild() {
    const App::Data::User& user = Global::Data::User();
    if (user.Guild() == 0 || user.GuildUUID.empty()) {
        auto* chat = Global::UI::Panel().As<App::UI::IGuildChatingPanel>(GUILD_CHATING_PANEL);
        if (chat) chat->PressOpenButton();
        return;
    }
    Global::Data::Guild().SetVisible(true);
    const auto open = [](const GuildInfoGet::Ack& ack) { Global::UI::Panel().ShowPanel(GUILD_PANEL, {Ref(&ack)}); };
    Ask<GuildInfoGet>(Make<GuildInfoGet::Req>(), open, {.covered = true, .reads = true});
}
