/*
 * Fills one guild's row in the ore ranking and keeps the guild's id, so that a tap can open that
 * guild through VisitGuild.
 */
#include "screens/ranks/GuildCandyRankItem.h"

#include "screens/common/VisitGuild.h"
#include "screens/ranks/Ores.h"
#include "tables/Tables.h"

DESCRIBE(GuildCandyRankItem) {
    FIELD(lbCapacity, lbOres);
    METHOD(CallDetailInfo);
}

void GuildCandyRankItem::Init(const App::Net::RankTopList::CandyGuildAck::Summary& item) {
    gid = item.gid;
    SetRank(item.ranking);
    // A guild without an emblem gets a default-made one.
    ShowEmblem(item.guildEmblem ? *item.guildEmblem : App::Net::Guild::Emblem());
    lbGuildName->SetText(item.guildName);
    lbCapacity->SetText(Text::Format("{0}/{1}", item.joinNum, Table::ConstInt("Guild_Max_Member")));
    ShowOres(lbOres, item.candy);
}

void GuildCandyRankItem::CallDetailInfo() {
    VisitGuild(gid);
}
