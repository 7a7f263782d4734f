/*
 * Shows the daily quests, pays their rewards and pays for achievements, one level for each
 * request.
 */
#include "net/operations/Progress.h"

#include "practice/Handler.h"
#include "tables/rows/CAchievement.h"

namespace Practice {

HANDLE(DailyQuestList) {
    ack.dailyQuestList = player.account->dailyQuest;
}

HANDLE(DailyQuestReward) {
    ack.rewardList = player.TakeQuestReward(req.idx);
    ack.dailyQuestList = player.account->dailyQuest;
}

HANDLE(AchieveReward) {
    const auto row = Table::Reader().Achievement.Find(req.idx);
    const Ref<Achievement> progress = player.account->achieves.GetOr(req.idx);
    Require(row && progress, "__achieve_value");
    Require(progress->level < row.MaxLevel(), "__achieve_max");
    Require(progress->value >= row.AchLevel(progress->level), "__achieve_value");
    // Requirement and reward are both read at the old level, which then goes up: at level 2, entry
    // 2 is paid and level 3 comes next.
    const int reward = row.Reward(progress->level++);
    ack.rewards = {player.Grant(static_cast<REWARD_TYPE>(row.RewardType()), reward, row.RewardValue())};
    ack.achieve = progress;
}

}  // namespace Practice
