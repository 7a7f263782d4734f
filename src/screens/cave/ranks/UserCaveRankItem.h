#pragma once

#include "net/records/CaveRanking.h"
#include "screens/ranks/PlayerRankItem.h"

// A runner in the cave's list: how far, and in what time. A tap shows with whom.
class UserCaveRankItem : public PlayerRankItem {
    COMPONENT(UserCaveRankItem, PlayerRankItem)

    void Init(const Ref<App::Net::CaveRanking>& ranking);
    void OnClickedInfo();

private:
    Ref<Label> lbDistanceNumber, lbReachTime;
    Ref<App::Net::CaveRanking> item;
};
