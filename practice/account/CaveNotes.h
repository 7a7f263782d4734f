#pragma once

#include <vector>

#include "core/time/LocalTime.h"
#include "net/records/CaveRanking.h"

namespace Practice {

// A player's walks through the caves; a page of the account's notebook.
struct CaveNotes {
    static constexpr const char* PAGE = "cave";

    Ref<App::Net::CCaveInfo> info = Make<App::Net::CCaveInfo>();
    bool isRunning = false;  // a run has been paid for, and has not ended
    int nextSeed = 0;        // of the next run; 0: any
    HAS_FIELDS;
};

// The heroes who have the day off.
std::vector<int> RestingOn(LocalTime day);

}  // namespace Practice
