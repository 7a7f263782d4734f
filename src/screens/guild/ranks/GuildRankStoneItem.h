#pragma once

#include "screens/guild/ranks/GuildRankRow.h"

// A member and their ore: of this season, with the goal that they have set themselves, or of all.
class GuildRankStoneItem : public GuildRankRow {
    COMPONENT(GuildRankStoneItem, GuildRankRow)
    enum class STONE_TYPE { SEASON, TOTAL };

    void Init(const Ref<App::Net::Guild::Join>& member, STONE_TYPE type, int index);

private:
    std::vector<Ref<Label>> LBStoneList;  // by the rows of GuildCandy
    Ref<Label> labelChallenge;
};
