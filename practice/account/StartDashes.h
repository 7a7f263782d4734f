#pragma once

#include "practice/account/Player.h"
#include "tables/rows/CStartDash.h"

namespace Practice {

// The presents of the road that a player has fetched; a page of the notebook. The client counts them in the order of
// the table, where new ones are put between the old.
struct StartDashes {
    static constexpr const char* PAGE = "start_dash";

    // Before every request: what was put in before the last one that was fetched comes by mail.
    static void Arrive(Player& player);

    // Those of a map that are meant for the account.
    static std::vector<TBL::Data::CStartDash> Of(const Account& account, int mapId);

    size_t known = 0;          // rows of the table when it was last looked at
    std::vector<int> fetched;  // their ids
    HAS_FIELDS;
};

}  // namespace Practice
