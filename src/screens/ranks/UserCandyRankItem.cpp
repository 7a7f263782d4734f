/*
 * Fills one row from a player's record, passing place, person, guild and ore to the inherited
 * setters and ShowOres.
 */
#include "screens/ranks/UserCandyRankItem.h"

#include "screens/ranks/Ores.h"

DESCRIBE(UserCandyRankItem) {
    FIELD(lbOres);
}

void UserCandyRankItem::Init(const App::Net::RankTopList::CandyUserAck::Summary& item) {
    SetRank(item.ranking);
    SetUserInfo(item.nick, item.level, item.sealId);
    SetGuildInfo(item.guildName, item.guildEmblem);
    ShowOres(lbOres, item.candy);
}
