#pragma once

#include "net/records/MineRanking.h"
#include "screens/ranks/PlayerRankItem.h"

// A player in a top list of the mine: how far, and how long it took. A tap shows with whom.
class UserMineDefenseRankItem : public PlayerRankItem {
    COMPONENT(UserMineDefenseRankItem, PlayerRankItem)

    void Init(const Ref<App::Net::MineRanking>& record);

private:
    void OnClickedInfo();

    Ref<App::Net::MineRanking> item;
    Ref<Label> lbWaveNumber, lbWaveTime;
};
