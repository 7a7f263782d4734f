#pragma once

#include "net/records/Kingdom.h"
#include "practice/account/Player.h"

namespace Practice {

// Where a player stands in the capsule tower; a page of their notebook.
struct Tower {
    static constexpr const char* PAGE = "tower";

    // Before every request: each season begins on the first floor.
    static void Arrive(Player& player);
    static Tower& Of(Player& player) { return player.notes.Page<Tower>(); }

    bool IsOpen() const;

    Ref<Kingdom> place = Make<Kingdom>();
    int season = 0;
    int continues = 0;  // of the fight that runs
    HAS_FIELDS;

private:
    void BeginSeason(Player& player);
};

}  // namespace Practice
