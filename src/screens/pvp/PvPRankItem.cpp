#include "screens/pvp/PvPRankItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"

DESCRIBE(PvPRankItem) {
    FIELD(lbPoint, lbRecord);
}

// A guild that has not chosen its arms has the first of each kind.
void PvPRankItem::Init(const App::Net::RankTopList::PvPAck::Summary& ranker) {
    const auto arms = ranker.guildEmblem ? ranker.guildEmblem : Make<App::Net::Guild::Emblem>();
    SetRank(ranker.ranking);
    SetUserInfo(ranker.nick, ranker.level, ranker.sealId);
    SetGuildInfo(ranker.guildName, ranker.guildName.empty() ? nullptr : arms);
    lbPoint->SetText(Text::Of(ranker.points));
    lbRecord->SetText(Text::Format("{0}/{1}/{2}", ranker.win, ranker.tie, ranker.lose));
}
