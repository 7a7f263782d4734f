#pragma once

#include "core/enums/GAME_MODE.h"
#include "practice/account/Player.h"

namespace Practice {

// A fight that an account has begun and not yet reported. There is one of each mode, so a report that comes late is
// still taken when its player has fought elsewhere meanwhile.
struct Fight {
    GAME_MODE mode = GAME_MODE::NONE;
    std::string key;
    int64_t subject = 0;  // the opponent, level or boss that it is about
    int64_t begun = 0;
    HAS_FIELDS;

    // Gives the key, which the report of the fight has to name.
    static std::string Begin(Player& player, GAME_MODE mode, int64_t subject = 0);

    // The open fight; refuses when there is none of that kind or it has another key.
    static const Fight& Of(Player& player, GAME_MODE mode, const std::string& key);
    static const Fight* Find(Player& player, GAME_MODE mode);

    // The same, and it is over: its key opens nothing any more.
    static Fight End(Player& player, GAME_MODE mode, const std::string& key);
};

// Those of one account; a page of its notebook.
struct Fights {
    static constexpr const char* PAGE = "fights";

    std::vector<Fight> open;
    HAS_FIELDS;
};

// What the last start of a fight took, for those that leave nothing else behind; a page of the notebook. A player who
// never heard that it began gets it back.
struct PaidStart {
    static constexpr const char* PAGE = "paid_start";

    std::string api;
    CONTENT_PRICE_TYPE price = CONTENT_PRICE_TYPE::PVP;  // RAID: one of the day's fights
    int count = 0;
    HAS_FIELDS;

    // Takes the tickets, too.
    template <class Operation>
    static void Pay(Player& player, CONTENT_PRICE_TYPE price, int count = 1) {
        if (price != CONTENT_PRICE_TYPE::RAID) player.PayTickets(price, count);
        player.notes.Page<PaidStart>() = {Operation::Req::Api, price, count};
    }

    // As the account is loaded anew: a start that was asked for more than once, and was the last thing that the client
    // did, has not been heard of.
    static void GiveBackUnheard(Player& player);
};

}  // namespace Practice
