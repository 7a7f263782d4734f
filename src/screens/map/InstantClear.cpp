/*
 * Reckons what a quick trip yields before the server is asked, from the table rows and the sleep
 * and karma rules. The stage from Reach is what callers feed into RebornReward and GetBox.
 */
#include "screens/map/InstantClear.h"

#include "engine/base/Numbers.h"
#include "model/rules/ReturnKarma.h"
#include "model/rules/SleepRules.h"
#include "screens/map/MapEntry.h"
#include "screens/rewards/RewardTotals.h"
#include "tables/Tables.h"
#include "tables/rows/CMapData.h"
#include "tables/rows/CMapReward2.h"

namespace InstantClear {

int Reach() {
    return App::Game::SleepStageLimit(MapEntry::BestStageOn(MAP));
}

int BestStageNeeded() {
    // Searches upwards from the constant until the sleep limit of a best stage gets there, so the
    // result is a best stage and not a reach.
    int best = Table::ConstInt("InstantClear_ReqOfflineMax");
    while (App::Game::SleepStageLimit(best) < Table::ConstInt("InstantClear_ReqOfflineMax")) ++best;
    return best;
}

BigInteger RebornReward(int mapID, int stage, bool isDoubleReward) {
    // The stage counts as one higher here: with a minimum of 50, stage 49 still pays and 48 gives
    // 0.
    if (stage + 1 < Table::Reader().MapData[mapID].MinStageForReborn()) return 0;
    return App::Game::ReturnKarma::WithBonus(App::Game::ReturnKarma::Base(mapID, stage), isDoubleReward);
}

int GetBox(int stageNo, int mapID) {
    int boxes = 0;
    for (const auto [id, row] : Table::Reader().MapReward2) {
        const int last = std::min(stageNo, row.StageMax());
        // Both ends count. A row from stage 10 with a box every 5 gives (22 - 10) / 5 + 1 = 3
        // boxes at stage 22: those of 10, 15 and 20. A step of 0 is left out before it can divide.
        if (row.MapID() == mapID && row.EverynStage() > 0 && row.StageMin() <= last)
            boxes += (last - row.StageMin()) / row.EverynStage() + 1;
    }
    return boxes;
}

App::Net::RewardList Listed(const App::Net::RewardList& rewards) {
    using enum App::Enum::REWARD_TYPE;
    return RewardTotals::InOrder(rewards, {CHARACTER, ARMS_BOX, SHOP_BUFF, MISSION_COIN, MISSION_BOX_TICKET,
                                           MISSION_RESET_TICKET, REBORN_KARMA_X10_BUFF_ITEM});
}

}  // namespace InstantClear
