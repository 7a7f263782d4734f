/*
 * Checks the guild season and ore challenge rules against the rows of two case tables. A row of
 * the first is written into the global guild and the user before GuildUtil is asked about them;
 * the second needs no such state, as goal and record go in as arguments. The guild and the user
 * are kept from row to row, so Set has to overwrite what an earlier row left.
 */
#include "model/rules/GuildUtil.h"

#include "model/social/Guild.h"
#include "net/operations/Guilds.h"
#include "tests/support/Cases.h"
#include "tests/support/UserTest.h"

namespace {

using App::Net::Guild;

class GuildSeasonTest : public UserTest {
protected:
    // A pair like "[12,3]", or nothing.
    static std::vector<int> Pair(const std::string& cell) {
        std::vector<int> pair;
        if (!cell.empty()) Json::DecodeInto(cell, pair);
        return pair;
    }
    // Needs a joined guild, since it writes through guild.Self() without a check. An empty season
    // or challenge cell becomes a null record, while a filled one must hold two numbers, as both
    // are read by index.
    void Set(const Cases::Case& each) {
        auto& guild = Global::Data::Guild();
        const auto season = Pair(each["season"]), challenge = Pair(each["challenge"]);
        guild.Season = season.empty() ? nullptr : Make<Guild::Season>();
        if (guild.Season) std::tie(guild.Season->idx, guild.Season->state) = std::tie(season[0], season[1]);
        user.SetOreChallenge(challenge.empty() ? nullptr : Make<App::Net::Account::OreChallenge>());
        if (const auto& own = user.OreChallenge())
            std::tie(own->seasonIdx, own->goalIndex) = std::tie(challenge[0], challenge[1]);

        user.SetGuild(each.Int("guild"));
        user.SetMimic(each.Int("pot_guild"));
        guild.IsMimicReward = each.Int("pot_taken") == 1;
        // Without this, a row with an empty ores cell would be judged by the ore of the row before
        // it.
        guild.Self()->candy.Clear();
        if (!each["ores"].empty()) Json::DecodeInto(each["ores"], guild.Self()->candy);
    }
};

TEST_F(GuildSeasonTest, EachPhaseKnowsWhetherTheChallengeCounts) {
    Cases::UseTables({"CandyReward", "GuildCandy"});
    Global::Data::Guild().Join(3, nullptr);
    ASSERT_TRUE(StepUntil([] { return static_cast<bool>(Global::Data::Guild().Self()); }));
    Settle();
    for (const auto& each : Cases::Read("guild-season.tsv")) {
        SCOPED_TRACE(each["case"]);
        Set(each);
        EXPECT_EQ(GuildUtil::IsInSeasonChallenge(), each.Int("in_challenge") == 1);
        EXPECT_EQ(GuildUtil::GetUserCandyForChallenge(), each.Int("ore"));
        EXPECT_EQ(GuildUtil::GetAmountSeasonGoal(), each.Int("goal"));
        EXPECT_EQ(GuildUtil::IsSuccessChallenge(), each.Int("success") == 1);
        EXPECT_EQ(GuildUtil::IsFailChallenge(), each.Int("failure") == 1);
    }
}

TEST_F(GuildSeasonTest, AGoalPaysByHowFarItLiesAboveTheRecord) {
    Cases::UseTables({"CandyReward", "OreChallenge"});
    for (const auto& each : Cases::Read("ore-challenge.tsv")) {
        SCOPED_TRACE(each["case"]);
        const int goal = each.Int("goal"), record = each.Int("best_record");
        EXPECT_EQ(GuildUtil::GetRewardAmountWeapon(record), each.Int("levels_reached"));
        EXPECT_EQ(GuildUtil::GetBonusRewardAmountWeapon(goal, record), each.Int("bonus_weapons"));
        EXPECT_EQ(GuildUtil::GetBonusRewardAmountGem(goal, record), each.Int("bonus_diamonds"));
    }
}

}  // namespace
