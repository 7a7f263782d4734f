#include "screens/ranks/GuildCandyRankItem.h"

#include "model/social/Guild.h"
#include "model/user/ErrorPopup.h"
#include "screens/ranks/Ores.h"
#include "tables/Tables.h"
#include "ui/panels/Panel.h"

DESCRIBE(GuildCandyRankItem) {
    FIELD(lbCapacity, lbOres);
    METHOD(CallDetailInfo);
}

void GuildCandyRankItem::Init(const App::Net::RankTopList::CandyGuildAck::Summary& item) {
    gid = item.gid;
    SetRank(item.ranking);
    ShowEmblem(item.guildEmblem ? *item.guildEmblem : App::Net::Guild::Emblem());
    lbGuildName->SetText(item.guildName);
    lbCapacity->SetText(Text::Format("{0}/{1}", item.joinNum, Table::ConstInt("Guild_Max_Member")));
    ShowOres(lbOres, item.candy);
}

void GuildCandyRankItem::CallDetailInfo() {
    using App::Net::GuildSummary;
    const auto open = [](const std::exception* error, const Ref<App::Net::AckBase>& ack) {
        if (error) return App::Data::ShowErrorPopup(error->what());
        Global::UI::Panel().ShowPanel(App::Enum::UI_PANEL::GUILD_INFO_PANEL, {ack.As<GuildSummary::Ack>()->guild});
    };
    Global::Data::Guild().SummaryReq(gid, open);
}
