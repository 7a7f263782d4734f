#pragma once

#include <string>

#include "core/time/LocalTime.h"
#include "net/records/InBox.h"

// How a mail reads. The server sends most kinds as a few values, and the words stand in the text table.
struct Letter {
    enum Kind {
        PRESENT = 5,
        DUEL_LEAGUE = 7,
        RAID_OPENED = 8,
        RAID_WON = 9,
        FROM_FRIEND = 10,
        RAID_OVER = 13,
        MISSION = 14,
        PARCEL = 17,  // a box from the shop
        PORTRAIT = 19
    };

    // How long ago it was sent, like "3h ago".
    static std::string AgeOf(const App::Net::InBox& mail, LocalTime now);

    // What a damaged mail leaves out stays empty.
    Letter(const App::Net::InBox& mail, const std::string& age);

    std::string title, contents, sender;
    std::string box;        // the picture of a parcel
    bool isByHand = false;  // somebody wrote it: what looks like a colour tag is none
};
