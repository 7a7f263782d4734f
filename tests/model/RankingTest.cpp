/*
 * Checks the ranking lists that the client downloads and keeps for a while, then duels, a new
 * season and dungeons on the same account. A Get call on the ranking merely queues a job; Download
 * works the queue off and tells how many jobs ran since its last call. Ranks and callbacks are
 * therefore looked at after a Download. Whether a kept list is used again depends on the time,
 * which the tests move by PassDay, SetServerTime or PassRealTime.
 */
#include "model/social/Ranking.h"

#include <gmock/gmock.h>
#include "core/codec/Zlib.h"
#include "model/rules/Duels.h"
#include "model/social/Guild.h"
#include "net/connection/TransQueue.h"
#include "net/operations/PvPMatches.h"
#include "net/records/MineRanking.h"
#include "practice/account/Calendar.h"
#include "practice/society/Standings.h"
#include "tables/Tables.h"
#include "tables/rows/CDungeonData.h"
#include "tests/support/UserTest.h"

namespace {

using namespace App;
using testing::ElementsAre;

class RankingTest : public UserTest {
protected:
    // Works the queue off, and counts its downloads.
    int Download() {
        // Job numbers run on through the queue, so the marker's number less the markers sent so
        // far gives the downloads so far. One list and then the marker: number 2, less 1, is 1
        // download. With nothing new the next marker is number 3, less 2, again 1, and the
        // difference to the last total is 0.
        const uint64_t marker = ++markers;
        int64_t markerId = 0;
        Net::TransQueue::Inst().AddJob(server.address + "/marker",
                                       [&](const Net::JobItem& job, const auto&, const auto&) { markerId = job.tid; });
        EXPECT_TRUE(StepUntil([&] {
            // The queue moves on when Next is called, so it is called at each step until the
            // marker, queued last, has been answered.
            Net::TransQueue::Inst().Next();
            return markerId != 0;
        }));
        const int total = static_cast<int>(markerId - marker);
        return total - std::exchange(downloads, total);
    }
    void PassDay() {
        // Server and client have to move together: the client's time is taken from the server's
        // clock after that has moved, and the Reload then fetches the account of the new day.
        server.MoveClock(LocalTime::secondsPerDay);
        Global::Utils().SetServerTime(server.Now());
        Reload();
    }
    // Enters a dig in the server's standings under a new nick. The Reload brings that nick to the
    // client, where the test looks it up by user.Nick().
    void DigTo(int wave) {
        server.Edit([=](Practice::Player& player) {
            player.account->nick = "Delver";
            Net::MineData shift;
            shift.idx = wave;
            Practice::Standings::Note(player, shift);
        });
        Reload();
    }

    Data::Ranking& ranking = Global::Data::Ranking();
    int markers = 0, downloads = 0;
};

TEST_F(RankingTest, TwentyRowsMakeOneDownload) {
    // Until the list is there the rank reads 0, and the further rows must not queue the same
    // download again.
    for (int row = 0; row < 20; ++row) EXPECT_EQ(ranking.GetMineRank("Marigloam"), 0);
    EXPECT_EQ(Download(), 1);
    EXPECT_EQ(ranking.GetMineRank("Marigloam"), 3);
    // A name that is not in the list also reads 0, and does not cause another download.
    EXPECT_EQ(ranking.GetMineRank("Nobody"), 0);
    EXPECT_EQ(Download(), 0);
}

TEST_F(RankingTest, TodaysListIsNotTomorrowsFinalOne) {
    ranking.GetMineCurrentTop(nullptr);
    EXPECT_EQ(Download(), 1);
    DigTo(99);
    PassDay();
    DigTo(1);
    // The list fetched before the dig to wave 99 cannot hold this player under the new nick. The
    // final list has to be a download of its own, and rank 1 comes from it.
    ranking.GetMineTop();
    EXPECT_EQ(Download(), 1);
    EXPECT_EQ(ranking.GetMineRank(user.Nick()), 1);
}

TEST_F(RankingTest, TheServerPublishesEveryListAndEachIsReusedUntilItsTime) {
    Global::Data::Guild().Season = Practice::CurrentSeason();
    int filled = 0;
    const Data::Ranking::OnRecv count = [&](const auto*, const Ref<Net::AckBase>& list) {
        // A list counts as filled when it reaches down to rank 3. An error or an empty list would
        // leave the count short.
        filled += Text::Contains(Json::Encode(list), "\"ranking\":3");
    };
    const int home = Practice::Standings::ZoneOf("US");
    const auto askAll = [&] {
        ranking.GetPvPTop(0, 1, count);
        ranking.GetUserOreTop(home, count);
        ranking.GetGuildOreTop(125, count);
        ranking.GetCandyUserTop(count);
        ranking.GetCandyGuildTop(count);
        ranking.GetKingdomTop(count);
        ranking.GetMapTop(home, 4, count);
        ranking.GetCavePreviousTop(count);
        return Download();
    };
    EXPECT_EQ(askAll(), 8);
    EXPECT_EQ(askAll(), 0);
    // The second round downloads nothing but still answers its callbacks, so eight lists asked
    // twice make 16.
    EXPECT_EQ(filled, 16);
    Global::Utils().SetServerTime(server.Now() + 301);
    // After 301 seconds seven lists are out of date, while one is kept for longer.
    EXPECT_EQ(askAll(), 7);
}

TEST_F(RankingTest, OddFilesDoNoHarm) {
    // Zone 125 and map 1 in the path are those asked for below. If the client built another path,
    // it would find none of these files.
    const std::string path = "/live/rank/stage/map1/stage.rank.info.global.top100.map1.zone125.261231";
    // One after the other: no file, one that cannot be unpacked, an empty list, and a list with
    // missing nicks, a rank given twice and a negative rank.
    const std::optional<std::string> files[] = {
        std::nullopt, "not a list", Zlib::Zip(R"({"ranker": []})"),
        Zlib::Zip(
            R"({"ranker": [{"ranking": 1}, {"ranking": 2}, {"ranking": 2, "nick": "c"}, {"ranking": -4, "nick": "d"}]})")};
    Lines told;
    for (const auto& file : files) {
        server.content.Publish(path, file);
        ranking.GetMapTop(125, 1,
                          [&](const std::exception* error, const auto&) { told.push_back(error ? "error" : "list"); });
        EXPECT_EQ(Download(), 1);
        if (!file) ranking.GetMapTop(125, 1, nullptr);
        EXPECT_EQ(Download(), 0) << "a missing one is remembered for a minute";
        Time::PassRealTime(60);
    }
    // A missing file counts as an empty list; an unreadable one is told as an error.
    EXPECT_THAT(told, ElementsAre("list", "error", "list", "list"));
    Lines rows;
    for (int row = 0; row < ranking.GetMapRankCount(125, 1); ++row)
        rows.push_back(ranking.GetMapRankInfo(125, 1, row, true)->nick);
    // A row without a nick is named after its place, counted from 0. Equal or negative ranks
    // neither drop a row nor change the order of the file.
    EXPECT_THAT(rows, ElementsAre("unknown User0", "unknown User1", "c", "d"));
    EXPECT_FALSE(ranking.GetMapRankInfo(125, 1, 100, true));
    EXPECT_EQ(ranking.GetMapRankCount(1, 1), 0);
}

TEST_F(RankingTest, ADuelCostsATicketAndBringsARival) {
    Prepare([](Practice::Player& player) { player.account->pvp->team = {1001}; });
    const int tickets = user.PvPTicket()->Count();
    Lines told;
    const auto tell = [&](const std::exception* error) { told.push_back(error ? error->what() : "ok"); };
    user.PvPGameStart(tell);
    user.PvPGetNext(tell);
    Settle();
    // Settle stands in the loop's step, so that one start is answered before the next is sent.
    for (int match = 0; match < 2; ++match, Settle()) user.PvPGameStart(tell);
    // Four requests lead to three answers, the last one a refusal, and one ticket is gone at the
    // end.
    EXPECT_THAT(told, ElementsAre("ok", "ok", "__invalid_request"));
    EXPECT_EQ(user.PvPTicket()->Count(), tickets - 1);
    EXPECT_EQ(user.pvpInfo->account->pvp->team.size(), 1u);
    EXPECT_TRUE(user.pvpInfo->stats);
    TakeErrors();
}

TEST_F(RankingTest, ANewSeasonAndANewDungeonStartFromTheAccount) {
    user.data->partyLv = 99;
    user.PvP()->win = user.PvP()->points = 7;
    user.ResetPvP();
    // The wins start over, but the points are carried into the new season.
    EXPECT_EQ(std::tuple(user.PvP()->league, user.PvP()->win, user.PvP()->points), std::tuple(8, 0, 7));

    for (int hero = 1002; hero <= 1007; ++hero) user.AddPC(hero);
    const int idx = Table::Reader().DungeonData.ValueAt(0).DungeonID();
    // Seven heroes are there by now, and a new dungeon takes the first five.
    EXPECT_THAT(user.GetDungeon(idx)->Joins(), ElementsAre(1001, 1002, 1003, 1004, 1005));
    EXPECT_TRUE(user.GetDungeon(idx) == user.Dungeons()[idx]);
    EXPECT_ANY_THROW(user.GetDungeon(987));
    // The failed request must not leave an empty entry behind, which a later look at the dungeons
    // would take for a real one.
    EXPECT_FALSE(user.Dungeons().Contains(987));
}

}  // namespace
