/*
 * Fills the common part of a member's row from the record and the place, and keeps the record in
 * item for derived rows.
 */
#include "screens/guild/members/GuildMemberRow.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "screens/account/seals/SealPicture.h"
#include "tables/texts/Seals.h"
#include "ui/helpers/RanksAndRegions.h"
#include "ui/helpers/ShowOnly.h"

DESCRIBE(GuildMemberRow) {
    FIELD(SPProfileIcon, LBRank, LBLevel, LBName, LBGrade);
    OPTIONAL_FIELD(RankerBGList, crowns, SPProfileFrame);
}

void GuildMemberRow::SetMember(const Ref<App::Net::Guild::Join>& member, int place) {
    constexpr int HONOURED = 3;
    item = member;
    LBRank->SetText(Text::Of(place));
    // The frame is optional in the template. Place 2 takes frame_ranking_02; from place 4 on it is
    // hidden and its sprite name left alone.
    if (SPProfileFrame) SPProfileFrame->GetNode()->SetActive(place <= HONOURED);
    if (SPProfileFrame && place <= HONOURED) SPProfileFrame->SetSpriteName(Text::Format("frame_ranking_0{0}", place));
    Util::ShowOnly(RankerBGList, place - 1);

    ShowSeal(*SPProfileIcon, Util::GetSealIcon(item->sealId));
    LBLevel->SetText(Text::Of(item->partyLv));
    LBName->SetText(item->nick);
    LBGrade->SetText(Util::GetStrGuildGrade(item->grade));
    // Grades count from 1, so grade 1 picks the first crown.
    Util::ShowOnly(crowns, item->grade - 1);
}
