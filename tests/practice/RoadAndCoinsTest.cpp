/*
 * Plays lucky coin tosses, stage chests and presents of the road against a practice server, and
 * checks both the answers and what is left in the account. A toss is first only shown by
 * UseLuckyCoin and reaches the account's list through ConfirmLuckyCoin, so the order of these two
 * requests matters. The coin tests share a fixture that sets level, coins and diamonds, while the
 * others set stages or count returns directly instead of playing them.
 */
#include <gmock/gmock.h>

#include "net/operations/Events.h"
#include "net/operations/Mail.h"
#include "net/operations/Returns.h"
#include "net/operations/Stages.h"
#include "practice/account/Calendar.h"
#include "practice/account/Road.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;
using testing::ElementsAre;

class LuckyCoinTest : public ServerTest {
protected:
    LuckyCoinTest() {
        Arrange([](Player& player) {
            player.account->partyLv = 3;  // two coins
            player.account->luckyCoin->coins = {1, 0, 0};
            player.SetBalance(ASSET::DIAMOND, 240);
        });
    }
    static std::vector<int> Shown(const char* members = "{}") {
        return Ask<UseLuckyCoin>(members)->luckyCoin->passiveIdList;
    }
    static constexpr char RETRY[] = R"({"retry": true})";
};

TEST_F(LuckyCoinTest, ATossLiesThereUntilItIsChosen) {
    EXPECT_EQ(Result<ConfirmLuckyCoin>("{}"), INVALID) << "nothing was tossed";
    EXPECT_EQ(Result<UseLuckyCoin>(RETRY), INVALID);
    const std::vector<int> first = Shown();
    // A second plain request shows the same toss again, so asking repeatedly can't be used to get
    // a better one for nothing.
    EXPECT_EQ(Shown(), first);
    EXPECT_TRUE(FetchAccount()->luckyCoin->passiveIdList.empty());
    EXPECT_EQ(Ask<ConfirmLuckyCoin>()->luckyCoin->passiveIdList, first);
    // One confirmation takes the coins from {1, 0, 0} to {2, 1, 0}; the third stays closed at this
    // party level.
    EXPECT_THAT(FetchAccount()->luckyCoin->coins, ElementsAre(2, 1, 0));
    EXPECT_EQ(Shown().size(), 2u);
    Ask<ConfirmLuckyCoin>();
    EXPECT_EQ(Result<UseLuckyCoin>("{}"), NOT_OWNED) << "the third opens later";
}

TEST_F(LuckyCoinTest, ATossThatWasPaidForLiesThereInTheNextRun) {
    Arrange([](Player& player) { player.account->nowMax = player.account->maxLv = 100; });
    Shown();
    // A paid retry replaces the toss that was shown. That result has to outlast both the return
    // and the start of the next run, and can still be confirmed there.
    const std::vector<int> paid = Shown(RETRY);
    EXPECT_EQ(Result<GameReborn>(R"({"reward": "500"})"), "success");
    EXPECT_EQ(Result<MapIn>(R"({"mapID": 1, "joins": [1001]})"), "success");
    EXPECT_EQ(Shown(), paid);
    EXPECT_EQ(Ask<ConfirmLuckyCoin>()->luckyCoin->passiveIdList, paid);
}

TEST_F(LuckyCoinTest, AnotherTossCostsMoreUpToALimitAndNothingWhileTheEventRuns) {
    const auto held = [this] {
        double diamonds = 0;
        server.Edit([&](Player& player) { diamonds = player.Balance(ASSET::DIAMOND).ToDouble(); });
        return diamonds;
    };
    // Gives the diamonds that a retry took, or -1 when it was refused. A price of 0 is thus
    // different from a refusal, which the last check relies on.
    const auto pay = [&] {
        const double before = held();
        return Result<UseLuckyCoin>(RETRY) == "success" ? before - held() : -1;
    };
    Shown();
    // The six retries cost 200 of the 240 diamonds, so the next one at 50 fails with 40 left. A
    // plain request then brings the price back to 10.
    for (const int price : {10, 20, 30, 40, 50, 50}) EXPECT_EQ(pay(), price);
    EXPECT_EQ(pay(), -1) << "40 are left";
    Shown();
    EXPECT_EQ(pay(), 10) << "the prices begin anew";

    server.Edit([](Player& player) {
        const auto clover = Make<EventItem>();
        clover->idx = 1;
        clover->category = 3;
        clover->value = 8;
        clover->end = Now() + 60;
        player.world.Page<EventNotes>().Announce(clover);
    });
    EXPECT_EQ(pay(), 0);
}

TEST_F(ServerTest, AfterTheLastRunOfADayThatHasChestsTheNextDaysFirstHasThemToo) {
    const auto chests = [] { return Ask<MapIn>(R"({"mapID": 1, "joins": [1001]})")->stageReward.value().Size(); };
    for (int run = 0; run < 4; ++run) {
        EXPECT_GT(chests(), 20u);
        Arrange([](Player& player) { player.account->nowMax = player.account->maxLv = 100; });
        // The doubled braces come out as single ones after formatting. The number sent as reborn
        // counts the returns made so far, from 0 to 3.
        Ask<GameReborn>(Text::Format(R"({{"reward": "500", "reborn": {0}}})", run).c_str());
    }
    // Four runs of a day bring more than 20 entries and the fifth fewer. The next day the count
    // starts over, although that fifth run was never ended by a return.
    EXPECT_LT(chests(), 20u);
    server.MoveClock(86400);
    EXPECT_GT(chests(), 20u);
}

TEST_F(ServerTest, APresentOfTheRoadNeedsItsStageAndAReturnSince) {
    const char* story = R"({"mapId": 1})";
    const auto comeHomeFrom = [this](int stage) {
        Arrange([stage](Player& player) { player.notes.Page<Road::Notes>().CountReturn(STORY_MAP, stage); });
    };
    Arrange([](Player& player) { player.account->maxLv = 300; });
    EXPECT_EQ(Result<StartDashSet>(story), "__not_existed_reward") << "not been home since";
    comeHomeFrom(70);
    // A return pays for one present only: box 503 after stage 70, then a refusal until the return
    // from stage 300 brings box 104. Step 2 counts both.
    EXPECT_EQ(Ask<StartDashSet>(story)->boxID, 503);
    EXPECT_EQ(Result<StartDashSet>(story), "__not_existed_reward");
    comeHomeFrom(300);
    EXPECT_EQ(Ask<StartDashSet>(story)->boxID, 104);
    EXPECT_EQ(FetchAccount()->startDash[1]->step, 2);
    EXPECT_EQ(Result<StartDashSet>(R"({"mapId": 2})"), "__not_existed_reward");
}

}  // namespace
