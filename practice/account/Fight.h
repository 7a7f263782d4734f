#pragma once

#include "core/enums/GAME_MODE.h"
#include "practice/account/Player.h"

namespace Practice {

// The fight that an account has begun and not yet reported; a page of its notebook. A player fights once at a time, so
// the next fight takes the place of one that never ended.
struct Fight {
    static constexpr const char* PAGE = "fight";

    GAME_MODE mode = GAME_MODE::NONE;
    std::string key;
    int64_t subject = 0;  // the opponent, level or boss that it is about
    int64_t begun = 0;
    HAS_FIELDS;

    // Gives the key, which the report of the fight has to name.
    static std::string Begin(Player& player, GAME_MODE mode, int64_t subject = 0);

    // The open fight; refuses when it is of another kind or has another key.
    static const Fight& Of(Player& player, GAME_MODE mode, const std::string& key);

    // The same, and it is over: its key opens nothing any more.
    static Fight End(Player& player, GAME_MODE mode, const std::string& key);
};

}  // namespace Practice
