#include "practice/account/Fight.h"

#include "practice/Server.h"
#include "practice/society/Raids.h"

namespace Practice {

FIELDS_OF(Fight, mode, key, subject, begun);
FIELDS_OF(Fights, open);
FIELDS_OF(PaidStart, api, price, count);

std::string Fight::Begin(Player& player, GAME_MODE mode, int64_t subject) {
    std::vector<Fight>& open = player.notes.Page<Fights>().open;
    std::erase_if(open, [mode](const Fight& fight) { return fight.mode == mode; });
    return open.emplace_back(Fight{mode, std::to_string(player.dice.Next()), subject, Now()}).key;
}

const Fight* Fight::Find(Player& player, GAME_MODE mode) {
    const std::vector<Fight>& open = player.notes.Page<Fights>().open;
    const auto found = std::ranges::find(open, mode, &Fight::mode);
    return found == open.end() ? nullptr : &*found;
}

const Fight& Fight::Of(Player& player, GAME_MODE mode, const std::string& key) {
    const Fight* fight = Find(player, mode);
    Require(fight && fight->key == key);
    return *fight;
}

Fight Fight::End(Player& player, GAME_MODE mode, const std::string& key) {
    const Fight ended = Of(player, mode, key);
    std::erase_if(player.notes.Page<Fights>().open, [mode](const Fight& fight) { return fight.mode == mode; });
    return ended;
}

void PaidStart::GiveBackUnheard(Player& player) {
    const AccountFile* file = player.server.accounts->Find(player.Id());
    PaidStart& paid = player.notes.Page<PaidStart>();
    if (paid.count == 0 || !file || !file->session || file->session->askedAgain != paid.api) return;
    const int count = std::exchange(paid.count, 0);
    if (paid.price == CONTENT_PRICE_TYPE::RAID)
        GuildRaids::GiveFightBack(player);
    else
        player.Tickets(paid.price)->AddTicket(count);
}

}  // namespace Practice
