#pragma once

#include "core/enums/GAME_MODE.h"
#include "practice/account/Player.h"

namespace Practice {

// A fight that an account has begun and not yet reported: one of each mode.
struct Fight {
    GAME_MODE mode = GAME_MODE::NONE;
    std::string key;
    int64_t subject = 0;  // the opponent, level or boss that it is about
    HAS_FIELDS;

    // Begins a fight in place of the one before. Gives its key, which the report has to name.
    static std::string Begin(Player& player, GAME_MODE mode, int64_t subject = 0);
    // Whether one was begun and never reported: whoever paid for it has paid for the next.
    static bool GiveUp(Player& player, GAME_MODE mode);

    // The open fight; refuses when there is none of that kind or it has another key.
    static const Fight& Of(Player& player, GAME_MODE mode, const std::string& key);
    // The same, and it is over: its key opens nothing any more.
    static Fight End(Player& player, GAME_MODE mode, const std::string& key);
    // Whether one is still to be reported.
    static bool IsOpen(Player& player, GAME_MODE mode);
};

// The fights of one account; a page of its notebook.
struct Fights {
    static constexpr const char* PAGE = "fights";

    std::vector<Fight> open;
    HAS_FIELDS;
};

}  // namespace Practice
