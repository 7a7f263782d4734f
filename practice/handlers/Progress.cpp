#include "net/operations/Progress.h"

#include "practice/Handler.h"

namespace Practice {

HANDLE(DailyQuestList) {
    ack.dailyQuestList = player.account->dailyQuest;
}

HANDLE(DailyQuestReward) {
    ack.rewardList = player.TakeQuestReward(req.idx);
    ack.dailyQuestList = player.account->dailyQuest;
}

}  // namespace Practice
