// Duels: the party for them, an opponent, the match, and what the day's league pays.
#include "model/rules/Duels.h"
#include "core/enums/BATTLE_PET.h"
#include "core/json/NJson.h"
#include "model/rules/DailyClose.h"
#include "net/operations/PvPMatches.h"
#include "practice/Handler.h"
#include "practice/Server.h"
#include "practice/account/Fight.h"
#include "practice/account/Mailbox.h"
#include "practice/society/Standings.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CPvPReward.h"

namespace Practice {
namespace {

enum Outcome { WON = 1, LOST = 2, DRAWN = 3 };

struct Prize {
    int points, diamonds, box;
};

constexpr Prize PrizeOf(Outcome outcome) {
    switch (outcome) {
        case WON: return {12, 2, 102};
        case DRAWN: return {3, 1, 101};
        default: return {-6, 1, 101};
    }
}

struct DuelNotes {
    static constexpr const char* PAGE = "duel";

    int64_t offered = 0;  // the next opponent
    int64_t counted = 0;  // when the league is next counted for the player
    FIELDS(offered, counted);
};

// All but battle pets, which fight for nobody else.
std::vector<int> Fighters() {
    std::vector<int> fighters;
    for (const auto [idx, row] : Table::Reader().Character)
        if (row.UnitType() != BATTLE_PET::UNIT_TYPE) fighters.push_back(idx);
    return fighters;
}

// A rival brings as many heroes as the player's team has, of the same grades and levels.
Ref<Account> AccountOfRival(const Standing& standing, Player& player) {
    Player rival(player.server, standing.uid, "null");
    Account& account = *rival.account;
    account.nick = standing.nick;
    account.partyLv = player.account->partyLv;
    account.currentSeal = standing.sealId;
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

Ref<Account> AccountOf(const Standing& standing, Player& player) {
    if (standing.IsRival()) return AccountOfRival(standing, player);
    const AccountFile* file = player.server.accounts->Find(standing.uid);
    Require(file != nullptr);
    const Ref<Account> account = Player(player.server, standing.uid, file->game.json).account;
    account->nick = standing.nick;  // also of somebody without one
    return account;
}

// Rivals fight in all leagues; another player needs a party in this one.
std::vector<int64_t> Opponents(const Player& player) {
    std::vector<int64_t> opponents;
    for (const Standing& one : player.world.Read<Standings>().today)
        if (one.uid != player.Id() && (one.IsRival() || one.league == player.account->pvp->league))
            opponents.push_back(one.uid);
    return opponents;
}

int CountStanding(const StringMap<std::string>& side) {
    return static_cast<int>(std::ranges::count_if(side, [](const auto& member) { return member.second != "0"; }));
}

// The player was called away, or has left the duel.
bool IsBrokenOff(const PvPGameEnd::Req& report) {
    return report.timeout && CountStanding(report.player) > 0 && CountStanding(report.opponent) > 0;
}

// Of two parties that still stand, the larger one has won, but for a player who has left.
Outcome OutcomeOf(const PvPGameEnd::Req& report) {
    const int own = CountStanding(report.player), other = CountStanding(report.opponent);
    if (own == 0 || own < other) return LOST;
    return own == other || IsBrokenOff(report) ? DRAWN : WON;
}

TBL::Data::CPvPReward RewardOf(int league, int place) {
    for (const auto [index, row] : Table::Reader().PvPReward)
        if (row.League() == league && row.RankMin() <= place && place <= row.RankMax()) return row;
    return {};
}

struct LeaguePost {
    std::string league, ranking;
    FIELDS(league, ranking);
};

Ref<InBox> PostOf(const TBL::Data::CPvPReward& row, int place) {
    constexpr int DUEL_LEAGUE = 7;  // a kind of mail whose words the client knows
    auto mail = Make<InBox>();
    mail->category = DUEL_LEAGUE;
    mail->body = Json::Encode(LeaguePost{std::to_string(row.League()), std::to_string(place)});
    const auto add = [&](REWARD_TYPE type, int count, int value = 0) {
        if (count > 0) mail->items.push_back(Make<RewardItem>(static_cast<int>(type), count, value));
    };
    add(REWARD_TYPE::PVP_COIN, row.RewardPvPCoin());
    add(REWARD_TYPE::DIAMOND, row.RewardGem());
    for (int i = 0; i < row.RewardBoxLength(); ++i)
        if (row.RewardBox(i) != 0) add(REWARD_TYPE::ARMS_BOX, row.RewardBoxCount(i), row.RewardBox(i));
    return mail;
}

struct LeagueIsCounted {
    static constexpr const char* NAME = "league_is_counted";
    int64_t time = 0;
    FIELDS(time);
};

// Players who have fought are paid, or still fight; then the next day's league begins, as the client knows by itself.
WHEN_DUE(LeagueIsCounted) {
    if (player.notes.Page<DuelNotes>().counted != due.time) return;
    PvP& own = *player.account->pvp;
    const bool hasFought = own.win + own.lose + own.tie > 0 || Fight::IsOpen(player, GAME_MODE::PVP);
    const int place = hasFought ? Standings::PlaceInLeague(player) : 0;
    if (const auto row = RewardOf(own.league, place)) player.notes.Page<Mailbox>().Deliver(PostOf(row, place));
    own.league = App::Data::LeagueAt(player.account->partyLv);
    own.win = own.lose = own.tie = 0;
}

void PlanPayDay(Player& player) {
    const LocalTime now = Global::Utils().ToLocalTime();
    const int64_t time = Global::CUtils::ToSecs(App::Data::DailyClose::At(now).begin);
    if (time <= Now() || std::exchange(player.notes.Page<DuelNotes>().counted, time) == time) return;
    player.Plan(time, LeagueIsCounted{time});
}

}  // namespace

HANDLE(PvPTeamSet) {
    Require(player.account->pvp->league != 0);
    player.CheckParty(req.team, Table::ConstInt("PvP_CharCount"));
    player.account->pvp->team = req.team;
}

HANDLE(PvPNextGet) {
    Require(!player.account->pvp->team.empty());
    Require(!App::Data::AreDuelsCounted(), "__pvp_closed");
    Require(player.Tickets(CONTENT_PRICE_TYPE::PVP)->Count() > 0, NOT_ENOUGH);
    const std::vector<int64_t> opponents = Opponents(player);
    ack.uid = player.notes.Page<DuelNotes>().offered =
        opponents.at(player.dice.Below(0, static_cast<int>(opponents.size())));
}

HANDLE(PvPGameStart) {
    Require(!App::Data::AreDuelsCounted(), "__pvp_closed");  // the day's league would be counted without it
    DuelNotes& notes = player.notes.Page<DuelNotes>();
    Require(notes.offered != 0 && req.next == PvPGameStart::Req(notes.offered).next);
    const Standing* found = player.world.Read<Standings>().Find(std::exchange(notes.offered, 0));
    Require(found != nullptr, "__pvp_opponent_gone");
    const Standing& opponent = *found;
    ack.account = AccountOf(opponent, player);
    ack.ranking = Standings::PlaceInLeague(player);
    if (!Fight::GiveUp(player, GAME_MODE::PVP)) player.PayTickets(CONTENT_PRICE_TYPE::PVP);
    ack.gameKey = Fight::Begin(player, GAME_MODE::PVP, opponent.uid);
    ack.ttl = Now() + Table::ConstInt("PvP_Time_Delay");
    ack.ticket = player.account->pvpTicket;
    PlanPayDay(player);
}

HANDLE(PvPGameEnd) {
    Fight::End(player, GAME_MODE::PVP, req.gameKey);
    PvP& own = *player.account->pvp;
    const Outcome outcome = OutcomeOf(req);
    const Prize prize = PrizeOf(outcome);
    // One that was still fought when its league was counted has counted there.
    if (player.notes.Read<DuelNotes>().counted > Now())
        ++(outcome == WON ? own.win : outcome == LOST ? own.lose : own.tie);
    ack.pvpResult = outcome;
    ack.point = std::max(IsBrokenOff(req) ? std::min(prize.points, 0) : prize.points, -own.points);
    own.points += ack.point;
    Standings::Arrive(player);

    ack.pvp = player.account->pvp;
    ack.ranking = Standings::PlaceInLeague(player);
    ack.diamond = player.Give(ASSET::DIAMOND, prize.diamonds);
    ack.boxID = prize.box;
    player.GrantBox(prize.box);
    ack.buff = player.GiveSpeed(Table::ConstInt("PvP_Reward_Speedx3_time"));
    player.Did(Deed::PVP_PLAY);
    if (outcome == WON) player.Did(Deed::PVP_VICTORY_COUNT);
}

}  // namespace Practice
