/*
 * Checks the reckoning of a sleep: how much of it counts, what it earns, what a bonus on top
 * costs, and how it is followed while it lasts. SleepTest reads its cases from tables of text; a
 * SleepSpan splits the time into counted and skipped parts, a SleepWalk goes through the counted
 * time, and a SleepBonus prices the extra. SleepWatchTest works on the player's account with a
 * clock that is moved in steps, where the outcome must not depend on how the steps are cut. Last,
 * the answer to waking is applied to the account.
 */
#include "model/rules/SleepRules.h"

#include <gtest/gtest.h>

#include "core/time/CUtils.h"
#include "model/rules/Runs.h"
#include "model/rules/SleepWatch.h"
#include "model/units/PC.h"
#include "net/connection/RunningEvents.h"
#include "tests/support/Cases.h"
#include "tests/support/UserTest.h"

namespace {
using namespace App;
using Net::StringMap;

class SleepTest : public EngineTest {
protected:
    static int64_t Seconds(const std::string& local) { return Global::CUtils::ToSecs(LocalTime::Parse(local)); }

    template <class T>
    static T Decoded(const std::string& json) {
        T value;
        Json::DecodeInto(json, value);
        return value;
    }
    // Copies the entries into a sorted map, so that two counts are equal whatever order their
    // entries came in.
    static std::map<int64_t, int> Counts(const StringMap<int>& counts) { return {counts.begin(), counts.end()}; }
    static void UseTables(const Cases::Case& c, const std::string& events = "[]") {
        // Not each file has this column, so it is looked up first. Where it is missing or empty
        // the ore rows are not replaced.
        const auto ores = c.find("ore_rows");
        std::string replaced = R"({"Event": )" + events;
        if (ores != c.end() && !ores->second.empty()) replaced += R"(, "SleepRewardOre": )" + ores->second;
        Cases::UseTables({"CONST", "SleepRewardOre"}, replaced + "}", c["consts"]);
    }
    // With the sale of karma that is running: how it changes the price, and by how much.
    static void UseTablesWithSale(const Cases::Case& c) {
        // Starts with an empty map, or the sale of an earlier case would still lower the price in
        // a case without one.
        Global::Events() = Make<Net::EventMap>();
        if (c["karma_sale"].empty()) return UseTables(c);
        const auto sale = Decoded<std::vector<float>>(c["karma_sale"]);
        UseTables(c, Text::Format(R"([{{"Index": 1, "TypeID": 4, "OptType": {0}, "Opt": {1}}}])", sale[0], sale[1]));
        const auto event = Make<Net::EventItem>();
        event->category = 3;
        // The value names the row with Index 1 in the table above, which says how the sale changes
        // the price.
        event->value = 1;
        // The end is the present second, so these prices rely on an event still running at its
        // very end.
        event->end = Global::Utils().Secs();
        Global::Events()->Add(1, event);
    }
    static Net::Sleep SleepOf(const Cases::Case& c) {
        Net::Sleep sleep;
        sleep.begin = Seconds(c["begin"]);
        sleep.useTime = c.Int("used_before");
        return sleep;
    }
};

TEST_F(SleepTest, EachDayHasItsAllowanceAndTheSleepItsLimit) {
    for (const Cases::Case& c : Cases::Read("sleep-days.tsv")) {
        SCOPED_TRACE(c["case"]);
        UseTables(c);
        const Game::SleepSpan span(SleepOf(c), Seconds(c["now"]));
        EXPECT_EQ(std::tuple(span.counted, span.skipped, span.secondsToday),
                  std::tuple(c.Int("counted"), c.Int("skipped"), c.Int("today_seconds")));
        EXPECT_EQ(span.countedByDay, Decoded<std::vector<int64_t>>(c["counted_by_day"]));
        EXPECT_EQ(span.skippedByDay, Decoded<std::vector<int64_t>>(c["skipped_by_day"]));
        // The last of the three is a yes or no, held against the column's 1 or 0.
        EXPECT_EQ(std::tuple(span.secondsLeftToday, span.secondsCounted, span.isFull),
                  std::tuple(c.Int("left_today_seconds"), c.Int("counted_seconds"), c.Int("full")));
    }
}

TEST_F(SleepTest, ASleepIsWorthItsRunsKarmaBoxesAndOre) {
    for (const Cases::Case& c : Cases::Read("sleep-rewards.tsv")) {
        SCOPED_TRACE(c["case"]);
        UseTables(c);
        // The terms are built from the case alone, so neither an account nor the clock has a say
        // in the result.
        Game::SleepWalk::Terms terms{.begin = Seconds(c["begin"]),
                                     .bestStage = c.Int("best_stage"),
                                     .returnStage = c.Int("return_stage"),
                                     .pace = Make<Net::Account::Reborn>(),
                                     .karmaBonus = ParseFloat(c["karma_stat"])};
        terms.pace->stagePerMin = ParseFloat(c["stages_per_minute"]);
        terms.pace->karmaPerMin = ParseFloat(c["karma_per_minute"]);
        for (const auto& [stage, box] : Decoded<StringMap<int>>(c["boxes_at_stage"])) {
            terms.boxes.Add(stage, Make<Net::Sleep::Reward>());
            terms.boxes[stage]->b = box;
        }
        // Without a guild the season stays null, and the walk has to cope with that.
        if (c["in_guild"] == "1") {
            const auto season = Decoded<std::vector<std::string>>(c["season"]);
            terms.season = Make<Net::Guild::Season>();
            terms.season->begin = Seconds(season[0]);
            terms.season->mimic = Seconds(season[1]);
            // The cases give the begin and the mimic; the season ends one day after the latter.
            terms.season->end = terms.season->mimic + LocalTime::secondsPerDay;
        }
        Game::SleepWalk walk(terms);
        walk.Walk(Game::SleepSpan(SleepOf(c), Seconds(c["now"])));
        // Whole spans and single minutes must fit together: the walk goes on from where the span
        // left it, and the results below cover both.
        for (int minute = 0; minute < c.Int("then_single_minutes"); ++minute) walk.WalkMinute();

        EXPECT_EQ(std::tuple(walk.StageLimit(), walk.MostReturns(), walk.Returns(), walk.Stage()),
                  std::tuple(c.Int("stage_limit"), c.Int("most_returns"), c.Int("returns"), c.Int("stage")));
        EXPECT_EQ(walk.Karma().ToNet(), c["karma"]);
        EXPECT_EQ(Counts(walk.boxes), Counts(Decoded<StringMap<int>>(c["boxes"])));
        EXPECT_EQ(Counts(walk.ore), Counts(Decoded<StringMap<int>>(c["ore"])));
    }
}

TEST_F(SleepTest, ABonusCostsByTheKarmaAndRaisesRunAfterRun) {
    for (const Cases::Case& c : Cases::Read("sleep-bonus.tsv")) {
        SCOPED_TRACE(c["case"]);
        UseTablesWithSale(c);
        const Game::SleepBonus bonus{.karma = BigInteger(c["karma"]),
                                     .returns = c.Int("returns"),
                                     .boxes = Decoded<StringMap<int>>(c["boxes"]),
                                     .boxesOfLastRun = Decoded<StringMap<int>>(c["boxes_of_last_run"])};
        EXPECT_EQ(bonus.Price().Now(), c.Int("unit_price"));
        // The later checks take the count from the case and not from this result, so a wrong step
        // here does not make them fail too.
        EXPECT_EQ(bonus.StepsAt(ParseFloat(c["slider"])), c.Int("count"));
        const auto bill = bonus.BillFor(c.Int("count"), c.Int("tickets"), c.Int("diamonds"));
        EXPECT_EQ(std::tuple(bill.tickets, bill.diamonds, bill.isCovered),
                  std::tuple(c.Int("use_tickets"), c.Int("use_diamonds"), c.Int("payable")));
        EXPECT_EQ(bonus.KarmaWith(c.Int("count")).ToDisplay(false, true), c["karma_label"]);

        std::vector<std::string> labels(4, "0");
        // Box 101 goes to the first label and 104 to the fourth; three of box 103 make the third
        // one "x3". A kind without boxes keeps its "0", and at() throws for a number outside these
        // four.
        for (const auto& [box, count] : bonus.BoxesWith(c.Int("count")))
            labels.at(box - 101) = "x" + std::to_string(count);  // each kind is a box of these cases
        EXPECT_EQ(labels, Decoded<std::vector<std::string>>(c["box_labels"]));
    }
}

// Two karma a minute are halved by the game's rate, so the karma tells the minutes.
class SleepWatchTest : public UserTest {
protected:
    SleepWatchTest() {
        Cases::UseTables({"CONST"}, "", R"({"Sleep_InSleepTime_Max": 720})");
        // The sleep begins now, so the time a test lets pass afterwards is the length of the
        // sleep. A watch made later still reckons from here.
        user.Sleep()->begin = Global::Utils().Secs();
        user.ScenarioReborn()->karmaPerMin = 2;
        promise.maxLv = 100;
    }

    Net::SleepGet::Ack promise;
};

TEST_F(SleepWatchTest, EveryMinuteCountsOnceAlsoAfterARestart) {
    int64_t passed = 600;
    // Ten minutes pass before there is a watch, as after a restart. The watch catches up on them
    // when it is made, so the first Follow, 59 seconds later, has nothing new to report.
    Time::PassRealTime(600);
    Game::SleepWatch watch(promise);
    for (const int seconds : {59, 1, 0, 59, 3, 58, 190}) {
        Time::PassRealTime(seconds);
        // Follow reports whether a full minute was crossed. From 600 the first 59 seconds reach
        // 659, still minute 10; one more makes 660, minute 11. The last step, from 780 to 970,
        // takes three minutes at once, and none may be lost.
        const int64_t before = std::exchange(passed, passed + seconds);
        EXPECT_EQ(watch.Follow(), passed / 60 > before / 60);
        EXPECT_EQ(watch.Walk().Karma(), passed / 60);
    }
}

TEST_F(SleepWatchTest, AfterTheDaysAllowanceItGoesOnAtMidnight) {
    constexpr int HOUR = 3600;
    Game::SleepWatch watch(promise);
    Time::PassRealTime(9 * HOUR);  // since noon
    watch.Follow();
    // Of the nine hours eight count, 480 minutes at one karma each. Then the day's allowance is
    // used up and the watch is over for now.
    EXPECT_EQ(std::tuple(watch.IsOver(), watch.Walk().Karma()), std::tuple(true, 480));
    Time::PassRealTime(2 * HOUR);
    // It is eleven in the evening: time passes, but nothing is added.
    EXPECT_FALSE(watch.Follow());
    Time::PassRealTime(1 * HOUR + 600);
    EXPECT_TRUE(watch.Follow());
    // Ten minutes past midnight the new day's allowance is in use: 480 + 10 = 490. Being over is
    // thus not final, and a caller has to keep following.
    EXPECT_EQ(std::tuple(watch.IsOver(), watch.Walk().Karma()), std::tuple(false, 490));
}

TEST_F(SleepWatchTest, WakingBringsTheNightsFindsAndTheMapToPlayOn) {
    // The text passed in is set inside the object, before its closing brace, so it has to begin
    // with a comma or be empty.
    const auto take = [](const std::string& more) {
        Net::SleepEnd::Ack ack;
        Json::DecodeInto(R"({"sleep": {"state": 0}, "box": {"101": 3}, "karma": {"idx": 3, "value": "70"},
                             "accum": {"idx": 103, "value": "90"},
                             "remain": [{"idx": 2, "value": "20"}, {"idx": 40, "value": "3"}])" +
                             more + "}",
                         ack);
        Data::Take(ack);
    };
    // Level and gold are raised so that the two answers differ visibly: without a map the gold
    // stays at 500, with one the gold and the level start over.
    user.PC().begin()->second->LevelUp(5);
    user.Assets()[Enum::ASSET::GOLD]->SetCost("500");
    take("");
    // The diamonds come in two parts, 20 and 3, and read as 23.
    EXPECT_EQ(std::tuple(Balance(Enum::ASSET::KARMA), Balance(Enum::ASSET::KARMA_ACCUM), Balance(Enum::ASSET::DIAMOND),
                         Balance(Enum::ASSET::GOLD), user.BoxInven().GetOr(101), user.MapIdSelected),
              std::tuple("70", "90", "23", "500", 3, 1));

    take(R"(, "map": {"mapID": 3, "state": 2})");
    EXPECT_EQ(std::tuple(Balance(Enum::ASSET::GOLD), user.PC().begin()->second->Level(), user.MapIdSelected),
              std::tuple("0", 1, 3));
}

}  // namespace
