#pragma once

#include "screens/guild/members/GuildMemberRow.h"

// A member of another guild: when they were last here, and their ore of this week. A tap shows their sheet.
class GuildSummaryItem : public GuildMemberRow {
    COMPONENT(GuildSummaryItem, GuildMemberRow)

    void Init(const Ref<App::Net::Guild::Join>& member, int index);

private:
    void CallUserInfoDetail();

    Ref<Label> LBMaxStage;  // the time since then
    std::vector<Ref<Label>> LBCandyList;
};
