#pragma once

#include "net/operations/Events.h"
#include "practice/account/Player.h"

namespace Practice {

// The presents of the day, and the welcome for those who are new or back; a page of a player's notebook.
struct Attendance {
    static constexpr const char* PAGE = "attendance";

    // Before every request: begins a new day, and greets a player who was away for so many seconds.
    static void Arrive(Player& player, int64_t silence);

    // What each reel stops on.
    static std::vector<int> Draw(Player& player, const EventJoin::Attend& day);
    // The present of each reel, as often as the reel says.
    static RewardList PresentsOf(const EventJoin::Attend& day);

    int day = 0;  // of the record
    Ref<EventJoin::Attend> today = Make<EventJoin::Attend>();
    StringMap<int> reached;  // by group: the day that waits for the player
    bool hasTakenGift = false;
    HAS_FIELDS;

private:
    void BeginDay(Player& player, bool isBack);
};

}  // namespace Practice
