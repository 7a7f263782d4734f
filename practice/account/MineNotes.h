#pragma once

#include "net/records/MineRanking.h"

namespace Practice {

// A player's shifts in the mine; a page of the account's notebook.
struct MineNotes {
    static constexpr const char* PAGE = "mine";

    Ref<App::Net::MineData> run;  // until it is paid
    int lives = 0;
    int paidWave = 0;                   // of the last run, which mine fever pays again
    Ref<App::Net::MineData> lastTeams;  // who began the last run, for the next; it has no waves
    HAS_FIELDS;
};

}  // namespace Practice
