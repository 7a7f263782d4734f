#pragma once

#include "net/operations/Events.h"
#include "practice/account/Player.h"

namespace Practice {

// The presents of the day, and the welcome for those who are new or back; a page of a player's notebook.
struct Attendance {
    static constexpr const char* PAGE = "attendance";

    // Before every request: begins a new day, and greets a player who was away for so many seconds.
    static void Arrive(Player& player, int64_t silence);

    // The state whose welcome gift waits for the player, also once that welcome is over; NORMAL: there is none.
    static ACCOUNT_STATE WaitingGift(Player& player);
    static ACCOUNT_STATE TakeGift(Player& player);

    // What each reel stops on, and what that brings.
    static std::vector<int> Draw(Player& player, const EventJoin::Attend& day);
    static RewardList PresentsOf(const EventJoin::Attend& day);

    int day = 0;  // of the record
    Ref<EventJoin::Attend> today = Make<EventJoin::Attend>();
    StringMap<int> reached;                     // by group: the day that waits for the player
    StringMap<Ref<EventJoin::Attend>> untaken;  // by group: what was drawn for it
    StringMap<int> paidDraws;                   // by group: 1 when that was paid for
    bool hasTakenGift = false;                  // that of the account's state
    std::vector<ACCOUNT_STATE> giftsLeft;       // of welcomes before
    bool isNewStill = false;                    // the newcomer's days go on after those of the welcome back
    HAS_FIELDS;

private:
    void EndDay(Player& player);
    void BeginDay(Player& player);
    void SendPaidDraws(Player& player);
    void Enter(Player& player, ACCOUNT_STATE state);
    void EndWelcome(Player& player);
};

}  // namespace Practice
