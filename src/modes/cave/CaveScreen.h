#pragma once

#include <functional>
#include <vector>

#include "core/enums/UI_PANEL.h"
#include "model/rules/LuckyCoinBuff.h"
#include "net/records/RewardList.h"
#include "tables/rows/CCaveForked.h"
#include "tables/rows/CCaveShop.h"

namespace App::Game {

// What a cave run asks of CAVE_MAIN_PANEL.
class CaveScreen {
public:
    virtual ~CaveScreen() = default;
    virtual void ReviveInit(const std::vector<int>& revived) = 0;
    virtual void SetLuckyCoinBuff() = 0;  // the run's buffs have a new one at their end
    virtual void DisplayBoxCount(int count, bool doAnim) = 0;
    virtual void InitMiniMap(const std::vector<int>& rewardDistList, float distance) = 0;
    virtual void UpdateMiniMap(float distance) = 0;
    virtual void ShowFork(TBL::Data::CCaveForked fork) = 0;
    virtual void BeginReadyEffect() = 0;
    virtual void BeginLoseEffect(std::function<void()> onComplete) = 0;
    virtual void SetBloodScreen(bool isPlay) = 0;
};

// What waits for the party in the cave: three coins, or else the goods of a stall.
struct CaveOffer {
    static constexpr auto PANEL = Enum::UI_PANEL::CAVE_GOODS_PANEL;

    Ref<LuckyCoinBuffHolder> coins;
    std::vector<TBL::Data::CCaveShop> goods;
    float distance = 0;
};

// What a run has brought.
struct CaveResult {
    static constexpr auto PANEL = Enum::UI_PANEL::CAVE_RESULT_PANEL;

    Net::RewardList rewards;
    bool hasUsedStoneBonus = false;
};

}  // namespace App::Game
