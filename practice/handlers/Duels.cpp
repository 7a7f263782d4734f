// The opponent of a duel.
#include "net/operations/PvPMatches.h"
#include "practice/Handler.h"
#include "practice/society/Standings.h"
#include "tables/rows/CCharacter.h"

namespace Practice {
namespace {

struct DuelNotes {
    static constexpr const char* PAGE = "duel";

    int64_t offered = 0;  // the next opponent
    std::string gameKey;  // of the match that was started last
    FIELDS(offered, gameKey);
};

// A rival brings as many heroes as the player's team has, of the same grades and levels.
Ref<Account> AccountOf(const Standing& standing, Player& player) {
    Player rival(player.server, standing.uid, "null");
    Account& account = *rival.account;
    account.nick = standing.nick;
    account.partyLv = player.account->partyLv;
    account.pvp->league = player.account->pvp->league;
    account.pvp->points = standing.points;

    const auto heroes = Table::Reader().Character.Keys();
    size_t next = standing.uid % heroes.size();
    for (const int own : player.account->pvp->team) {
        const int idx = heroes[next++ % heroes.size()];
        if (!account.characters.Contains(idx)) rival.Grant(REWARD_TYPE::CHARACTER, 1, idx);
        rival.Hero(idx)->level.SetValue(player.Hero(own)->level.ToInt());
        rival.Hero(idx)->grade.SetValue(player.Hero(own)->grade.ToInt());
        Player::OpenSkills(*rival.Hero(idx));
        account.pvp->team.push_back(idx);
    }
    return rival.account;
}

}  // namespace

HANDLE(PvPNextGet) {
    Require(!player.account->pvp->team.empty());
    const Standings::List rivals = Standings::Rivals();
    ack.uid = player.notes.Page<DuelNotes>().offered =
        rivals[player.dice.Below(0, static_cast<int>(rivals.size()))].uid;
}

HANDLE(PvPGameStart) {
    DuelNotes& notes = player.notes.Page<DuelNotes>();
    Require(notes.offered != 0 && req.next == PvPGameStart::Req(notes.offered).next);
    player.PayTickets(CONTENT_PRICE_TYPE::PVP);

    const Standing& rival = player.world.Page<Standings>().Of(std::exchange(notes.offered, 0));
    ack.account = AccountOf(rival, player);
    ack.ranking = static_cast<int>(rival.uid - Standing::FIRST_RIVAL) + 1;
    ack.gameKey = notes.gameKey = std::to_string(player.dice.Next());
    ack.ttl = Now() + Table::ConstInt("PvP_Time_Delay");
    ack.ticket = player.account->pvpTicket;
}

}  // namespace Practice
