#pragma once

#include "net/records/MineRanking.h"

namespace Practice {

class Player;

// A player's shifts in the mine; a page of the account's notebook.
struct MineNotes {
    static constexpr const char* PAGE = "mine";

    Ref<App::Net::MineData> run;  // until it is paid
    int lives = 0, revivals = 0;
    int freeRevivals = 0;    // from capsules: they take no ticket
    int paidWave = 0;        // of the last run, which mine fever pays again
    int64_t entered = 0;     // when the player last came to the mine: the run pays what that weekday promises
    bool isCovered = false;  // by a refill since the run began: it takes no ticket
    Ref<App::Net::MineData> lastTeams;  // who began the last run, for the next; it has no waves
    HAS_FIELDS;

    // Before the tickets are refilled. With more of them than a day brings, one of those pays for the open run.
    static void BeginDay(Player& player);
};

}  // namespace Practice
