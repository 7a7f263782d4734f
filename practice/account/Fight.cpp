#include "practice/account/Fight.h"

#include <ranges>

#include "net/operations/Kingdoms.h"
#include "practice/Server.h"
#include "practice/society/Raids.h"
#include "tables/Tables.h"

namespace Practice {

FIELDS_OF(Fight, mode, key, subject, begun, price, paid, paidBy, isGivenBack);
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
    return open.emplace_back(Fight{mode, std::to_string(player.dice.Next()), subject, Now()}).key;
}

void Fight::Take(Player& player) const {
    if (price == CONTENT_PRICE_TYPE::RAID)
        GuildRaids::CountFight(player, begun, paid);
    else
        player.PayTickets(price, paid);
}

void Fight::Pay(Player& player, const std::string& key, const char* api, CONTENT_PRICE_TYPE price, int count) {
    std::vector<Fight>& open = player.notes.Page<Fights>().open;
    Fight& fight = *std::ranges::find(open, key, &Fight::key);
    fight.price = price;
    fight.paid = count;
    fight.paidBy = Payment(api);
    fight.isGivenBack = false;
    fight.Take(player);
}

const Fight& Fight::Of(Player& player, GAME_MODE mode, const std::string& key) {
    return *Find(player.notes.Page<Fights>().open, mode, key);
}

bool Fight::IsOpen(Player& player, GAME_MODE mode) {
    return std::ranges::any_of(player.notes.Read<Fights>().open,
                               [mode](const Fight& fight) { return fight.mode == mode && !fight.isGivenBack; });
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
    Fight ended = *found;
    open.erase(found);
    if (!ended.isGivenBack) return ended;
    // What came back may be spent already, which is no reason to refuse a win.
    if (ended.price != CONTENT_PRICE_TYPE::RAID)
        ended.paid = std::min(ended.paid, player.Tickets(ended.price)->Count());
    ended.Take(player);
    return ended;
}

void Fight::GiveBackUnheard(Player& player) {
    const AccountFile* file = player.server.accounts->Find(player.Id());
    if (!file || !file->session || file->session->unheard.empty()) return;
    auto latestFirst = player.notes.Page<Fights>().open | std::views::reverse;
    const auto fight = std::ranges::find(latestFirst, file->session->unheard, &Fight::paidBy);
    if (fight == latestFirst.end() || std::exchange(fight->isGivenBack, true)) return;
    if (fight->price == CONTENT_PRICE_TYPE::RAID)
        GuildRaids::CountFight(player, fight->begun, -fight->paid);
    else
        player.ChangeTickets(fight->price, fight->paid);
}

int64_t Fight::SecondsUntold(const std::string& api) {
    return api == KingdomRetry::Req::Api ? Table::ConstInt("Kingdom_Continue_Time") : 0;
}

}  // namespace Practice
