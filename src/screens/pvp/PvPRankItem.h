#pragma once

#include "net/records/RankTopList.h"
#include "screens/ranks/PlayerRankItem.h"

// A player in the league: the points, and the duels won, drawn and lost.
class PvPRankItem : public PlayerRankItem {
    COMPONENT(PvPRankItem, PlayerRankItem)

    void Init(const App::Net::RankTopList::PvPAck::Summary& ranker);

private:
    Ref<Label> lbPoint, lbRecord;
};
