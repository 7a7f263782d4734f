#pragma once

#include "net/records/MineRanking.h"

namespace Practice {

class Player;

// A player's shifts in the mine; a page of the account's notebook.
struct MineNotes {
    static constexpr const char* PAGE = "mine";

    Ref<App::Net::MineData> run;  // until it is paid
    int lives = 0;
    // What has helped only in the wave that is not saved yet: the places of the capsules, and revivals.
    std::vector<int> usedSlots;
    int revived = 0;
    int paidWave = 0;     // of the last run, which mine fever pays again
    int64_t entered = 0;  // when the player last came to the mine: the run pays what that weekday promises
    Ref<App::Net::MineData> lastTeams;  // who began the last run, for the next; it has no waves
    HAS_FIELDS;

    // A run that was broken off goes on before its last wave, with what was spent in that.
    static void UndoWave(Player& player);
};

}  // namespace Practice
