#pragma once

#include "core/json/Record.h"
#include "core/time/LocalTime.h"
#include "net/protocol/StringMap.h"
#include "net/records/Character.h"

namespace App::Net {

// The helper, who works on quests and dances for diamonds.
struct Helper : Character {
    LocalTime lastDiaGen = LocalTime(2013, 1, 21);  // the day of `count`
    int count = 0;                                  // diamond rewards given that day
    int progress = 0;                               // of the running quest
    HAS_FIELDS;

    Helper() = default;
    // A fresh helper that keeps only the other's daily count.
    Helper(const Helper& other) : Character(), lastDiaGen(other.lastDiaGen), count(other.count) {}
};

using HelperMap = StringMap<Ref<Helper>>;

}  // namespace App::Net
