#pragma once

#include "net/records/RankTopList.h"
#include "screens/ranks/RankItem.h"

// A guild in this week's list of ore. A tap tells more about it.
class GuildCandyRankItem : public RankItem {
    COMPONENT(GuildCandyRankItem, RankItem)

    void Init(const App::Net::RankTopList::CandyGuildAck::Summary& item);

private:
    void CallDetailInfo();

    Ref<Label> lbCapacity;
    std::vector<Ref<Label>> lbOres;
    int64_t gid = 0;
};
