/*
 * Plays a dungeon through the server's requests, from the key that opens it to the rewards of a
 * finished chain of runs. The helpers build on each other: Open pays for the run, Begin starts a
 * stage and gets a game key, Clear hands that key to Report, and Through clears a whole route.
 * Their order matters, since Begin is refused before Open, and a finished chain blocks Open until
 * its rewards are taken.
 */
#include "core/time/LocalTime.h"
#include "net/operations/Dungeons.h"
#include "tables/rows/CDungeonLevelData.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;

constexpr int LIBRARY = 1, ATTIC = 3, PANTRY = 4;  // open always, not on Fridays, and for festivals only

class DungeonsTest : public ServerTest {
protected:
    DungeonsTest() {
        Arrange([](Player& player) {
            player.Tickets(CONTENT_PRICE_TYPE::DUNGEON)->_c = 5;
            player.SetBalance(ASSET::DIAMOND, 1000);
        });
    }

    static std::string Open(int dungeon, int runs = 0) {
        return Result<DungeonLevelUp>(
            Text::Format(R"({{"idx": {0}, "joins": [1001], "continueCnt": {1}}})", dungeon, runs));
    }
    static Ref<DungeonBegin::Ack> Begin(int stage, int level = 1) {
        return Ask<DungeonBegin>(
            Text::Format(R"({{"idx": 1, "stageNo": {0}, "level": {1}, "joins": [1001]}})", stage, level));
    }
    static Ref<DungeonClear::Ack> Report(int stage, const std::string& key) {
        return Ask<DungeonClear>(
            Text::Format(R"({{"gameKey": "{0}", "idx": 1, "clear": {1}, "rage": {{"count": 1}}}})", key, stage));
    }
    static Ref<DungeonClear::Ack> Clear(int stage) { return Report(stage, Begin(stage)->gameKey); }
    static Ref<DungeonClear::Ack> Through() {
        // The first three stages must succeed for the last to be open. The fourth reply is
        // returned unchecked, so that the caller can look at what the end of the route brings.
        for (const int stage : {101, 112, 113}) EXPECT_EQ(Clear(stage)->result, "success") << stage;
        return Clear(114);
    }
};

TEST_F(DungeonsTest, AKeyOpensWhatIsOpenToday) {
    // The refused requests come first and must cost nothing; six runs are more than the five keys.
    // Then two successful ones take a single key, 5 - 1 = 4.
    Check({{Open(ATTIC), "__dungeon_closed"},
           {Open(PANTRY), "__dungeon_closed"},
           {Open(9), INVALID},
           {Open(LIBRARY, 6), NOT_ENOUGH},
           {Open(LIBRARY), "success"},
           {Open(LIBRARY), "success"}});
    EXPECT_EQ(FetchAccount()->dungeonTicket->_c, 4) << "who asks twice has begun one run";
}

TEST_F(DungeonsTest, StagesComeInTheirOrder) {
    EXPECT_EQ(Begin(101)->result, INVALID) << "nothing is paid";
    Open(LIBRARY);
    // Stage 112 is not the first, and level 2 has not been reached yet. The accepted 101 can be
    // begun once more by Clear below, as it has not been cleared.
    Check({{Begin(112)->result, INVALID}, {Begin(101, 2)->result, INVALID}, {Begin(101)->result, "success"}});
    EXPECT_EQ(Result<DungeonClear>(R"({"gameKey": "x", "idx": 1, "clear": 101, "rage": {"count": 0}})"), INVALID);
    EXPECT_EQ(Clear(101)->item->RouteReward().Size(), 3u);
    EXPECT_EQ(Result<DungeonClear>(R"({"idx": 1, "clear": 101, "rage": {"count": 0}})"), INVALID) << "it is over";
    // After 101, neither a stage further on nor the same one again can begin.
    Check({{Begin(113)->result, INVALID}, {Begin(212)->result, INVALID}, {Begin(101)->result, INVALID}});

    const auto promised = FetchAccount()->dungeons[LIBRARY]->RouteReward();
    const auto other = Ask<DungeonReset>(R"({"idx": 1})");
    // A reset rolls another set of rewards of the same size. It does not take back the progress:
    // the last stage is still 101, and the route goes on from there.
    EXPECT_EQ(other->dungeon->RouteReward().Size(), promised.Size());
    EXPECT_EQ(FetchAccount()->dungeons[LIBRARY]->LastStage(), 101);
    EXPECT_EQ(Clear(132)->item->LastStage(), 133);
}

TEST_F(DungeonsTest, AChainWaitsWithItsRewardsUntilTheyAreTakenOnce) {
    EXPECT_EQ(Open(LIBRARY, 3), "success");
    const auto cleared = Through();
    // The last stage of a chain pays nothing at once. Its three runs are kept in continueRwd
    // instead, with one weapon for each.
    EXPECT_EQ(std::tuple(cleared->arm, cleared->boxID, cleared->item->continueCnt), std::tuple(0, 0, 3));
    const std::vector<int> arms = cleared->item->continueRwd->arms;
    ASSERT_EQ(arms.size(), 3u);

    // The locks must leave at least one of the three rows to roll, name no row twice and stay
    // within 0 to 2.
    Check({{Open(LIBRARY), INVALID},
           {Result<DungeonResetReward>(R"({"idx": 1, "locks": [0, 1, 2]})"), INVALID},
           {Result<DungeonResetReward>(R"({"idx": 1, "locks": [0, 0]})"), INVALID},
           {Result<DungeonResetReward>(R"({"idx": 1, "locks": [3]})"), INVALID}});
    // Keeps the rows 2 and 0, given out of order on purpose. Row 1 is not compared, since a new
    // roll may bring the same weapon.
    const auto rolled = Ask<DungeonResetReward>(R"({"idx": 1, "locks": [2, 0]})");
    EXPECT_EQ(rolled->remain[0]->cost, "20") << "the third row";
    EXPECT_EQ(std::tuple(rolled->rewards->arms[0], rolled->rewards->arms[2]), std::tuple(arms[0], arms[2]));

    const auto before = FetchAccount();
    const auto taken = Ask<DungeonRewardGet>(R"({"idx": 1})");
    EXPECT_EQ(taken->rewards->arms, rolled->rewards->arms);
    EXPECT_EQ(taken->dungeon->MaxLevel(), 2);
    // Adds up the copies of all weapons, because which ones were rolled is chance. Three rows of
    // `count` copies each must be added.
    const auto copies = [](const Account& account) {
        int sum = 0;
        for (const auto& [id, weapon] : account.weaponInven) sum += weapon->_c;
        return sum;
    };
    EXPECT_EQ(copies(*FetchAccount()), copies(*before) + 3 * taken->rewards->count);
    // The second attempt to take the rewards is refused, and only then is the dungeon opened
    // again. A key is left for it, since the chain used three of five.
    Check({{Result<DungeonRewardGet>(R"({"idx": 1})"), INVALID}, {Open(LIBRARY), "success"}});
}

}  // namespace
