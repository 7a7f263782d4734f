/*
 * Turns a place number into the look of a row and hands a guild's arms to the emblem helper; the
 * row classes built on it call both.
 */
#include "screens/ranks/RankItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "ui/helpers/GuildEmblem.h"
#include "ui/helpers/ShowOnly.h"

DESCRIBE(RankItem) {
    FIELD(lbRanking, lbGuildName, spProfileFrame, spFlagBackground, spFlagPattern, spFlagMark);
    OPTIONAL_FIELD(rankerBGList);
}

void RankItem::SetRank(int ranking) {
    constexpr int HONOURED = 3;
    const bool isHonoured = ranking >= 1 && ranking <= HONOURED;
    lbRanking->SetText(ranking == 0 ? "-" : Text::Of(ranking));
    spProfileFrame->GetNode()->SetActive(isHonoured);
    if (isHonoured) spProfileFrame->SetSpriteName(Text::Format("frame_ranking_0{0}", ranking));
    // Place 1 is index 0, and a row without a place, 0, asks for index -1.
    Util::ShowOnly(rankerBGList, ranking - 1);
}

void RankItem::ShowEmblem(const App::Net::Guild::Emblem& emblem) {
    Util::ShowGuildEmblem(emblem, spFlagBackground, spFlagPattern, spFlagMark);
}
