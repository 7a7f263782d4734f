// The opponent of a duel.
#include "core/enums/BATTLE_PET.h"
#include "net/operations/PvPMatches.h"
#include "practice/Handler.h"
#include "practice/account/Fight.h"
#include "practice/society/Standings.h"
#include "tables/rows/CCharacter.h"

namespace Practice {
namespace {

struct DuelNotes {
    static constexpr const char* PAGE = "duel";

    int64_t offered = 0;  // the next opponent
    FIELDS(offered);
};

// All but battle pets, which fight for nobody else.
std::vector<int> Fighters() {
    std::vector<int> fighters;
    for (const auto [idx, row] : Table::Reader().Character)
        if (row.UnitType() != static_cast<int>(BATTLE_PET::UNIT_TYPE)) fighters.push_back(idx);
    return fighters;
}

// A rival brings as many heroes as the player's team has, of the same grades and levels.
Ref<Account> AccountOf(const Standing& standing, Player& player) {
    Player rival(player.server, standing.uid, "null");
    Account& account = *rival.account;
    account.nick = standing.nick;
    account.partyLv = player.account->partyLv;
    account.pvp->league = player.account->pvp->league;
    account.pvp->points = standing.points;

    const std::vector<int> heroes = Fighters();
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
    ack.gameKey = Fight::Begin(player, GAME_MODE::PVP, rival.uid);
    ack.ttl = Now() + Table::ConstInt("PvP_Time_Delay");
    ack.ticket = player.account->pvpTicket;
}

}  // namespace Practice
