#include "screens/ranks/UserStageRankItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"

DESCRIBE(UserStageRankItem) {
    FIELD(lbStage);
}

namespace {

// This list writes an emblem without pictures for a player without a guild.
bool IsDrawn(const App::Net::Guild::Emblem& emblem) {
    return emblem.flagcolor >= 1001 && emblem.pattern >= 2001 && emblem.mark >= 3001;
}

}  // namespace

void UserStageRankItem::Init(const App::Net::RankTopList::DailyStageAck::Summary& item) {
    const bool hasGuild = !item.guildName.empty() && item.guildEmblem && IsDrawn(*item.guildEmblem);
    SetRank(item.ranking);
    SetUserInfo(item.nick, item.level, item.sealId);
    SetGuildInfo(item.guildName, hasGuild ? item.guildEmblem : nullptr);
    lbStage.at(0)->SetText(Text::Of(item.maxLv));
    lbStage.at(1)->SetText(Text::Of(item.dailyReborn));
}
