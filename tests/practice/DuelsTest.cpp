// Duels as the server sees them: the party, the opponents, and what the day's league pays.
#include <set>

#include "model/rules/UntoldFights.h"
#include "net/operations/Mail.h"
#include "net/operations/PvPMatches.h"
#include "practice/account/Fight.h"
#include "practice/account/Mailbox.h"
#include "practice/lines/Fellow.h"
#include "practice/society/Standings.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;

TEST_F(ServerTest, EveryRivalBringsHeroesWhoCanFight) {
    // Three heroes are granted for a party of four, because an account has 1001 from the start.
    Arrange([](Player& player) {
        for (const int hero : {1003, 1006, 1007}) player.Grant(REWARD_TYPE::CHARACTER, 1, hero);
        player.account->pvp->team = {1001, 1003, 1006, 1007};
        player.Tickets(CONTENT_PRICE_TYPE::PVP)->AddTicket(200);
    });
    std::set<int64_t> met;
    // Opponents are drawn, so the same one may come up again; 200 matches is the limit for meeting
    // them all. If it runs out, the comparison after the loop fails. None of these duels is
    // reported, and the next may begin all the same.
    for (int match = 0; match < 200 && met.size() < Standings::Rivals({}).size(); ++match) {
        const int64_t rival = Ask<PvPNextGet>()->uid;
        const auto start = Ask<PvPGameStart>(Make<PvPGameStart::Req>(rival));
        ASSERT_EQ(start->result, "success") << rival;
        EXPECT_EQ(start->account->pvp->team.size(), 4u);
        // The reply must hold the data of each hero in the rival's team, since a team is only a
        // list of ids.
        for (const int hero : start->account->pvp->team) EXPECT_TRUE(start->account->characters.Contains(hero)) << hero;
        met.insert(rival);
    }
    EXPECT_EQ(met.size(), Standings::Rivals({}).size());
}

TEST_F(ServerTest, AFightIsReportedOnceWithItsOwnKey) {
    // Each mode has one running fight of its own. The second PVP fight replaces the first, while
    // the dungeon's fight goes on beside them and can still be ended last.
    server.Edit([](Player& player) {
        const std::string late = Fight::Begin(player, GAME_MODE::DUNGEON, 7);
        const std::string untold = Fight::Begin(player, GAME_MODE::PVP, 8);
        const std::string key = Fight::Begin(player, GAME_MODE::PVP, 9);
        EXPECT_THROW(Fight::End(player, GAME_MODE::PVP, untold), Refusal) << "the next one has begun";
        EXPECT_THROW(Fight::End(player, GAME_MODE::DUNGEON, key), Refusal);
        // Of only looks the fight up, so the key is still good for End. Nor did trying it with the
        // wrong mode just before use it up.
        EXPECT_EQ(Fight::Of(player, GAME_MODE::PVP, key).subject, 9);
        EXPECT_EQ(Fight::End(player, GAME_MODE::PVP, key).subject, 9);
        for (const std::string& used : {key, std::string()})
            EXPECT_THROW(Fight::End(player, GAME_MODE::PVP, used), Refusal);
        EXPECT_THROW(Fight::End(player, GAME_MODE::NONE, ""), Refusal);
        EXPECT_EQ(Fight::End(player, GAME_MODE::DUNGEON, late).subject, 7) << "after a fight elsewhere";
    });
}

struct DuelsTest : ServerTest {
    // Edit works on the player who asked last, here the one who signed in with the fixture.
    // TwoPlayersMeet calls JoinLeague again for the second player.
    DuelsTest() { server.Edit(JoinLeague); }

    static void JoinLeague(Player& player) {
        player.Grant(REWARD_TYPE::CHARACTER, 1, 1002);
        player.account->partyLv = 3;
        player.account->pvp->league = 1;
        player.account->pvp->team = {1001};
    }
    // Takes `next` from the request's own constructor, so the tests need not know how it is made
    // from a uid.
    static std::string Next(int64_t uid) { return PvPGameStart::Req(uid).next; }
    // Sends nothing but `next`. The doubled braces are Format's way to write a single one, so only
    // {0} is filled in.
    static Ref<PvPGameStartAck> Start(int64_t uid) {
        return Ask<PvPGameStart>(Text::Format(R"({{"next": "{0}"}})", Next(uid)));
    }
    // Reports one hero on each side, 1001 and 1003, with what is left of them as text. "100"
    // against "0" is a win, result 1.
    static Ref<PvPGameEnd::Ack> Report(const std::string& key, const std::string& player, const std::string& opponent) {
        return Ask<PvPGameEnd>(
            Text::Format(R"({{"gameKey": "{0}", "player": {{"1001": "{1}"}}, "opponent": {{"1003": "{2}"}}}})", key,
                         player, opponent));
    }
};

TEST_F(DuelsTest, WhoMayBeInTheParty) {
    // The entries of a braced list are evaluated from left to right, so the requests go out in
    // this order. The last one sets the party, and the account then shows its heroes in the order
    // sent.
    Check({{Result<PvPTeamSet>(R"({"team": []})"), "__invalid_request"},
           {Result<PvPTeamSet>(R"({"team": [1001, 1001]})"), "__invalid_request"},
           {Result<PvPTeamSet>(R"({"team": [1009]})"), NOT_OWNED},
           {Result<PvPTeamSet>(R"({"team": [1002, 1001]})"), "success"}});
    EXPECT_EQ(FetchAccount()->pvp->team, (std::vector{1002, 1001}));
}

TEST_F(DuelsTest, EachDuelTakesATicketAndIsToldOnce) {
    const auto offer = Ask<PvPNextGet>();
    EXPECT_EQ(Start(offer->uid + 1)->result, "__invalid_request") << "not the one who was offered";
    const auto match = Start(offer->uid);
    // Five tickets at the start, less one. The refused attempt before took none.
    EXPECT_EQ(match->ticket->Count(), 4);
    // A party of one meets one hero, as a party of four meets four in the first test.
    EXPECT_EQ(match->account->pvp->team.size(), 1);
    // The offer was used up by the start, so it cannot begin a second duel.
    EXPECT_EQ(Start(offer->uid)->result, "__invalid_request");

    const auto won = Report(match->gameKey, "100", "0");
    EXPECT_EQ(won->pvpResult, 1);
    EXPECT_EQ(won->pvp->points, 12);
    // A smaller ranking is a better one, so a win may not raise it.
    EXPECT_LE(won->ranking, match->ranking);
    EXPECT_EQ(Report(match->gameKey, "100", "0")->result, "__invalid_request");
    // With nobody left on either side, the own side has lost: result 2. In the next report both
    // sides still stand, and that is result 3.
    EXPECT_EQ(Report(Start(Ask<PvPNextGet>()->uid)->gameKey, "0", "0")->pvpResult, 2);
    EXPECT_EQ(Report(Start(Ask<PvPNextGet>()->uid)->gameKey, "9", "1")->pvpResult, 3);

    // Without a ticket, already the search for an opponent is refused, not just the start.
    server.Edit([](Player& player) { player.account->pvpTicket->_c = 0; });
    EXPECT_EQ(Result<PvPNextGet>("{}"), "__not_enough_item_count");
}

TEST_F(DuelsTest, NobodyWinsByLeaving) {
    // Each character is what is left of the hero at that place, so "90" is one hero standing and
    // one fallen. On leaving, "99" against "90" is ahead but gets result 3 and no points; "90"
    // against "99" is behind and loses 6; only "00" on the other side makes it a win with 12.
    const struct {
        std::string own, other;
        int result, points;
    } cases[] = {{"99", "90", 3, 0}, {"99", "99", 3, 0}, {"90", "99", 2, -6}, {"90", "00", 1, 12}};
    for (const auto& c : cases) {
        // Every case starts from 50 points, which leaves room for a loss of 6 and keeps one case
        // from changing the next.
        Arrange([](Player& player) { player.account->pvp->points = 50; });
        const auto report = Make<PvPGameEnd::Req>();
        report->gameKey = Start(Ask<PvPNextGet>()->uid)->gameKey;
        report->timeout = 1;
        for (int place = 0; place < 2; ++place) {
            // The inner braces make a text of this one character.
            report->player.Add(place, {c.own[place]});
            report->opponent.Add(place, {c.other[place]});
        }
        const auto left = Ask<PvPGameEnd>(report);
        EXPECT_EQ(std::pair(left->pvpResult, left->point), std::pair(c.result, c.points)) << c.own << c.other;
    }
}

TEST_F(DuelsTest, ADuelThatWasNeverReportedHasPaidForTheNext) {
    const auto start = [] { return Start(Ask<PvPNextGet>()->uid); };
    server.mischief.Plan("_pvp_game_start", Trick::DROP, 4);
    start();
    const auto match = start();
    // Two starts have taken one ticket of five: no report came between them, so the second is not
    // charged. After a reported duel the next start pays again, which leaves 3.
    EXPECT_EQ(match->ticket->Count(), 4);
    EXPECT_EQ(Report(match->gameKey, "100", "0")->result, "success");
    EXPECT_EQ(start()->ticket->Count(), 3);
}

TEST_F(DuelsTest, ALateReportWaits) {
    auto& untold = App::Data::UntoldFights::Inst();
    const auto tell = [&](const Ref<PvPGameEnd::Req>& report) {
        untold.Tell<PvPGameEnd>(report, nullptr, App::Net::SILENTLY, {.mayGetLost = true});
        Settle();
    };
    // The opponent's side stays empty, so nobody is left standing there and the report counts as a
    // win.
    const auto report = Make<PvPGameEnd::Req>();
    report->gameKey = Start(Ask<PvPNextGet>()->uid)->gameKey;
    report->player.Add(1001, "100");
    server.mischief.Plan("_pvp_game_end", Trick::IGNORE, 4);
    tell(report);
    // Sends what was kept from the failed attempt; the loop's `report` hides the one above.
    // Afterwards nothing may be waiting, and the win must have been counted once.
    for (const auto& report : untold.Waiting<PvPGameEnd>()) tell(report);
    EXPECT_FALSE(untold.Has<PvPGameEnd>());
    EXPECT_EQ(FetchAccount()->pvp->win, 1);
}

TEST_F(DuelsTest, TwoPlayersMeet) {
    // Building the Fellow makes the second player the last one who asked, so the Edit below is
    // about them and not about the fixture's player.
    Fellow other(server);
    server.Edit([](Player& player) {
        JoinLeague(player);
        player.account->nick = "Thistle";
    });
    other.Ask<PvPTeamSet>(R"({"team": [1002]})");  // now others know of them
    // Opponents are drawn, so the search is repeated. It stops at the very offer with this uid,
    // which leaves that offer open for the Start that follows.
    const auto meets = [](auto ask, int64_t uid) {
        for (int search = 0; search < 200; ++search)
            if (ask() == uid) return true;
        return false;
    };
    ASSERT_TRUE(meets([] { return Ask<PvPNextGet>()->uid; }, other.uid));
    const auto match = Start(other.uid);
    EXPECT_EQ(match->account->nick, "Thistle");
    EXPECT_EQ(match->account->pvp->team, std::vector{1002});
    EXPECT_TRUE(match->account->characters.Contains(1002));
    EXPECT_TRUE(meets([&] { return other.Ask<PvPNextGet>()->uid; }, std::stoll(account->uid)));
}

TEST_F(DuelsTest, TheLeaguePaysWhoeverHasFought) {
    const int place = Report(Start(Ask<PvPNextGet>()->uid)->gameKey, "100", "0")->ranking;
    // 42,620 seconds lead into the break in which the league is closed, and another 600 at the end
    // of the test lead out of it.
    server.MoveClock(11 * 3600 + 50 * 60 + 20);
    Loop::Run(1);
    EXPECT_EQ(Result<PvPNextGet>("{}"), "__pvp_closed");
    server.Edit([&](Player& player) {
        const auto& mails = player.notes.Page<Mailbox>().mails;
        // Ends the lambda if there is no mail, before mails[0] is touched; the test itself goes
        // on.
        ASSERT_EQ(mails.size(), 1);
        EXPECT_EQ(mails[0]->body, Text::Format(R"({{"league":"1","ranking":"{0}"}})", place));
        EXPECT_GE(mails[0]->items.size(), 2);
        EXPECT_EQ(player.account->pvp->win, 0);
        EXPECT_EQ(player.account->pvp->points, 12) << "they stay";
    });
    server.MoveClock(600);
    EXPECT_EQ(Result<PvPNextGet>("{}"), "success");
}

TEST_F(DuelsTest, WhoeverStaysAwayIsInTheNextLeagueWithoutResults) {
    Report(Start(Ask<PvPNextGet>()->uid)->gameKey, "100", "0");
    server.Edit([](Player& player) { player.account->partyLv = 10; });
    // The last request of this player. After it, a day passes in which they do not ask for
    // anything.
    Ask<InBoxList>();
    server.MoveClock(86400);
    // Somebody else is the first to ask on the new day, so the change of the league must also
    // cover those who are away.
    Fellow(server).Ask<InBoxList>();
    server.Edit([&](Player& player) {
        // `player` is now the Fellow, so the absent one is looked up by uid in the standings of
        // the world.
        const Standing& away = player.world.Read<Standings>().Of(std::stoll(account->uid));
        // The party's level of 10 puts them in league 8 instead of 1. The 12 points stay, and the
        // win is back at 0.
        EXPECT_EQ(std::tuple(away.league, away.points, away.win), std::tuple(8, 12, 0));
    });
}

TEST_F(DuelsTest, TenTicketsCostWhatTheScreenSays) {
    server.Edit([](Player& player) { player.SetBalance(ASSET::DIAMOND, 700); });
    const auto ten = Ask<PvPTicketBuy>(R"({"count": 10})");
    // 700 - 640 = 60, so the ten cost 640 together; the tickets go from 5 to 15.
    EXPECT_EQ(ten->remain->value, "60");
    EXPECT_EQ(ten->ticket->_c, 15);
    EXPECT_EQ(Result<PvPTicketBuy>("{}"), "__not_enough_item_count") << "the eleventh costs 100";
}

}  // namespace
