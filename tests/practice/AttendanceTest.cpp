/*
 * Checks the daily attendance rewards by moving the server's clock and asking again which day is
 * due. A day is described by its group, its number and whether it has been taken, as Day() returns
 * them. AttendJoin takes the day's rewards, while AttendReset draws them anew for diamonds or a
 * video.
 */
#include "net/operations/Events.h"

#include <gtest/gtest.h>

#include "net/operations/Mail.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;

class AttendanceTest : public ServerTest {
protected:
    void NextDay(int days = 1) { server.MoveClock(days * 86400.0); }
    static std::tuple<int, int, int> Day() {
        const auto attend = Ask<EventJoin>()->attend;
        return {attend->group, attend->dayNum, attend->isReward};
    }
    static std::string Draw(bool useAds) {
        return Result<AttendReset>(useAds ? R"({"useAds": true})" : R"({"useAds": false})");
    }
};

TEST_F(AttendanceTest, AMissedDayWaitsAndTheWelcomeEndsWithItsLastDay) {
    EXPECT_EQ(Day(), std::tuple(100, 1, 0));
    // Three days without taking anything leave day 1 due: the count goes by days taken, not by the
    // calendar.
    NextDay(3);
    EXPECT_EQ(Day(), std::tuple(100, 1, 0));
    for (int day = 1; day <= 7; ++day) {
        EXPECT_EQ(Day(), std::tuple(100, day, 0));
        const auto present = Ask<AttendJoin>();
        EXPECT_EQ(present->rewards.size(), 3u) << "day " << day;
        EXPECT_EQ(Result<AttendJoin>("{}"), "__not_existed_reward");
        // Once the day is taken, there is nothing left to draw again.
        EXPECT_EQ(Draw(false), "__not_existed_reward");
        EXPECT_EQ(Day(), std::tuple(100, day, 1));
        NextDay();
    }
    EXPECT_EQ(Day(), std::tuple(1, 1, 0));
    Ask<AttendJoin>();
    // An absence of 14 days opens group 110 at day 1, also when the last such group was left after
    // one day. When its seven days are taken, group 1 goes on at day 2, because its day 1 was
    // taken before the loop.
    for (const int taken : {1, 7, 7}) {
        NextDay(14);
        EXPECT_EQ(Day(), std::tuple(110, 1, 0)) << "away for two weeks";
        for (int day = 1; day <= taken; ++day, NextDay()) Ask<AttendJoin>();
    }
    EXPECT_EQ(Day(), std::tuple(1, 2, 0)) << "where it was left";
}

TEST_F(AttendanceTest, APaidDrawComesByMailAndTheNextDayHasTheFirstPrice) {
    Arrange([](Player& player) { player.SetBalance(ASSET::DIAMOND, 60); });
    // The draw is paid for but never taken with AttendJoin. Unlike a missed day it does not wait:
    // day 2 is due next, the count of draws is back at 0 and the three rewards are in one mail.
    Ask<AttendReset>();
    NextDay();
    EXPECT_EQ(Day(), std::tuple(100, 2, 0));
    EXPECT_EQ(Ask<EventJoin>()->attend->reset, 0);
    const auto mails = Ask<InBoxList>()->iList;
    ASSERT_EQ(mails.size(), 1u);
    EXPECT_EQ(mails.front()->items.size(), 3u);
}

TEST_F(AttendanceTest, EveryDayOfEverybodyCanBePaidOut) {
    Arrange([](Player& player) { player.account->accountState = ACCOUNT_STATE::NORMAL; });
    // After 28 days taken in a row, group 1 begins again at day 1.
    for (int day = 1; day <= 28; ++day, NextDay()) ASSERT_EQ(Ask<AttendJoin>()->rewards.size(), 3u) << "day " << day;
    EXPECT_EQ(Day(), std::tuple(1, 1, 0));
}

TEST_F(AttendanceTest, AnotherDrawCostsMoreEachTimeOrOneOfTheDaysVideos) {
    Arrange([](Player& player) { player.SetBalance(ASSET::DIAMOND, 60); });
    const auto drawn = Ask<AttendReset>();
    EXPECT_EQ(std::tuple(drawn->attend->reset, drawn->remain->cost, drawn->remain->value), std::tuple(1, "10", "50"));
    // The first draw cost 10 and left 50. At a fixed price that would pay for five more, but only
    // two pass, so the price must rise.
    EXPECT_EQ(Draw(false), "success");
    EXPECT_EQ(Draw(false), "success");
    EXPECT_EQ(Draw(false), NOT_ENOUGH);

    // A video leaves the count of paid draws at 3 and uses one of the day's three, so two more
    // pass. The next day all three are back.
    const auto free = Ask<AttendReset>(R"({"useAds": true})");
    EXPECT_EQ(std::tuple(free->limitCount->count, free->limitCount->date, free->attend->reset),
              std::tuple(2, "2027-01-02", 3));
    EXPECT_EQ(Draw(true), "success");
    EXPECT_EQ(Draw(true), "success");
    EXPECT_EQ(Draw(true), NOT_ENOUGH);
    NextDay();
    EXPECT_EQ(FetchAccount()->adLimitCount[101]->count, 3);
}

}  // namespace
