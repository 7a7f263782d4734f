/*
 * Gives the rows of the guild's own lists their badges and their tap, and adds up the ore by which
 * such lists are sorted and labelled.
 */
#include "screens/guild/ranks/GuildRankRow.h"

#include "model/social/Guild.h"
#include "screens/guild/members/MemberProfile.h"
#include "screens/ranks/Badges.h"

DESCRIBE(GuildRankRow) {
    FIELD(SPMedal, sprFrame);
    METHOD(CallUserInfoDetail);
}

void GuildRankRow::SetUserInfo(const Ref<App::Net::Guild::Join>& member, int place) {
    SetMember(member, place);
    ShowBadges(member->nick, SPMedal, sprFrame);
}

void GuildRankRow::CallUserInfoDetail() {
    if (Global::Data::Guild().Data()) ShowMember(item);
}

App::Net::StringMap<int> OreOf(const App::Net::Guild::Join& member, bool ever) {
    App::Net::StringMap<int> ore = member.candy;
    // With 5 of a kind in candy and 20 in accum the result is 25, without ever it is 5.
    if (ever)
        for (const auto& [kind, amount] : member.accum) ore.Add(kind, ore.GetOr(kind) + amount);
    return ore;
}
