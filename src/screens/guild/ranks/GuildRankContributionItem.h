#pragma once

#include "net/operations/Guilds.h"
#include "screens/guild/ranks/GuildRankRow.h"

// A member and what they did for the guild: of a day the errands, of a week the ore, and raids, returns and weapons.
class GuildRankContributionItem : public GuildRankRow {
    COMPONENT(GuildRankContributionItem, GuildRankRow)
    using Points = App::Net::GuildContribution::Ack::Data;

    void Init(const Ref<App::Net::Guild::Join>& member, const Points& points, int index, bool isDay);

private:
    Ref<Label> LBCandy, LBRaid, LBReturn, LBWeapon, LBMission, LBTotal;
};
