/*
 * Plays runs in the mine against a practice server and checks answers, tickets, lives and rewards.
 * The helpers of the fixture build the JSON of a request and give back just its result, while Ask
 * is used where the fields of an answer matter. A run goes from Begin through Save to Claim, and
 * its state stays on the server between the calls, so the order of the requests in a test is part
 * of what it checks. Arrange changes the account directly where playing up to that point would
 * take too long.
 */
#include "net/operations/MineDefence.h"

#include <gtest/gtest.h>

#include "core/enums/REWARD_TYPE.h"
#include "net/operations/Mail.h"
#include "net/operations/Shops.h"
#include "practice/account/MineNotes.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;

constexpr char NO_REWARD[] = "__not_existed_reward";

struct MineServerTest : ServerTest {
    MineServerTest() {
        Arrange([](Player& player) {
            for (const int hero : {1002, 1003}) player.Grant(REWARD_TYPE::CHARACTER, 1, hero);
        });
    }

    // A run, and beside it what else a request says.
    static std::string Run(int wave, const std::string& slots = "[]", const std::string& more = "") {
        // The slots go inside "data", but `more` is put behind its closing brace, so it must be
        // empty or begin with a comma.
        return R"({"data": {"firstPlayList": [{"idx": 1001}], "idx": )" + std::to_string(wave) +
               R"(, "playList": [{"idx": 1001}, {"idx": 0}], "holdList": [{"idx": 1002}], "slotList": )" + slots + "}" +
               more + "}";
    }
    // The leading comma lets this be passed to Run as `more`. Claim needs it as the first member
    // of an object and cuts off the comma and the space: Wave(19) becomes {"idx": 19}.
    static std::string Wave(int wave) { return R"(, "idx": )" + std::to_string(wave); }
    static std::string Begin(int wave = 0) { return Result<MineIn>(Run(wave)); }
    // The wave is sent twice, once in the data of the run and once beside it.
    static std::string Save(int wave) { return Result<MineWaveSave>(Run(wave, "[]", Wave(wave))); }
    static std::string Claim(int wave) { return Result<MineReward>("{" + Wave(wave).substr(2) + "}"); }
    // Without diamonds the member is left out altogether instead of being sent as false.
    static std::string Buy(bool useDiamond, const char* slots) {
        return Result<MineObtainItem>(Run(0, slots, useDiamond ? R"(, "useDiamond": true)" : ""));
    }
    static std::string Use(int capsule, const char* slots) {
        return Result<MineUseItem>(Run(0, slots, R"(, "adCapsuleIdx": )" + std::to_string(capsule)));
    }
    // Fetches the account anew at each call, so the count is that of the server at this moment.
    int Tickets() { return FetchAccount()->mineTicket->Count(); }
};

TEST_F(MineServerTest, ARunIsStoredWaveByWaveAndPaidOnce) {
    EXPECT_EQ(Save(1), INVALID) << "no run";
    // The elements of a braced list are evaluated in the order they are written, so the requests
    // go out from top to bottom and each finds what the one before has left. From wave 0 a save of
    // 12 is refused while 9 passes, and from 9 the step of ten to 19 passes too.
    Check({{Begin(), "success"},
           {Claim(0), NO_REWARD},
           {Save(12), INVALID},
           {Save(9), "success"},
           {Save(19), "success"}});
    const auto stored = Ask<MineWaveGet>();
    EXPECT_EQ(std::tuple(stored->data->idx, stored->life, stored->revival), std::tuple(19, 3, 2));
    EXPECT_EQ(Tickets(), 2) << "the reward takes the ticket";

    // The stored wave is 19, so a claim for 20 gets nothing. It doesn't use up the run either: the
    // claim for 19 that follows is still paid.
    EXPECT_EQ(Claim(20), NO_REWARD);
    const auto paid = Ask<MineReward>(R"({"idx": 19})");
    ASSERT_EQ(paid->rewardList.size(), 2) << "a box and a seal for the first ten waves of a Friday";
    EXPECT_EQ(paid->rewardList[1]->type, static_cast<int>(REWARD_TYPE::RED_TRANSSEAL));
    // Beginning and saving left both tickets alone; the claim brings them from 2 to 1.
    EXPECT_EQ(paid->remainTicket->Count(), 1);
    EXPECT_EQ(FetchAccount()->mine->bestWaveRecord, 19);
    // The claim has closed the run, so the same claim is now answered like a save without a run,
    // not with a missing reward.
    EXPECT_EQ(Claim(19), INVALID);
    const auto offered = Ask<MineWaveGet>()->data;
    EXPECT_EQ(std::tuple(offered->idx, offered->firstPlayList.at(0)->idx), std::tuple(0, 1001)) << "for the next run";

    // Only the party level is changed before the second run. Its claim for wave 10 brings four
    // rewards, where the one for wave 19 brought two.
    Arrange([](Player& player) { player.account->partyLv = 60; });
    Check({{Begin(), "success"}, {Save(10), "success"}});
    EXPECT_EQ(Ask<MineReward>(R"({"idx": 10})")->rewardList.size(), 4) << "red and blue karma, too";
}

TEST_F(MineServerTest, WhoMayEnterAndWhere) {
    const auto enter = [](std::string_view team) {
        return Result<MineIn>(R"({"data": {"playList": )" + std::string(team) + "}}");
    };
    // Refused in turn are an empty team, a team with nothing but the empty place 0, a hero the
    // player doesn't have, the same hero twice, and a start at wave 20 before any record is set.
    Check({{enter("[]"), INVALID},
           {enter(R"([{"idx": 0}])"), INVALID},
           {enter(R"([{"idx": 1009}])"), NOT_OWNED},
           {enter(R"([{"idx": 1001}, {"idx": 1001}])"), INVALID},
           {Begin(20), INVALID}});
    // With a record of 40 a run may begin at wave 30 but not at 31. Claiming 30 at once, with no
    // save between, is paid.
    Arrange([](Player& player) { player.account->mine->bestWaveRecord = 40; });
    Check({{Begin(31), INVALID}, {Begin(30), "success"}, {Claim(30), "success"}});
    // Begin takes no ticket, yet it wants to see one: with none left the run is refused at the
    // start.
    Arrange([](Player& player) { player.account->mineTicket->_c = 0; });
    EXPECT_EQ(Begin(), NOT_ENOUGH);
}

TEST_F(MineServerTest, CapsulesLivesAndRevivals) {
    // Each list shows the slots as they stand after the call that sends it. Capsule 8 is first
    // unused and then used, and 9 later takes the second place, which held -100 until then.
    constexpr char LIFE[] = R"([{"idx": 8, "isUse": 0}, {"idx": -100}, {"idx": -100}])",
                   LIFE_USED[] = R"([{"idx": 8, "isUse": 1}, {"idx": -100}, {"idx": -100}])",
                   AND_FEATHER[] = R"([{"idx": 8, "isUse": 1}, {"idx": 9}, {"idx": -100}])",
                   BOTH_USED[] = R"([{"idx": 8, "isUse": 1}, {"idx": 9, "isUse": 1}, {"idx": -100}])";
    EXPECT_EQ(Begin(), "success");
    // A capsule can't be used before it is bought, a purchase must name it in the slots, and one
    // purchase is good for one use.
    Check({{Use(8, LIFE_USED), NOT_OWNED},
           {Buy(true, "[]"), INVALID},
           {Buy(true, LIFE), "success"},
           {Use(8, LIFE_USED), "success"},
           {Use(8, LIFE_USED), NOT_OWNED}});
    EXPECT_EQ(FetchAccount()->_assets.At("2"), "90");
    // A run has 3 lives, and the capsule adds a fourth. The first use therefore answers 3, the
    // fourth 0, and a fifth is refused.
    for (int left = 3; left >= 0; --left) EXPECT_EQ(Ask<MineUseLife>()->life, left);
    EXPECT_EQ(Result<MineUseLife>("{}"), INVALID);

    // The feather's revival takes no ticket.
    Check({{Buy(false, AND_FEATHER), "success"}, {Use(9, BOTH_USED), "success"}});
    const auto first = Ask<MineCharacterRevival>();
    EXPECT_EQ(std::tuple(first->revival, first->remainTicket->Count()), std::tuple(2, 2));
    // From here on each revival costs a ticket: 2 become 1, then 0. The next is refused until
    // TicketBuy has brought a new one.
    EXPECT_EQ(Ask<MineCharacterRevival>()->remainTicket->Count(), 1);
    EXPECT_EQ(Ask<MineCharacterRevival>()->remainTicket->Count(), 0);
    Check({{Result<MineCharacterRevival>("{}"), NOT_ENOUGH},
           {Result<TicketBuy>(R"({"idx": 13, "count": 1})"), "success"},
           {Result<MineCharacterRevival>("{}"), "success"}});
}

TEST_F(MineServerTest, CapsulesOfARunWithoutAWaveLieInTheNext) {
    // Reads the slots back from the server as pairs of index and use, so that a whole list can be
    // compared at once.
    const auto slots = [] {
        std::vector<std::pair<int, int>> found;
        const auto stored = Ask<MineWaveGet>();
        for (const auto& slot : stored->data->slotList) found.emplace_back(slot->idx, slot->isUse);
        return found;
    };
    constexpr char LIFE[] = R"([{"idx": 8, "isUse": 0}, {"idx": -100}])",
                   LIFE_USED[] = R"([{"idx": 8, "isUse": 1}, {"idx": -100}])",
                   BOTH[] = R"([{"idx": 8, "isUse": 1}, {"idx": 7}])";
    // No wave is saved between the two Begins. That is the case under test: 8 was bought and used,
    // 7 bought and not used.
    Check({{Begin(), "success"},
           {Buy(true, LIFE), "success"},
           {Use(8, LIFE_USED), "success"},
           {Buy(true, BOTH), "success"},
           {Begin(), "success"}});
    // Both capsules are back although the second Begin sent an empty slot list, and 8 is unused
    // again.
    EXPECT_EQ(slots(), (std::vector<std::pair<int, int>>{{8, 0}, {7, 0}}));
    // Once a wave has been saved the capsules are spent, and the run after it starts with empty
    // slots.
    Check({{Save(1), "success"}, {Begin(), "success"}});
    EXPECT_TRUE(slots().empty());
}

TEST_F(MineServerTest, YesterdaysPlaceIsRewardedOnceAndMineFeverPaysTheLastRunAgain) {
    Check({{Begin(), "success"}, {Save(10), "success"}, {Claim(10), "success"}});
    // Asks for the reward of wave 10 again, without a new run. Before the purchase 562 is in the
    // history there is none to have.
    const auto again = [] { return Result<MineRewardByTicket>(R"({"idx": 10})"); };
    EXPECT_EQ(again(), NO_REWARD);
    Arrange([](Player& player) {
        const auto fever = Make<App::Net::IAP>(562);
        fever->_d = LocalTime::Parse("2027-02-01 00:00:00");
        player.account->iapHistory.Add(562, fever);
    });
    // The purchase allows one repetition, and the second finds nothing left to pay with. The
    // reward for the ranking isn't there yet, since the day of the run isn't over.
    Check({{again(), "success"}, {again(), NOT_ENOUGH}, {Result<MinRankingReward>("{}"), NO_REWARD}});

    server.MoveClock(86400);
    Check({{Begin(), "success"}, {Save(1), "success"}, {Claim(1), "success"}});  // which changes nothing for yesterday
    EXPECT_EQ(Ask<MineWaveGet>()->rankingReward->isReward, 0);
    const auto ranks = Ask<MineRankingGet>();
    // Today's run reached wave 1, but the previous ranking still shows wave 10 of the day before,
    // with the team that was sent then.
    EXPECT_EQ(ranks->previous->context->idx, 10);
    EXPECT_EQ(ranks->previous->context->playList.size(), 2);
    EXPECT_EQ(Ask<MinRankingReward>()->rewardList.at(0)->count, 15);
    EXPECT_EQ(Result<MinRankingReward>("{}"), NO_REWARD);
    // The clock moves on from where it stands. One day more would make the run to wave 1
    // yesterday's; two days put an empty day between.
    server.MoveClock(2 * 86400);
    EXPECT_EQ(Result<MinRankingReward>("{}"), NO_REWARD) << "nobody was in the mine that day";
    EXPECT_EQ(Ask<MineRankingGet>()->current->ranking, 0) << "nor today";
}

}  // namespace
