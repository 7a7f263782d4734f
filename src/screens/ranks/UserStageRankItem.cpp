/*
 * Fills one row from a stage record; DrawnEmblem comes first, so that unset arms or a nameless
 * guild show as no guild.
 */
#include "screens/ranks/UserStageRankItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"

DESCRIBE(UserStageRankItem) {
    FIELD(lbStage);
}

void UserStageRankItem::Init(const App::Net::RankTopList::DailyStageAck::Summary& item) {
    SetRank(item.ranking);
    SetUserInfo(item.nick, item.level, item.sealId);
    SetGuildInfo(item.guildName, DrawnEmblem(item.guildName, item.guildEmblem));
    lbStage.at(0)->SetText(Text::Of(item.maxLv));
    lbStage.at(1)->SetText(Text::Of(item.dailyReborn));
}
