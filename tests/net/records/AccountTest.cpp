/*
 * Checks the records of a player's account and those around it: daily counters, ranking rewards,
 * characters, reward lists, guilds, dungeons and cave runs. Most tests read a record from short
 * JSON, drive its methods and compare the state or the text written back. Where a result hangs on
 * the date, SetClock() moves the server's time first; where it hangs on tables, the test loads
 * just the rows it needs.
 */
#include "net/operations/AccountState.h"
#include "net/operations/Raids.h"
#include "net/records/Guild.h"
#include "tables/Tables.h"
#include "tests/net/records/RecordTest.h"
#include "tests/support/SampleAccount.h"

using namespace App::Net;

namespace {

using AccountRecordTest = RecordTest;

TEST_F(AccountRecordTest, IsReadInTheReplysOrderAndWrittenBackWhole) {
    TestTables::UseWorld();
    const Ref<Account> account = Read<AccountGet::Ack>(SampleAccountReply(12)).account;
    // Twelve characters were asked for, and the entry at place 11 is 1012, so the map keeps the
    // order of the reply.
    EXPECT_EQ(account->characters.EntryAt(11).second->idx, 1012);
    EXPECT_EQ(account->characters[1001]->level.ToInt(), 12);
    EXPECT_EQ(account->characters[1001]->passive[12]->level, 40);
    EXPECT_EQ(account->maps.at(0)->state, App::Enum::MAP_STATE_TYPE::PLAY);
    EXPECT_EQ(account->dungeons[1]->rage->backup->count, -1);
    EXPECT_EQ(account->iapHistory.FindByTid("t")->Date(), LocalTime(2020, 5, 5, 19));
    EXPECT_TRUE(account->mapTicket && account->caveTicket);
    EXPECT_FALSE(account->mineTicket || account->mine);

    const std::string written = NJson::Encode(account);
    // Reading the written text and writing it again must give the same text, so nothing is lost or
    // changed on the way.
    EXPECT_EQ(NJson::Encode(NJson::Decode<Account>(written)), written);

    EXPECT_EQ(account->assets()[1].ToNet(), "123456789012345678901234567890");
    // The first assets() call above has already built the wallet, so this change to the raw member
    // must not reach it. Without that earlier call the check would prove nothing.
    account->_assets.Set("2", "0");
    EXPECT_EQ(account->assets()[2].ToNet(), "100") << "the wallet is read once";
}

// The same day is written in three ways here: with dashes, as 240510 and as seconds. The counters
// show 5 from midnight to the last second of 10 May and 0 outside it. The ranking reward, dated 9
// May, is due in that same span.
TEST_F(AccountRecordTest, DailyCountersEndAtTheServersMidnight) {
    const auto dance = Read<DanceReward>(R"({"_d":"2024-5-10","_c":5})");
    const auto shares = Read<Account::JoinItem>(R"({"_d":"240510","_c":5})");
    const auto member = Read<Guild::Join>(R"({"raidDate":1715266800,"raidNum":5})");
    const auto raids = Read<RaidBossInfo::Ack>(R"({"openDate":1715266800,"openNum":5})");
    const auto reward = Read<RankingReward>(R"({"rankingDate":"2024-05-09"})");
    for (const auto& [now, count] : {std::pair{MIDNIGHT - 2, 0}, {MIDNIGHT + DAY - 1, 5}, {MIDNIGHT + DAY, 0}}) {
        SetClock(now);
        EXPECT_THAT((std::array{dance.Count(), shares.Count(), member.RaidNum(), raids.RaidOpenNum()}),
                    testing::Each(count));
        EXPECT_EQ(reward.IsDue(), count > 0);
    }
}

// Only the calendar day on the server's clock counts, not the hours passed. At five seconds past
// midnight a date of 23:59:59 on 9 May is six seconds old and already due. The UTC date of 8 May,
// 15:00, is midnight of 9 May for the server and due too, while 23:59:59 on 8 May without a zone
// is a day too early. Text that is no date is simply not due.
TEST_F(AccountRecordTest, APlaceIsRewardedOnTheNextDayWhateverHourItsDateNames) {
    SetClock(MIDNIGHT + 5);  // of 10 May
    RankingReward reward;
    for (const auto& [date, isDue] : {std::pair("2024-05-09", true),
                                      {"2024-05-09 23:59:59", true},
                                      {"2024-05-08T15:00:00Z", true},
                                      {"2024-05-08 23:59:59", false},
                                      {"2024-05-10 00:00:00", false},
                                      {"yesterday", false},
                                      {"", false}}) {
        reward.rankingDate = date;
        EXPECT_EQ(reward.IsDue(), isDue) << date;
    }
}

TEST_F(AccountRecordTest, AResetCharacterKeepsItsGearAndLosesItsModel) {
    auto character = Read<Character>(R"({"level":{"value":"MTI="},"weapon":5,"passive":{"1":{"level":9}}})");
    character.SetTag(Make<Object>());
    // The new record names neither weapon nor passives. Set() keeps the old weapon, yet takes over
    // the empty passives and drops the tag.
    character.Set(Read<Character>(R"({"level":{"value":"NQ=="}})"));
    EXPECT_EQ(character.level.ToInt(), 5);
    EXPECT_EQ(character.weapon, 5);
    EXPECT_TRUE(character.passive.IsEmpty());
    EXPECT_FALSE(character.Tag());
}

TEST_F(AccountRecordTest, RewardsSortByTheirBoxesWithTheUntaggedFirst) {
    TestTables::UseOnly({{"ArmsBox", R"([{"EventID": 1, "OpenSequence": 1}, {"EventID": 2, "OpenSequence": 2}])"}});
    RewardList rewards;
    for (const int row : {2, 0, 1, 0, 2}) {
        // The value records the place at which the reward was added, so the result shows how equal
        // rewards were ordered.
        rewards.push_back(Make<RewardItem>(99, 1, static_cast<int>(rewards.size())));
        // The table has no row 0, so these rewards stay untagged.
        rewards.back()->SetTag(Table::Reader().ArmsBox.Find(row));
    }
    rewards.Sort();
    std::vector<int> places;
    for (const auto& reward : rewards) places.push_back(reward->value);
    // Untagged 1 and 3 lead, then 2 from the box with sequence 1, then 0 and 4 from sequence 2.
    // Equals keep the order in which they were added.
    EXPECT_THAT(places, testing::ElementsAre(1, 3, 2, 0, 4));
}

TEST_F(AccountRecordTest, GuildMembersShareRanksAndTakeTheirCandy) {
    auto guild = Read<Guild>(R"({"joins": [{"uuid": "d", "maxLv": 300}, {"uuid": "b", "maxLv": 480},
        {"uuid": "a", "maxLv": 500, "candy": {"7010": 1}, "oreChallengeGoalIdx": 4}, {"uuid": "c", "maxLv": 480}],
        "oreChallenge": {"1": {"uuid": "d", "goalIndex": 2}}})");
    const auto summary = [&] {
        guild.joins.SortByLv(guild);
        std::string text;
        for (const auto& m : guild.joins)
            text += Text::Format("{0}{1}:{2}:{3} ", m->rank, m->uuid, m->candy.GetOr(7010), m->oreChallengeGoalIdx);
        return text;
    };
    // Members b and c share rank 2, so d comes fourth and rank 3 is left out. Without a candyMap
    // the members keep their own candy and goals.
    EXPECT_EQ(summary(), "1a:1:4 2b:0:0 2c:0:0 4d:0:0 ");
    Json::DecodeInto(R"({"candyMap": {"b": {"7010": 9}}})", guild);
    // The decode only added candyMap; the members stayed. Now the guild's maps decide: b gets 9
    // candies and d goal 2, while a, found in neither, falls back to 0.
    EXPECT_EQ(summary(), "1a:1:0 2b:9:0 2c:0:0 4d:0:2 ");
}

TEST_F(AccountRecordTest, ADungeonClosesRouteAfterRoute) {
    TestTables::UseOnly(
        {{"DungeonData", R"([{"ID": 1, "DungeonID": 1, "DungeonLevelSetID": 1, "MaxDungeonLevel": 2}])"},
         {"DungeonLevelData", R"([{"ID": 10, "DungeonLevelSetID": 1, "Stage": 1},
                            {"ID": 11, "DungeonLevelSetID": 1, "Route": 1, "RewardArm": 1},
                            {"ID": 12, "DungeonLevelSetID": 1, "Route": 2, "RewardArm": 1}])"}});
    // Row 10 is the common stage, and rows 11 and 12 are the ends of routes 1 and 2.
    Dungeon dungeon(1);
    dungeon.SetReward(1, 501);
    dungeon.SetReward(2, 502);
    dungeon.AddClear(10);
    dungeon.AddClear(11);
    EXPECT_EQ(dungeon.State(), 2);
    EXPECT_EQ(dungeon.Clears(), std::vector{11});
    // A route that was cleared cannot be entered again, and the refused call leaves the last stage
    // at 10.
    EXPECT_THROW(dungeon.SetNext(11), GameError);
    EXPECT_EQ(dungeon.LastStage(), 10);

    // Clearing the second route closes the dungeon: the state goes from 2 to 3.
    dungeon.AddClear(12);
    EXPECT_EQ(dungeon.State(), 3);
    EXPECT_EQ(dungeon.NowLevel(), 2);
    dungeon.Reset();
    dungeon.LevelUp();
    EXPECT_EQ(dungeon.NowLevel(), 1);
    EXPECT_EQ(dungeon.MaxLevel(), 2);
}

TEST_F(AccountRecordTest, ACaveRunMakesItsListsOnFirstUse) {
    const auto run = Make<CaveData>();
    EXPECT_THAT(NJson::Encode(run), testing::HasSubstr(R"("rewards":null)"));
    run->IncrementEncounterCount(7);
    run->IncrementEncounterCount(7);
    run->AddRewardArmbox(101);
    EXPECT_THAT(NJson::Encode(run), testing::HasSubstr(R"("encounterCount":{"7":2})"));
    EXPECT_THAT(NJson::Encode(run), testing::HasSubstr(R"("rewards":[{"type":99,"count":1,"value":101,)"));
    // Init() returns the run itself, now without its rewards.
    EXPECT_EQ(run->Init()->GetRewardCount(), 0);

    CaveMember member;
    // Removing from a member that has no buffs yet must do no harm.
    member.RemoveLCBuffs(1);
    for (const int buff : {1, 2, 1}) member.AddLCBuffs(buff);
    // Only the first match goes: 1, 2, 1 becomes 2, 1.
    member.RemoveLCBuffs(1);
    EXPECT_EQ(member.luckyCoinBuffs, (std::vector{2, 1}));
}

}  // namespace
