#include <ctime>

#include "core/time/CUtils.h"
#include "core/time/Culture.h"
#include "engine/base/Time.h"
#include "engine/system/DesktopDevice.h"
#include "tests/support/EngineTest.h"

using ServerClock = EngineTest;

TEST_F(ServerClock, RunsOnBetweenSynchronisationsWithoutJitter) {
    Global::CUtils& clock = Global::Utils();
    Time::PassRealTime(50);
    clock.SetServerTime(1000000);
    Time::PassRealTime(2.5);
    EXPECT_EQ(clock.Secs(), 1000002);

    for (const int64_t ignored : {1000003, 1000001, 0, -5}) clock.SetServerTime(ignored);
    EXPECT_EQ(clock.MSecs(), 1000002500);
    clock.SetServerTime(1000004);
    EXPECT_EQ(clock.MSecs(), 1000004000);

    for (const int64_t olderThanItSeems : {999990, 1000002}) clock.SetServerTime(olderThanItSeems, 20);
    EXPECT_EQ(clock.MSecs(), 1000004000);
    clock.SetServerTime(999990, 10);
    EXPECT_EQ(clock.MSecs(), 1000000000);

    const int64_t before = clock.GameMSecs();
    Time::PassRealTime(100);
    Loop::Step(0.25f);
    EXPECT_EQ(clock.GameMSecs() - before, 250);
}

TEST_F(ServerClock, TheDayTurnsAt15UtcInEveryZoneOfTheMachine) {
    constexpr int64_t turn = 1556895600;  // 2019-05-03 15:00 UTC
    const Device& device = Device::Use<DesktopDevice>();
    for (const auto& [zone, hours] : {std::pair("WEST8", -8), {"EAST-14", 14}, {"UTC0", 0}}) {
        setenv("TZ", zone, 1);
        tzset();
        ASSERT_EQ(device.UtcOffsetSeconds(), hours * 3600);
        Global::Utils().SetServerTime(turn - 60);
        EXPECT_EQ(Global::Utils().ToLocalTime().ToString(), "2019-05-03 23:59:00");
        EXPECT_FALSE(Global::Utils().IsToday(turn));
        Time::PassRealTime(60);
        EXPECT_TRUE(Global::Utils().IsToday(turn));
        EXPECT_EQ(Global::Utils().ToLocalTime().ToString(), "2019-05-04 00:00:00");
    }
    unsetenv("TZ");
    tzset();
}

TEST_F(ServerClock, CountsWeeksFromSunday) {
    const std::pair<const char*, int> cases[] = {{"2017-01-01", 0},
                                                 {"2017-01-01 00:01", 1},
                                                 {"2022-01-01 12:00", 1},
                                                 {"2022-01-02 12:00", 2},
                                                 {"2022-12-31 12:00", 53}};
    for (const auto& [date, week] : cases) EXPECT_EQ(Global::CUtils::GetWeekNum(LocalTime::Parse(date)), week) << date;
}

TEST_F(ServerClock, PutsNumbersIntoTexts) {
    const auto fill = [](const char* text, auto value) {
        return Global::CUtils::ToRichTextFmt(Global::CUtils::Placeholders(text), text, value);
    };
    EXPECT_EQ(fill("+{0:P}% {0:P}", 0.0525f), "+5.25% 5.25");
    EXPECT_EQ(fill("{0:P}", 0.05f), "5");
    EXPECT_EQ(fill("{0:P}", 0.1234f), "12");
    EXPECT_EQ(fill("{0:F1} s", 2.0f), "2.0 s");
    EXPECT_EQ(fill("plain", 2.0f), "plain");
    EXPECT_EQ(fill("{0} gold", BigInteger(1500)), "1.5a gold");
    EXPECT_EQ(fill("{0:P}%", BigInteger("12.5")), "1,250%");
    EXPECT_EQ(fill("{0:P}%", BigInteger(0.53f)), "53%") << "a fraction that rounds up carries";
    EXPECT_EQ(Global::CUtils::GetResourceName("UI/Unit/HpBar") + Global::CUtils::GetResourceName("HpBar"),
              "HpBarHpBar");
}

TEST(LocalTime, ReadsTheDatesOfTablesAndReplies) {
    const std::pair<const char*, const char*> cases[] = {
        {"2020-02-29 23:59:58", "2020-02-29 23:59:58"},       {"2020/2/9", "2020-02-09 00:00:00"},
        {"1969-12-31 7:05", "1969-12-31 07:05:00"},           {"2020-01-01T15:00:00.123Z", "2020-01-02 00:00:00"},
        {"2020-01-01T00:00:00+09:00", "2020-01-01 00:00:00"},
    };
    for (const auto& [text, shown] : cases) EXPECT_EQ(LocalTime::Parse(text).ToString(), shown);
    for (const char* text :
         {"", "0", "2019-02-29", "2020-13-01", "2020-01-01 24:00", "2020-01-01 x", "20-01-01", "2020-01"})
        EXPECT_FALSE(LocalTime::TryParse(text)) << text;
}

TEST(LocalTime, CalendarAndFormats) {
    const LocalTime time(2020, 1, 31, 13, 4, 5);
    EXPECT_EQ(time.AddMonths(1).ToString("yyMMdd h:mm"), "200229 1:04");
    EXPECT_EQ(time.AddMonths(-2).DateNumber(), 20191130);
    EXPECT_EQ(LocalTime::FromSeconds(INT64_MAX).Year(), 9999);
    EXPECT_EQ(Core::Culture::OfLanguage("Thai").LongDate(time), "Friday, January 31, 2020");
    EXPECT_EQ(Core::Culture::OfLanguage("Korean").LongDate(time), "2020년 1월 31일 금요일");
}
