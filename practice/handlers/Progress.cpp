#include "net/operations/Progress.h"

#include "practice/Handler.h"

namespace Practice {

HANDLE(DailyQuestList) {
    ack.dailyQuestList = player.account->dailyQuest;
}

}  // namespace Practice
