#pragma once

#include "screens/guild/members/GuildMemberRow.h"

// A row of the guild's own lists: a member with the badges they have won. A tap shows their sheet.
class GuildRankRow : public GuildMemberRow {
    COMPONENT(GuildRankRow, GuildMemberRow)

protected:
    void SetUserInfo(const Ref<App::Net::Guild::Join>& member, int place);  // from 1

private:
    void CallUserInfoDetail();

    Ref<Sprite> SPMedal, sprFrame;
};

// A member's ore by kind: of this season, or all they have ever brought.
App::Net::StringMap<int> OreOf(const App::Net::Guild::Join& member, bool ever);
