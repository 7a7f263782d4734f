#pragma once

#include "screens/guild/ranks/GuildRankRow.h"

// A member and the farthest stage they have reached, with their ore. No list has such rows.
class GuildRankStageItem : public GuildRankRow {
    COMPONENT(GuildRankStageItem, GuildRankRow)
    enum class CANDY_TYPE { SEASON, ACCUM };

    void Init(const Ref<App::Net::Guild::Join>& member, CANDY_TYPE type, int index);

private:
    Ref<Label> LBMaxStage;
    std::vector<Ref<Label>> LBCandyList;  // by the rows of GuildCandy
};
