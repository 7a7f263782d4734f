#include "practice/account/Fight.h"

#include <ranges>

namespace Practice {

FIELDS_OF(Fight, mode, key, subject);
FIELDS_OF(Fights, open);

namespace {

constexpr int MOST_OPEN = 3;  // of one mode

std::vector<Fight>::iterator Find(std::vector<Fight>& open, GAME_MODE mode, const std::string& key) {
    const auto found =
        std::ranges::find_if(open, [&](const Fight& fight) { return fight.mode == mode && fight.key == key; });
    Require(found != open.end());
    return found;
}

}  // namespace

std::string Fight::Begin(Player& player, GAME_MODE mode, int64_t subject) {
    std::vector<Fight>& open = player.notes.Page<Fights>().open;
    if (std::ranges::count(open, mode, &Fight::mode) >= MOST_OPEN)
        open.erase(std::ranges::find(open, mode, &Fight::mode));
    return open.emplace_back(Fight{mode, std::to_string(player.dice.Next()), subject}).key;
}

bool Fight::GiveUp(Player& player, GAME_MODE mode) {
    return std::erase_if(player.notes.Page<Fights>().open, [=](const Fight& fight) { return fight.mode == mode; }) > 0;
}

const Fight& Fight::Of(Player& player, GAME_MODE mode, const std::string& key) {
    return *Find(player.notes.Page<Fights>().open, mode, key);
}

bool Fight::IsOpen(Player& player, GAME_MODE mode) {
    return std::ranges::count(player.notes.Read<Fights>().open, mode, &Fight::mode) > 0;
}

std::string Fight::LatestKey(Player& player, GAME_MODE mode) {
    auto latestFirst = player.notes.Read<Fights>().open | std::views::reverse;
    const auto fight = std::ranges::find(latestFirst, mode, &Fight::mode);
    return fight == latestFirst.end() ? "" : fight->key;
}

void Fight::Forget(Player& player, GAME_MODE mode, int64_t subject) {
    std::erase_if(player.notes.Page<Fights>().open,
                  [=](const Fight& fight) { return fight.mode == mode && fight.subject == subject; });
}

Fight Fight::End(Player& player, GAME_MODE mode, const std::string& key) {
    std::vector<Fight>& open = player.notes.Page<Fights>().open;
    const auto found = Find(open, mode, key);
    const Fight ended = *found;
    open.erase(found);
    return ended;
}

}  // namespace Practice
