#pragma once

#include "engine/base/Event.h"
#include "net/records/Dungeon.h"

namespace App::UI {

// The dungeon and level that the player chose, its routes, and the prices of keys.
class Dungeon {
public:
    int ticket() const;
    int TicketRemain() const;  // seconds until keys come, one by one or all at once; 0 when there are enough
    int BuyCount() const;
    int ticketCost() const;
    int multibuyTicketCost() const;  // of ten
    float resetRewardCost() const;

    Ref<Net::Dungeon> dungeon() const;     // of the one being played; made when missing
    Ref<Net::Dungeon> GetDungeon() const;  // of `idx`
    void SetDungeon(int idx, int level);
    void SetDungeonLevel();
    // The stage of a DungeonLevelData row; 1 for one that this dungeon lacks.
    int GetIdxToStageId(int idx) const;

    // Other weapons at the ends of the ways. Sends nothing when the diamonds fall short.
    void RewardReset(Action changed);

    int idx = 0;
    int level = 0;
    int MaxStage = 0;
    OrderedMap<int, int> RouteStartIdx;  // route to the row of its second stage
};

}  // namespace App::UI
