/*
 * Fills one row of the guild mission's list, looking the contributor up in the guild by uuid for
 * seal and nick, while the points come from the caller.
 */
#include "screens/missions/MissionPanelParticipatedMemberListItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/social/Guild.h"
#include "screens/account/seals/SealPicture.h"
#include "tables/texts/Seals.h"
#include "tables/texts/UIText.h"

DESCRIBE(MissionPanelParticipatedMemberListItem) {
    FIELD(iconUser, lineSprite, labelName, labelPoints);
}

void MissionPanelParticipatedMemberListItem::Init(const std::string& uuid, int points, bool isLastItem) {
    const auto member = Global::Data::Guild().FindMember(uuid);  // none when they have left
    // Someone who has left keeps their row and points, with seal number 0 and a fixed text for the
    // nick.
    ShowSeal(*iconUser, Util::GetSealIcon(member ? member->sealId : 0));
    labelName->SetText(Text::Format("[{0}]", member ? member->nick : Util::UIText("Raid_LeftMember")));
    labelPoints->SetText(Text::Format("{0}pt", points));
    lineSprite->SetActive(!isLastItem);
}
