#pragma once

#include "core/json/Record.h"

namespace App::Net {

// One of today's quests.
struct DailyQuestInfo : Core::Record {
    int state = 0;   // 0: the reward was taken
    int value1 = 0;  // progress
    int value2 = 0;  // the goal, where the quest's row leaves it to the server
    HAS_FIELDS;
};

}  // namespace App::Net
