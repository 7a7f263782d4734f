#pragma once

#include "net/records/RankTopList.h"
#include "screens/ranks/PlayerRankItem.h"

// A player in yesterday's list of a map: the farthest stage, and how often they went home.
class UserStageRankItem : public PlayerRankItem {
    COMPONENT(UserStageRankItem, PlayerRankItem)

    void Init(const App::Net::RankTopList::DailyStageAck::Summary& item);

private:
    std::vector<Ref<Label>> lbStage;
};
