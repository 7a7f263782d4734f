// Two players on one server, and what becomes of a guild when somebody leaves.
#include "practice/society/Guilds.h"

#include "core/enums/GUILD_JOIN_TYPE.h"
#include "net/operations/Mail.h"
#include "net/operations/Missions.h"
#include "net/operations/Stages.h"
#include "practice/account/Calendar.h"
#include "practice/lines/Fellow.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;

constexpr int BLUE = static_cast<int>(ASSET::GUILD_CANDY1), GOLDEN = static_cast<int>(ASSET::GUILD_CANDY3);
constexpr int DAY = 86400;

struct GuildsTest : ServerTest {
    GuildsTest() {
        Arrange([](Player& player) { player.Give(ASSET::DIAMOND, 400); });
        Ask<GuildOpen>(R"({"name": "Wicks", "joinType": 1, "emblem": {}})");
        // The request to join is kept, so that tests can send it again after somebody has left.
        join = Text::Format(R"({{"gid": {0}}})", Ask<GuildGet>()->guild->gid);
        friends.emplace(server);
        friends->Ask<GuildJoin>(join);
        // The friend's request was the last, so the 600 ore are theirs and not the master's.
        Bring(600);
    }
    // Ore of whoever asked last.
    void Bring(int ore) {
        // Goes to the membership of the last one who asked. A test that wants it for the other
        // player has to let that one ask something first.
        server.Edit([ore](Player& player) { Membership(player).self.AddCandy(CurrentSeason()->idx, BLUE, ore); });
    }
    int OreInPot() { return Ask<GuildMimicCandy>()->candy.GetOr(BLUE); }
    std::vector<Ref<InBox>> MailOfFriend() { return friends->Ask<InBoxList>()->iList; }

    std::string join;
    // Empty until the guild exists, since the second player is made only in the constructor's
    // body.
    std::optional<Fellow> friends;
};

TEST_F(GuildsTest, WhoeverComesBackFindsAllAsItWas) {
    const std::string uuid = friends->Ask<GuildGet>()->uuid;
    EXPECT_EQ(friends->Ask<GuildOut>()->result, "success");
    // The ore of a member who left stays in the pot, though the guild is down to its master. On
    // coming back they have the same uuid and the same 600, neither lost nor doubled.
    EXPECT_EQ(std::pair(OreInPot(), Ask<GuildGet>()->guild->joins.size()), std::pair(600, size_t{1}));
    EXPECT_EQ(friends->Ask<GuildJoin>(join)->result, "success");
    const auto again = friends->Ask<GuildGet>();
    EXPECT_EQ(std::pair(again->uuid, again->guild->candyMap->At(uuid).GetOr(BLUE)), std::pair(uuid, 600));
}

TEST_F(GuildsTest, BeingLetInIsNoVisit) {
    const std::string uuid = friends->Ask<GuildGet>()->uuid;
    friends->Ask<GuildOut>();
    // From here on, a request to join waits until the master lets the player in, which happens two
    // days later by GuildMemEdit.
    Ask<GuildInfoEdit>(R"({"joinType": 2})");
    friends->Ask<GuildJoin>(join);
    const int64_t applied = server.Now();
    server.MoveClock(2 * DAY);
    EXPECT_EQ(Ask<GuildMemEdit>(Text::Format(R"({{"uuid": "{0}", "grade": 8}})", uuid))->result, "success");
    // The friend is second in the list, behind the master. Their last visit must still be from the
    // day they applied, not from the day they were let in.
    EXPECT_LE(Ask<GuildGet>()->guild->joins.at(1)->lastAccess, applied);
}

// Removed or only away, and although the guild has closed meanwhile.
TEST_F(GuildsTest, WhatNobodyFetchesFromThePotComesByMail) {
    const std::string uuid = friends->Ask<GuildGet>()->uuid;
    EXPECT_EQ(Ask<GuildMemEdit>(Text::Format(R"({{"uuid": "{0}", "grade": 10}})", uuid))->result, "success");
    // The master was the last member, so the guild closes, and joining it is refused.
    Ask<GuildOut>();
    EXPECT_EQ(Ask<GuildJoin>(join)->result, "__guild_closed");
    server.MoveClock(2 * DAY);  // the pot is open
    EXPECT_TRUE(MailOfFriend().empty());
    // The third day ends the time for fetching the pot, and only then is it sent. A week later
    // there is still one letter, so it goes out once.
    server.MoveClock(DAY);
    const auto mails = MailOfFriend();
    ASSERT_EQ(mails.size(), 1u);
    int weapons = 0;
    for (const auto& item : mails[0]->items) weapons += item->count;
    EXPECT_EQ(weapons, 11) << "one for the guild's step, ten for the own ore";
    server.MoveClock(7 * DAY);
    EXPECT_EQ(MailOfFriend().size(), 1u);
}

TEST_F(GuildsTest, WhoeverChangesGuildsHasOnePot) {
    constexpr char BELL[] = R"({"idx": 1, "asset": 2})";
    server.MoveClock(DAY);
    EXPECT_EQ(friends->Ask<GuildGoldenBell>(BELL)->result, "success");
    friends->Ask<GuildOut>();
    // The friend asked last, so the new guild is theirs. It gets 82 ore of its own beside the 600
    // they left behind in the first one.
    server.Edit([](Player& player) {
        GuildHall& hall = Guilds::In(player).Found("Embers");
        hall.Admit(player.Id(), GUILD_MEM_GRD::MASTER).AddCandy(CurrentSeason()->idx, BLUE, 82);
        hall.golds = 4000;
        player.account->guild->gid = hall.gid;
        player.Give(ASSET::DIAMOND, 500);
    });
    EXPECT_EQ(friends->Ask<GuildGoldenBell>(R"({"idx": 2, "asset": 10})")->result, "success");
    server.MoveClock(DAY);
    EXPECT_EQ(Total(friends->Ask<GuildMimicReward>()->gains), 13)
        << "two for the last guild's bell, and eleven for the ore of both";
    // Going back to the first guild must not open a second pot there for the same season.
    friends->Ask<GuildOut>();
    friends->Ask<GuildJoin>(join);
    EXPECT_EQ(friends->Ask<GuildMimicReward>()->result, "__guild_mimic_empty_box");
}

// The record counts for the goals as soon as the player has heard of it.
TEST_F(GuildsTest, WhoeverChangedGuildsGetsTheirPotByMailAsTheySetTheNextGoal) {
    friends->Ask<GuildOut>();
    server.Edit([](Player& player) {
        Guilds& guilds = Guilds::In(player);
        // The guild they have left is still known to the server and still finds them, so the
        // golden ore goes to their old record before the new guild is founded.
        guilds.Known(player.Id())[0]->Find(player.Id())->AddCandy(CurrentSeason()->idx, GOLDEN, 70);
        guilds.Found("Embers").Admit(player.Id(), GUILD_MEM_GRD::MASTER);
        player.Give(ASSET::DIAMOND, 500);
    });
    server.MoveClock(2 * DAY);
    EXPECT_TRUE(MailOfFriend().empty());
    // Asking for the letters alone did not bring the pot; setting a goal does. The goals need the
    // record of 70, so the pot is settled first.
    EXPECT_EQ(friends->Ask<OreChallengeSet>(R"({"goalIndex": 1})")->result, "success");
    EXPECT_EQ(MailOfFriend().size(), 1u);
    EXPECT_EQ(friends->Ask<AccountGet>()->account->bestCandyRecord, 70);
}

TEST_F(GuildsTest, ABellThatCouldNoLongerReachWhoeverHasThePotIsNotSold) {
    constexpr char BELL[] = R"({"idx": 1, "asset": 2})";
    // Makes the master the last one who asked, so that the 600 ore that follow are theirs.
    Ask<GuildGet>();
    Bring(600);
    server.MoveClock(DAY);
    int64_t opens = 0;
    server.Edit([&](Player&) { opens = CurrentSeason()->next; });
    // Five seconds after the season changes, when its pot can be fetched. The master takes theirs
    // at once, so the friend's bell would come too late for them.
    server.MoveClock(static_cast<double>(opens - server.Now() + 5));
    EXPECT_EQ(Ask<GuildMimicReward>()->result, "success");
    EXPECT_EQ(friends->Ask<GuildGoldenBell>(BELL)->result, "__guild_bell_not_now");
}

TEST_F(GuildsTest, AHeroWhoBringsMoreOfSomethingOnAMissionCostsNothingElse) {
    std::string finds;  // in every group half stones, half diamonds
    for (int group = 1; group <= 5; ++group)
        for (const REWARD_TYPE kind : {REWARD_TYPE::STONE, REWARD_TYPE::FREE_DIAMOND})
            finds += Text::Format("{{Index: {0}, RewardID: {1}, RewardType: {2}, RewardAmount: 1, RewardRate: 5000}},",
                                  group * 100 + static_cast<int>(kind), group, static_cast<int>(kind));
    TestTables::UseWorld({{"MissionReward", "[" + finds + "]"},
                          {"MissionCharBonus", "[{Index: 1, BonusStat: 1003, CalcType: 1, Value: 1, Rate: 10000}]"}});
    friends->Ask<GuildJoin>(join);
    int diamonds = 0;
    // Finds are drawn, so one trip proves little. If the hero's bonus pushed out the other finds,
    // ten trips would bring no diamond.
    for (int trip = 0; trip < 10; ++trip) {
        const auto offer = friends->Ask<GuildMissionList>()->newMissionList.at(0);
        const auto begun = friends->Ask<SoloMissionStart>(Text::Format(
            R"({{"index": {0}, "joinCharacterIdxList": [1001], "performancePerMin": 2000}})", offer->index));
        for (const auto& find : begun->missionInfo->rewardList)
            diamonds += find && find->type == static_cast<int>(REWARD_TYPE::FREE_DIAMOND);
        // Lets the mission run its time, so that it can be ended and the next trip can begin.
        server.MoveClock(3600);
        friends->Ask<SoloMissionEnd>(Text::Format(R"({{"index": {0}}})", offer->index));
    }
    EXPECT_GT(diamonds, 0);
}

TEST_F(GuildsTest, AMadeUpMasterSpendsTheGoldForEverybody) {
    friends->Ask<GuildOut>();
    friends->Ask<GuildJoin>(R"({"gid": 3})");
    // The friend has moved to guild 3, whose master is no player. Of the 5100, 3000 and 2000 are
    // spent, and 100 remain.
    server.Edit([](Player& player) { Membership(player).hall.golds = 5100; });
    EXPECT_EQ(friends->Ask<GuildInfoGet>()->golds, 100);
    EXPECT_EQ(MailOfFriend().size(), 2u) << "for 3000 and for 2000";
}

TEST_F(GuildsTest, TheOnlyOtherMemberCanReplaceAMaster) {
    // After six days without a request from the master, the vote is refused; after eight it
    // succeeds. The friend's own requests in between do not count as a visit by the master.
    server.MoveClock(6 * DAY);
    EXPECT_EQ(friends->Ask<GuildVote>()->result, "__guild_no_right");
    server.MoveClock(2 * DAY);
    EXPECT_EQ(friends->Ask<GuildVote>()->result, "success");
    // Shows that the vote took effect, as the friend can now change the guild's notice.
    EXPECT_EQ(friends->Ask<GuildInfoEdit>(R"({"notice": "ours"})")->result, "success");
}

}  // namespace
