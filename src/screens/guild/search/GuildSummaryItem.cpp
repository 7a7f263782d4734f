/*
 * Fills the row of a member in a guild that the player is looking at, and opens that member's
 * sheet on a tap.
 */
#include "screens/guild/search/GuildSummaryItem.h"

#include "core/time/CUtils.h"
#include "engine/draw/Label.h"
#include "screens/guild/members/MemberProfile.h"
#include "screens/ranks/Ores.h"
#include "ui/helpers/Formats.h"

DESCRIBE(GuildSummaryItem) {
    FIELD(LBMaxStage, LBCandyList);
    METHOD(CallUserInfoDetail);
}

void GuildSummaryItem::Init(const Ref<App::Net::Guild::Join>& member, int index) {
    SetMember(member, index + 1);
    const LocalTime seen = Global::CUtils::ToLocalTime(int64_t{member->lastAccess});
    // Both times are local, so their difference is the time since the last visit.
    LBMaxStage->SetText(Util::TimeAgo(Global::Utils().ToLocalTime(), seen));
    ShowOres(LBCandyList, member->candy);
}

void GuildSummaryItem::CallUserInfoDetail() {
    ShowStranger(item);
}
