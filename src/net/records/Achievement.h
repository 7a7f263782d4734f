#pragma once

#include "core/json/Record.h"
#include "net/protocol/StringMap.h"

namespace App::Net {

// The progress of one achievement.
struct Achievement : Core::Record {
    int mapID = 0;
    int idx = 0;
    int value = 0;
    int level = 0;  // rewards taken
    HAS_FIELDS;
};

using AchievementMap = StringMap<Ref<Achievement>>;

}  // namespace App::Net
