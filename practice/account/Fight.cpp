#include "practice/account/Fight.h"

namespace Practice {

FIELDS_OF(Fight, mode, key, subject, begun);

std::string Fight::Begin(Player& player, GAME_MODE mode, int64_t subject) {
    return (player.notes.Page<Fight>() = {mode, std::to_string(player.dice.Next()), subject, Now()}).key;
}

const Fight& Fight::Of(Player& player, GAME_MODE mode, const std::string& key) {
    const Fight& fight = player.notes.Page<Fight>();
    Require(fight.mode == mode && mode != GAME_MODE::NONE && fight.key == key);
    return fight;
}

Fight Fight::End(Player& player, GAME_MODE mode, const std::string& key) {
    Of(player, mode, key);
    return std::exchange(player.notes.Page<Fight>(), {});
}

}  // namespace Practice
