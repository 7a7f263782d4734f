/*
 * Keeps one open fight for each mode on the account's notebook page: beginning one throws out its
 * predecessor, and a report must name the key that was handed out at the start.
 */
#include "practice/account/Fight.h"

namespace Practice {

FIELDS_OF(Fight, mode, key, subject);
FIELDS_OF(Fights, open);

std::string Fight::Begin(Player& player, GAME_MODE mode, int64_t subject) {
    GiveUp(player, mode);
    return player.notes.Page<Fights>().open.emplace_back(Fight{mode, std::to_string(player.dice.Next()), subject}).key;
}

bool Fight::GiveUp(Player& player, GAME_MODE mode) {
    return std::erase_if(player.notes.Page<Fights>().open, [=](const Fight& fight) { return fight.mode == mode; }) > 0;
}

const Fight& Fight::Of(Player& player, GAME_MODE mode, const std::string& key) {
    const std::vector<Fight>& open = player.notes.Read<Fights>().open;
    const auto found = std::ranges::find(open, mode, &Fight::mode);
    Require(found != open.end() && found->key == key);
    return *found;
}

Fight Fight::End(Player& player, GAME_MODE mode, const std::string& key) {
    // This has to be a copy: Of returns a reference into the list, and GiveUp erases that very
    // element.
    const Fight ended = Of(player, mode, key);
    GiveUp(player, mode);
    return ended;
}

bool Fight::IsOpen(Player& player, GAME_MODE mode) {
    return std::ranges::count(player.notes.Read<Fights>().open, mode, &Fight::mode) > 0;
}

}  // namespace Practice
