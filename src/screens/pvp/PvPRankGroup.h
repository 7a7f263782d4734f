#pragma once

#include "engine/scene/Node.h"
#include "net/records/RankTopList.h"

class Label;
class PvPRankItem;
class ZYUIWrapContent;

// Who leads the player's league, and how long until it is counted.
class PvPRankGroup : public Component {
    COMPONENT(PvPRankGroup, Component)

    void Init();
    void SetPvPEndTimer();

private:
    void SetMyRankData(int ranking);
    void ShowTop(const std::vector<Ref<App::Net::RankTopList::PvPAck::Summary>>& ranker);

    Ref<Label> labelTitleDesc;
    Ref<ZYUIWrapContent> rankWrap;
    Ref<PvPRankItem> myRank;
};
