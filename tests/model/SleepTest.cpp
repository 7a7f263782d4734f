#include "model/rules/SleepRules.h"

#include <gtest/gtest.h>

#include "core/time/CUtils.h"
#include "tests/support/Cases.h"
#include "tests/support/EngineTest.h"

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
    static std::map<int64_t, int> Counts(const StringMap<int>& counts) { return {counts.begin(), counts.end()}; }
    static void UseTables(const Cases::Case& c) {
        const auto rows = c.find("ore_rows");
        const std::string ore =
            rows == c.end() || rows->second.empty() ? "" : "{\"SleepRewardOre\":" + rows->second + "}";
        Cases::UseTables({"CONST", "SleepRewardOre"}, ore, c["consts"]);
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
        EXPECT_EQ(std::tuple(span.secondsLeftToday, span.secondsCounted, span.isFull),
                  std::tuple(c.Int("left_today_seconds"), c.Int("counted_seconds"), c.Int("full")));
    }
}

TEST_F(SleepTest, ASleepIsWorthItsRunsKarmaBoxesAndOre) {
    for (const Cases::Case& c : Cases::Read("sleep-rewards.tsv")) {
        SCOPED_TRACE(c["case"]);
        UseTables(c);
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
        if (c["in_guild"] == "1") {
            const auto season = Decoded<std::vector<std::string>>(c["season"]);
            terms.season = Make<Net::Guild::Season>();
            terms.season->begin = Seconds(season[0]);
            terms.season->mimic = Seconds(season[1]);
        }
        Game::SleepWalk walk(terms);
        walk.Walk(Game::SleepSpan(SleepOf(c), Seconds(c["now"])));
        for (int minute = 0; minute < c.Int("then_single_minutes"); ++minute) walk.WalkMinute();

        EXPECT_EQ(
            std::tuple(walk.StageLimit(), walk.MostReturns(), std::min(walk.returns, walk.MostReturns()), walk.stage),
            std::tuple(c.Int("stage_limit"), c.Int("most_returns"), c.Int("returns"), c.Int("stage")));
        EXPECT_EQ(walk.Karma().ToNet(), c["karma"]);
        EXPECT_EQ(Counts(walk.boxes), Counts(Decoded<StringMap<int>>(c["boxes"])));
        EXPECT_EQ(Counts(walk.ore), Counts(Decoded<StringMap<int>>(c["ore"])));
    }
}

TEST_F(SleepTest, ABonusCostsByTheKarmaAndRaisesRunAfterRun) {
    for (const Cases::Case& c : Cases::Read("sleep-bonus.tsv")) {
        SCOPED_TRACE(c["case"]);
        UseTables(c);
        const Game::SleepBonus bonus{.karma = BigInteger(c["karma"]),
                                     .returns = c.Int("returns"),
                                     .boxes = Decoded<StringMap<int>>(c["boxes"]),
                                     .boxesOfOneRun = Decoded<StringMap<int>>(c["boxes_of_one_run"])};
        if (c["karma_sale"].empty()) {
            EXPECT_EQ(bonus.PriceOfStep(), c.Int("unit_price"));
        }
        EXPECT_EQ(bonus.KarmaWith(c.Int("count")).ToDisplay(false, true), c["karma_label"]);

        std::vector<std::string> labels(4, "0");
        for (const auto& [box, count] : bonus.BoxesWith(c.Int("count")))
            labels.at(box - 101) = "x" + std::to_string(count);  // each kind is a box of these cases
        EXPECT_EQ(labels, Decoded<std::vector<std::string>>(c["box_labels"]));
    }
}

}  // namespace
