#include "net/operations/Events.h"

#include <gtest/gtest.h>

#include "practice/account/Attendance.h"
#include "practice/account/Mailbox.h"
#include "tables/lookups/AttendEventMap.h"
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
    NextDay(3);
    EXPECT_EQ(Day(), std::tuple(100, 1, 0));
    for (int day = 1; day <= 7; ++day) {
        EXPECT_EQ(Day(), std::tuple(100, day, 0));
        const auto present = Ask<AttendJoin>();
        EXPECT_EQ(present->rewards.size(), 3u) << "day " << day;
        EXPECT_EQ(Result<AttendJoin>("{}"), "__not_existed_reward");
        EXPECT_EQ(Draw(false), "__not_existed_reward");
        EXPECT_EQ(Day(), std::tuple(100, day, 1));
        NextDay();
    }
    EXPECT_EQ(Day(), std::tuple(1, 1, 0));
    Ask<AttendJoin>();
    const auto gift = [] { return std::pair{Ask<EventJoin>()->accountState, Result<GetRewardForAccountState>("{}")}; };
    EXPECT_EQ(gift(), std::pair(ACCOUNT_STATE::NEW_USER, std::string("success"))) << "it has waited";
    EXPECT_EQ(gift(), std::pair(ACCOUNT_STATE::NORMAL, std::string("__not_existed_reward")));

    for (const int taken : {1, 7, 7}) {
        NextDay(14);
        EXPECT_EQ(Day(), std::tuple(110, 1, 0)) << "away for two weeks";
        for (int day = 1; day <= taken; ++day, NextDay()) Ask<AttendJoin>();
    }
    EXPECT_EQ(Day(), std::tuple(1, 2, 0)) << "where it was left";
}

TEST_F(AttendanceTest, GiftsOfWelcomesThatWereIgnoredAddUp) {
    for (int absence = 0; absence < 3; ++absence) {
        NextDay(14);
        Day();
    }
    for (const auto state : {ACCOUNT_STATE::RETURN_USER, ACCOUNT_STATE::RETURN_USER, ACCOUNT_STATE::RETURN_USER,
                             ACCOUNT_STATE::NEW_USER}) {
        EXPECT_EQ(Ask<EventJoin>()->accountState, state);
        EXPECT_EQ(Result<GetRewardForAccountState>("{}"), "success");
    }
    EXPECT_EQ(Result<GetRewardForAccountState>("{}"), "__not_existed_reward");
}

TEST_F(AttendanceTest, ADrawWaitsWithItsDay) {
    const auto everybody = [](Player& player) { player.account->accountState = ACCOUNT_STATE::NORMAL; };
    Arrange([](Player& player) { player.SetBalance(ASSET::DIAMOND, 60); });
    Arrange(everybody);
    const auto bought = Ask<AttendReset>()->attend;
    for (const int days : {1, 14, 1}) {  // in the middle, a welcome back
        NextDay(days);
        if (days == 14) Arrange(everybody);
        const auto today = Ask<EventJoin>()->attend;
        EXPECT_EQ(std::tie(today->group, today->rewards), std::tie(bought->group, bought->rewards));
        EXPECT_EQ(today->reset, 0) << "and the price of another is the day's first";
    }
}

TEST_F(AttendanceTest, ADrawThatWasPaidForOnAnOlderServerRaisesNoLaterPrice) {
    Arrange([](Player& player) { player.SetBalance(ASSET::DIAMOND, 60); });
    const auto bought = Ask<AttendReset>()->attend;
    Arrange([&](Player& player) {
        auto& page = player.notes.Page<Attendance>();
        page.untaken.Set(bought->group, bought);
        page.day = 0;
    });
    const auto today = Ask<EventJoin>()->attend;
    EXPECT_EQ(std::pair(today->rewards, today->reset), std::pair(bought->rewards, 0));
}

TEST_F(AttendanceTest, ANewcomersDaysGoOnAfterThoseOfTheWelcomeBack) {
    Ask<AttendJoin>();
    NextDay();
    const auto drawn = Ask<AttendReset>(R"({"useAds": true})")->attend;
    NextDay(14);
    for (int day = 1; day <= 7; ++day, NextDay()) Ask<AttendJoin>();
    const auto join = Ask<EventJoin>();
    EXPECT_EQ(std::tie(join->attend->group, join->attend->dayNum, join->attend->rewards),
              std::tie(drawn->group, drawn->dayNum, drawn->rewards));
    for (const auto gift : {ACCOUNT_STATE::RETURN_USER, ACCOUNT_STATE::NEW_USER}) {
        EXPECT_EQ(Ask<EventJoin>()->accountState, gift);
        EXPECT_EQ(Result<GetRewardForAccountState>("{}"), "success");
    }
    EXPECT_TRUE(Ask<EventJoin>()->accountStateRewarded);
    for (int day = 2; day <= 7; ++day, NextDay()) Ask<AttendJoin>();
    EXPECT_EQ(Day(), std::tuple(1, 1, 0));
}

TEST_F(AttendanceTest, APaidDrawOfAWelcomeThatNeverComesAgainIsSentByMail) {
    Arrange([](Player& player) { player.SetBalance(ASSET::DIAMOND, 60); });
    NextDay(14);
    for (const size_t mails : {1, 2}) {
        Ask<AttendJoin>();
        NextDay();
        const auto drawn = Ask<AttendReset>()->attend;
        NextDay(14);
        Ask<EventJoin>();
        Arrange([&](Player& player) {
            const auto& mailbox = player.notes.Page<Mailbox>();
            ASSERT_EQ(mailbox.mails.size(), mails);
            const auto row = Table::GenData().AttendEvent.GetList(drawn->group, 2)->at(0);
            EXPECT_EQ(mailbox.mails.back()->items.at(0)->count, row.RewardCount() * drawn->rewards.at(0));
        });
        NextDay(14);
        EXPECT_EQ(Day(), std::tuple(110, 1, 0));
    }
}

TEST_F(AttendanceTest, EveryDayOfEverybodyCanBePaidOut) {
    Arrange([](Player& player) { player.account->accountState = ACCOUNT_STATE::NORMAL; });
    for (int day = 1; day <= 28; ++day, NextDay()) ASSERT_EQ(Ask<AttendJoin>()->rewards.size(), 3u) << "day " << day;
    EXPECT_EQ(Day(), std::tuple(1, 1, 0));
}

TEST_F(AttendanceTest, AnotherDrawCostsMoreEachTimeOrOneOfTheDaysVideos) {
    Arrange([](Player& player) { player.SetBalance(ASSET::DIAMOND, 60); });
    const auto drawn = Ask<AttendReset>();
    EXPECT_EQ(std::tuple(drawn->attend->reset, drawn->remain->cost, drawn->remain->value), std::tuple(1, "10", "50"));
    EXPECT_EQ(Draw(false), "success");
    EXPECT_EQ(Draw(false), "success");
    EXPECT_EQ(Draw(false), NOT_ENOUGH);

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
