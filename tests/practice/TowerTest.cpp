/*
 * Climbs the tower against a practice server: roll capsules, begin a fight for them, continue it
 * if need be, and clear the floor. KingdomReset has to come before KingdomBegin, whose gameKey the
 * retries and the clear must then carry. Keys are set directly on the account, and so is the floor
 * where a test needs a high one. The remaining tests follow the season's end and the guild's chat.
 */
#include "practice/account/Tower.h"

#include "model/rules/CapsulePool.h"
#include "net/operations/GuildChat.h"
#include "net/operations/Kingdoms.h"
#include "practice/society/Guilds.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;

class TowerTest : public ServerTest {
protected:
    static std::string Roll(bool useAds = false) {
        return Result<KingdomReset>(useAds ? R"({"useAds": true})" : R"({"useAds": false})");
    }
    static std::string Begin() { return Result<KingdomBegin>(R"({"idx": 1, "joins": [1001]})"); }
};

TEST_F(TowerTest, ARollCostsAKeyOrOneOfTheDaysVideos) {
    Arrange([](Player& player) { player.Tickets(CONTENT_PRICE_TYPE::DUNGEON)->_c = 1; });
    EXPECT_EQ(Begin(), INVALID) << "nothing to fight for";
    const auto rolled = Ask<KingdomReset>();
    EXPECT_EQ(rolled->dungeonTicket->_c, 0);
    const auto pool = App::Data::CapsulePool(1);
    for (const auto& capsule : rolled->next)
        EXPECT_TRUE(std::ranges::count(pool, capsule->weaponIdx, &App::Data::CapsulePrize::weapon));
    EXPECT_EQ(Roll(), NOT_ENOUGH);
    // Braced lists are evaluated from left to right, so these are four rolls in a row: three
    // videos a day are accepted, the fourth is not.
    Check({{Roll(true), "success"}, {Roll(true), "success"}, {Roll(true), "success"}, {Roll(true), NOT_ENOUGH}});
    server.MoveClock(86400);
    EXPECT_EQ(Roll(true), "success");
}

TEST_F(TowerTest, AFightIsContinuedForKeysAndWonOnce) {
    Arrange([](Player& player) { player.Tickets(CONTENT_PRICE_TYPE::DUNGEON)->_c = 9; });
    Ask<KingdomReset>();
    const std::string key = Ask<KingdomBegin>(R"({"idx": 1, "joins": [1001]})")->gameKey;
    const std::string retry = R"({"gameKey": ")" + key + R"(", "idx": 1})";
    // A fight can be continued twice. After that come a third try, a wrong gameKey and a floor
    // that isn't the player's, all refused.
    Check({{Result<KingdomRetry>(retry), "success"},
           {Result<KingdomRetry>(retry), "success"},
           {Result<KingdomRetry>(retry), INVALID},
           {Result<KingdomRetry>(R"({"gameKey": "x", "idx": 1})"), INVALID},
           {Result<KingdomBegin>(R"({"idx": 2, "joins": [1001]})"), INVALID}});

    const auto won = Ask<KingdomClear>(retry);
    // Winning leads to floor 2 with three rewards paid out and no capsules left, so the next fight
    // needs a new roll.
    EXPECT_EQ(std::tuple(won->kingdom->idx, won->rewards.size(), won->kingdom->rewards.size()), std::tuple(2, 3u, 0u));
    EXPECT_EQ(Result<KingdomClear>(retry), INVALID);
    account = FetchAccount();
    EXPECT_EQ(account->kingdomSeasons.GetOr(1), 2);
    // Of 9 keys, one went for the roll and two for the retries; beginning and the refused tries
    // cost nothing.
    EXPECT_EQ(account->dungeonTicket->_c, 6);
}

TEST_F(TowerTest, ASeasonClosesAnHourBeforeItsEndAndTheNextBeginsBelow) {
    Arrange([](Player& player) {
        Tower::Of(player).place->idx = 30;
        Tower::Of(player).place->rewards = {Make<App::Net::KingdomReward>()};
    });
    const auto place = Ask<KingdomGet>();
    EXPECT_EQ(place->kingdom->idx, 30);
    // One second into the last hour of the season. The sum counts from START, so the clock must
    // not have been moved before. Another 3600 seconds then lead one second past the end.
    server.MoveClock(static_cast<double>(place->seasonEndDatetime - 3600 - START) + 1);
    EXPECT_EQ(Roll(), "__kingdom_closed");
    server.MoveClock(3600);
    const auto next = Ask<KingdomGet>()->kingdom;
    // The floor falls back to 1 while the capsule rolled earlier is kept. Season 1 still remembers
    // floor 30.
    EXPECT_EQ(std::pair(next->idx, next->rewards.size()), std::pair(1, size_t{1})) << "the capsules are paid for";
    EXPECT_EQ(Roll(true), "success");
    EXPECT_EQ(FetchAccount()->kingdomSeasons.GetOr(1), 30);
    EXPECT_EQ(FetchAccount()->kingdomSeasons.GetOr(2), 1);
}

TEST_F(TowerTest, TheGuildHearsOfThreeEqualCapsules) {
    Arrange([](Player& player) {
        player.Tickets(CONTENT_PRICE_TYPE::DUNGEON)->_c = 5000;
        Guilds::In(player).ById(1).Admit(player.Id(), GUILD_MEM_GRD::NORMAL);
    });
    const auto newest = [&] {
        Ref<GuildChatList::Item> line;
        server.Edit([&](Player& player) { line = Guilds::In(player).ById(1).chat.back(); });
        return line;
    };
    for (int i = 0; i < 5000; ++i) {
        const auto capsules = Ask<KingdomReset>()->next;
        const int weapon = capsules.at(0)->weaponIdx;
        const bool areEqual = weapon == capsules.at(1)->weaponIdx && weapon == capsules.at(2)->weaponIdx;
        // Checked after every roll in both directions: three equal capsules must be announced, and
        // anything else must not. The test returns at the first hit, so an old announcement can't
        // be mistaken for a new one.
        ASSERT_EQ(newest()->type == static_cast<int>(GUILD_MSG_TYPE::KINGDOM_JACKPOT), areEqual);
        if (!areEqual) continue;
        EXPECT_EQ(newest()->argv, (std::vector<std::string>{"1", std::to_string(weapon)}));
        return;
    }
    // Reached only if none of the 5000 rolls, one for each key, gave three equal capsules.
    FAIL() << "never";
}

TEST_F(TowerTest, EveryFloorHasCapsulesToRoll) {
    Arrange([](Player& player) { player.Tickets(CONTENT_PRICE_TYPE::DUNGEON)->_c = 100; });
    for (int floor = 1; floor <= 60; ++floor) {
        // The floor is set directly instead of being won, so a roll is the only thing that costs a
        // key and 100 are enough for 60 floors.
        server.Edit([floor](Player& player) { Tower::Of(player).place->idx = floor; });
        EXPECT_EQ(Ask<KingdomReset>()->next.size(), 3u) << floor;
    }
}

}  // namespace
