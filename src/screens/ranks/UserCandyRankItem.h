#pragma once

#include "net/records/RankTopList.h"
#include "screens/ranks/PlayerRankItem.h"

// A player in this week's list of ore, with the two dearer kinds.
class UserCandyRankItem : public PlayerRankItem {
    COMPONENT(UserCandyRankItem, PlayerRankItem)

    void Init(const App::Net::RankTopList::CandyUserAck::Summary& item);

private:
    std::vector<Ref<Label>> lbOres;
};
