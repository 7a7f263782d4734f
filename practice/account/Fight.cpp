#include "practice/account/Fight.h"

#include <ranges>

#include "net/operations/Kingdoms.h"
#include "practice/Server.h"
#include "practice/society/Raids.h"
#include "tables/Tables.h"
#include "tables/rows/CContentPrice.h"

namespace Practice {

FIELDS_OF(Fight, mode, key, subject, begun, price, paid, extra, paidBy, paidAt, isGivenBack);
FIELDS_OF(Fights, open, owedRaids);

namespace {

constexpr int MOST_OPEN = 3;  // of one mode

std::vector<Fight>::iterator Find(std::vector<Fight>& open, GAME_MODE mode, const std::string& key) {
    const auto found =
        std::ranges::find_if(open, [&](const Fight& fight) { return fight.mode == mode && fight.key == key; });
    Require(found != open.end());
    return found;
}

void TakeOwedRaids(Player& player) {
    const int taken = std::min(player.notes.Read<Fights>().owedRaids, GuildRaids::FightsLeft(player));
    if (taken < 1) return;
    player.notes.Page<Fights>().owedRaids -= taken;
    GuildRaids::CountFight(player, taken);
}

}  // namespace

std::string Fight::Begin(Player& player, GAME_MODE mode, int64_t subject) {
    std::vector<Fight>& open = player.notes.Page<Fights>().open;
    if (std::ranges::count(open, mode, &Fight::mode) >= MOST_OPEN)
        open.erase(std::ranges::find(open, mode, &Fight::mode));
    return open.emplace_back(Fight{mode, std::to_string(player.dice.Next()), subject, Now()}).key;
}

void Fight::Pay(Player& player, const std::string& key, const char* api, CONTENT_PRICE_TYPE price, int count) {
    std::vector<Fight>& open = player.notes.Page<Fights>().open;
    Fight& fight = *std::ranges::find(open, key, &Fight::key);
    fight.price = price;
    fight.paid = count;
    fight.paidBy = Payment(api);
    fight.paidAt = Now();
    fight.isGivenBack = false;
    if (price == CONTENT_PRICE_TYPE::RAID)
        GuildRaids::CountFight(player, count);
    else
        fight.extra = player.PayTickets(price, count);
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
    auto& [open, owedRaids] = player.notes.Page<Fights>();
    const auto found = Find(open, mode, key);
    const Fight ended = *found;
    open.erase(found);
    if (ended.isGivenBack && ended.price == CONTENT_PRICE_TYPE::RAID)
        owedRaids += ended.paid;
    else if (ended.isGivenBack)
        player.OweTickets(ended.price, ended.paid);
    TakeOwedRaids(player);
    return ended;
}

void Fight::TakeOwed(Player& player) {
    for (const TicketKind& each : TICKETS) player.TakeOwedTickets(each.kind);
    TakeOwedRaids(player);
}

void Fight::GiveBackUnheard(Player& player) {
    const AccountFile* file = player.server.accounts->Find(player.Id());
    if (!file || !file->session || file->session->unheard.empty()) return;
    auto latestFirst = player.notes.Page<Fights>().open | std::views::reverse;
    const auto fight = std::ranges::find(latestFirst, file->session->unheard, &Fight::paidBy);
    if (fight == latestFirst.end() || fight->isGivenBack) return;
    const bool isRaid = fight->price == CONTENT_PRICE_TYPE::RAID;
    if (!Global::Utils().IsToday(fight->paidAt)) {  // a new day has brought new fights, and new tickets
        if (isRaid) return;
        if (Table::Reader().ContentPrice[static_cast<int>(fight->price)].RecoverTime() == 0) fight->paid = fight->extra;
    }
    fight->isGivenBack = true;
    if (isRaid)
        GuildRaids::CountFight(player, -fight->paid);
    else
        player.GiveTicketsBack(fight->price, fight->paid, fight->extra);
}

int64_t Fight::SecondsUntold(const std::string& api) {
    if (api == RaidBossBegin::Req::Api) return Table::ConstInt("Raid_Char_Enter_Time");
    return api == KingdomRetry::Req::Api ? Table::ConstInt("Kingdom_Continue_Time") : 0;
}

}  // namespace Practice
