/*
 * Requests a guild's summary by its id and opens the guild info from the answer. An error goes to
 * the error popup instead, and the answer is then not read.
 */
#include "screens/common/VisitGuild.h"

#include "model/social/Guild.h"
#include "model/user/ErrorPopup.h"
#include "net/operations/Guilds.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/GuildOpenings.h"

void VisitGuild(int64_t gid) {
    using App::Net::GuildSummary;
    const auto open = [](const std::exception* error, const Ref<App::Net::AckBase>& ack) {
        if (error) return App::Data::ShowErrorPopup(error->what());
        Global::UI::Panel().ShowPanel(App::UI::GuildInfoOpening{ack.As<GuildSummary::Ack>()->guild});
    };
    Global::Data::Guild().SummaryReq(gid, open);
}
