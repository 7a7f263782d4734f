#pragma once

#include "core/enums/GAME_MODE.h"
#include "practice/account/Player.h"

namespace Practice {

// A fight that an account has begun and not yet reported. The last few of each mode are kept, so a report that comes
// late is still taken when its player has fought on meanwhile, perhaps on another device.
struct Fight {
    GAME_MODE mode = GAME_MODE::NONE;
    std::string key;
    int64_t subject = 0;  // the opponent, level or boss that it is about
    int64_t begun = 0;

    // What was paid last for it, and by which request (Payment).
    CONTENT_PRICE_TYPE price = CONTENT_PRICE_TYPE::PVP;  // RAID: one of the day's fights
    int paid = 0;
    int extra = 0;  // of these tickets, which the day had not brought
    std::string paidBy;
    int64_t paidAt = 0;
    bool isGivenBack = false;
    HAS_FIELDS;

    // Gives the key, which the report of the fight has to name.
    static std::string Begin(Player& player, GAME_MODE mode, int64_t subject = 0);

    // Takes the price of one that leaves nothing else behind. A player who never heard that it began gets it back.
    template <class Operation>
    static void Pay(Player& player, const std::string& key, CONTENT_PRICE_TYPE price, int count = 1) {
        Pay(player, key, Operation::Req::Api, price, count);
    }
    // Tells a request of this second from an earlier one, which may have paid for a fight that was given up.
    static std::string Payment(const std::string& api) { return Text::Format("{0}@{1}", api, Now()); }
    // As the account is loaded anew: what the client did last may have been a start whose answer it never had, perhaps
    // because the game has ended. Should the fight be reported after all, its price is owed.
    static void GiveBackUnheard(Player& player);
    // What came back may be spent already, which is no reason to refuse a win: later days pay for it.
    static void TakeOwed(Player& player);
    // How long a fight that such a request pays for may go on before the game keeps anything to report of it. What cuts
    // it until then leaves nothing else to tell that it was begun.
    static int64_t SecondsUntold(const std::string& api);

    // The open fight; refuses when there is none of that kind or it has another key.
    static const Fight& Of(Player& player, GAME_MODE mode, const std::string& key);
    // Whether one that was begun, and not given back, is still to be reported.
    static bool IsOpen(Player& player, GAME_MODE mode);
    // Of the one begun last, for a report that had to do without; empty when there is none.
    static std::string LatestKey(Player& player, GAME_MODE mode);

    // The same, and it is over: its key opens nothing any more.
    static Fight End(Player& player, GAME_MODE mode, const std::string& key);
    // Those about it are over: no late report of one counts.
    static void Forget(Player& player, GAME_MODE mode, int64_t subject);

private:
    static void Pay(Player& player, const std::string& key, const char* api, CONTENT_PRICE_TYPE price, int count);
};

// Those of one account; a page of its notebook.
struct Fights {
    static constexpr const char* PAGE = "fights";

    std::vector<Fight> open;
    int owedRaids = 0;  // reported after they had been given back
    HAS_FIELDS;
};

}  // namespace Practice
