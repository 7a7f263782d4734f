// A guild's raid, fought by two players on one server.
#include "practice/society/Raids.h"

#include <gmock/gmock.h>

#include "net/operations/Guilds.h"
#include "net/operations/Mail.h"
#include "net/operations/Stages.h"
#include "practice/account/Mailbox.h"
#include "practice/lines/Fellow.h"
#include "tables/rows/CRaidReward.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;
using testing::ElementsAre;

constexpr char BEGIN[] = R"({"idx": 1, "bossId": 2302, "team": {"join": [1001]}})";
// Differs from BEGIN in the boss alone, for a fight that isn't the one already begun.
constexpr char OTHER_BOSS[] = R"({"idx": 1, "bossId": 2331, "team": {"join": [1001]}})";

// Two players share one guild: the first founds it and is its master, the second is an ordinary
// member. Plain Ask speaks for the first and friends->Ask for the second, while server.Edit works
// on whoever dealt with the server last, so the requests before an Edit decide whose account it
// sees.
struct RaidsTest : ServerTest {
    RaidsTest() {
        server.Edit([](Player& player) { Join(player, Guilds::In(player).Found("Wicks").gid, GUILD_MEM_GRD::MASTER); });
        // The guild's id is read before the second player comes in, because the next Edit already
        // works on him and his account doesn't know the guild yet.
        const int64_t gid = FetchAccount()->guild->gid;
        friends.emplace(server);
        server.Edit([gid](Player& player) { Join(player, gid, GUILD_MEM_GRD::NORMAL); });
        friends->Ask<RaidBossInfo>();
    }

    // Membership is kept in two places, the hall's list of members and the account's guild, and
    // both must name the same guild.
    static void Join(Player& player, int64_t gid, GUILD_MEM_GRD grade) {
        Guilds::In(player).ById(gid).Admit(player.Id(), grade);
        player.account->guild->gid = gid;
    }
    // Gives the latest news pushed to the second player, or nothing. Reading uses it up, so a
    // second call is empty until something new has been sent.
    Ref<RaidBossInfoAck> News() { return friends->Heard<RaidBossInfoAck>("_raid_info_notify"); }

    // Both players send the same report, so the way of asking is passed in. `left` is the health
    // the fighter saw at the end of his own fight; the damage is always 100 and independent of it.
    template <class Asker>
    static auto Report(Asker ask, const std::string& key, int boss, const std::string& left) {
        return ask(Text::Format(R"({{"gameKey": "{0}", "boss": {1}, "hp": "{2}", "damage": {{"1001": "100"}}}})", key,
                                boss, left));
    }
    auto Report(const RaidBossBeginAck& fight, const std::string& left) {
        return Report([](const std::string& members) { return Ask<RaidBossEnd>(members); }, fight.gameKey, fight.boss,
                      left);
    }
    auto FriendReports(const RaidBossBeginAck& fight, const std::string& left) {
        return Report([&](const std::string& members) { return friends->Ask<RaidBossEnd>(members); }, fight.gameKey,
                      fight.boss, left);
    }
    // Counts the items in the mails, not the mails, so one mail with two boxes would count as two.
    static size_t BoxesInMail(Player& player) {
        size_t boxes = 0;
        for (const auto& mail : player.notes.Page<Mailbox>().mails) boxes += mail->items.size();
        return boxes;
    }

    // Optional because the second player must come in after the first has founded the guild, which
    // happens in the body of the constructor.
    std::optional<Fellow> friends;
};

TEST_F(RaidsTest, OfficersOpenTheGateAndEverybodyHearsOfIt) {
    EXPECT_EQ(Ask<RaidBossInfo>()->result, "__raid_closed");
    // The member's refusal leaves the gate shut, and so does the request for grade 2, which isn't
    // open to the guild yet. The master's first proper request can still succeed.
    Check({{friends->Ask<RaidBossOpen>(R"({"idx": 1})")->result, "__guild_no_right"},
           {Result<RaidBossOpen>(R"({"idx": 2})"), "__invalid_request"},
           {Result<RaidBossOpen>(R"({"idx": 1})"), "success"},
           {Result<RaidBossOpen>(R"({"idx": 1})"), "__raid_closed"}});
    const auto news = News();
    ASSERT_TRUE(news);
    EXPECT_EQ(news->raid->grade, 1);
    EXPECT_EQ(news->raid->boss[2302], "9765");

    // Called off it stays used, and nobody is in the way.
    const auto fight = friends->Ask<RaidBossBegin>(BEGIN);
    // The member's fight is listed and keeps the raid from being called off. His report ends it,
    // and the same request then goes through.
    EXPECT_EQ(Ask<RaidBossNow>()->nowList.size(), 1);
    EXPECT_EQ(Ask<RaidBossCancel>()->result, "__raid_busy");
    FriendReports(*fight, "9000");
    EXPECT_EQ(Ask<RaidBossCancel>()->raid->state, 2);
    // This is the second opening of the day. When it too is called off, a third is refused.
    EXPECT_EQ(Ask<RaidBossOpen>(R"({"idx": 1})")->openNum, 2);
    EXPECT_EQ(Ask<RaidBossCancel>()->result, "success");
    EXPECT_EQ(Ask<RaidBossOpen>(R"({"idx": 1})")->result, "__raid_closed");
}

TEST_F(RaidsTest, AMadeUpMasterOpensAnEasierRaidAfterOneThatWasTooHard) {
    // The second player changes to guild 3, whose raid the server opens without him. He has to
    // leave the first guild before he can join.
    friends->Ask<GuildOut>();
    friends->Ask<GuildJoin>(R"({"gid": 3})");
    std::vector<int> grades;
    for (int day = 0; day < 4; ++day) {
        grades.push_back(friends->Ask<RaidBossInfo>()->raid->grade);
        server.Edit([](Player& player) {
            // Each day is left with grade 1 as the highest beaten and a raid that was fought but
            // not won. From grade 1 the next day goes up to 2, and from the lost 2 it goes back to
            // 1, and so on.
            GuildRaids& raids = GuildRaids::Of(player, Membership(player).hall);
            raids.maxLv = 1;
            raids.raid->joins.push_back(Make<RaidBoss::Join>());
        });
        server.MoveClock(86400);
        // Moving the clock isn't enough by itself: the loop needs a turn to do what has come due
        // in the meantime.
        Loop::Run(1);
    }
    EXPECT_THAT(grades, ElementsAre(1, 2, 1, 2));
}

TEST_F(RaidsTest, WhatIsTakenOffABossStaysOff) {
    Ask<RaidBossOpen>(R"({"idx": 1})");
    const auto first = Ask<RaidBossBegin>(BEGIN);
    EXPECT_EQ(first->hp, "9765");
    // While a fight is going on, a second request gets that fight as its answer instead of one of
    // its own.
    EXPECT_EQ(friends->Ask<RaidBossBegin>(BEGIN)->battle->bossId, 2302) << "one after the other";
    // A fight is over after a minute; its report comes a little later.
    server.MoveClock(61);
    // After 61 seconds the place is free although the first report is still out, so both fights
    // start from 9765.
    const auto second = friends->Ask<RaidBossBegin>(BEGIN);
    EXPECT_FALSE(second->battle);
    EXPECT_EQ(Report(*first, "5000")->killed, 0);
    EXPECT_EQ(News()->raid->boss[2302], "5000");
    // Reports are taken as the difference to the health at the start of the fight. The first took
    // off 9765 - 5000 = 4765 and left 5000; the second took off 9765 - 4765 = 5000, and that
    // brings the boss to 0.
    EXPECT_EQ(FriendReports(*second, "4765")->killed, 1) << "the two took off 4765 and 5000";
    EXPECT_EQ(Report(*first, "0")->result, "__invalid_request") << "each fight is reported once";
    EXPECT_EQ(Result<RaidBossBegin>(BEGIN), "__raid_over");

    const auto info = Ask<RaidBossInfo>();
    ASSERT_EQ(info->raid->joins.size(), 2);
    EXPECT_EQ(info->raid->joins[0]->damage, "100");
    EXPECT_EQ(info->raid->joins[0]->joins.Size(), 1);
    server.Edit([](Player& player) { EXPECT_EQ(BoxesInMail(player), 1) << "for whoever helped"; });
}

// The last report comes when the gate has closed, from somebody who was removed in the middle of the fight.
TEST_F(RaidsTest, EveryFightCountsAndPaysWhoeverFoughtIt) {
    Ask<RaidBossOpen>(R"({"idx": 1})");
    Report(*Ask<RaidBossBegin>(BEGIN), "9000");
    const auto first = Ask<RaidBossBegin>(BEGIN);
    server.MoveClock(61);
    // Begun before the first player's last report, so this fight starts from a boss that is dead
    // by the time its own report comes.
    const auto second = friends->Ask<RaidBossBegin>(BEGIN);
    Report(*first, "0");
    // Together with the 61 seconds above this passes closing time. Two of the three fights are
    // reported by then.
    server.MoveClock(11 * 3600 + 49 * 60);
    Loop::Run(1);
    std::string member;
    server.Edit([&](Player& player) {
        GuildHall& hall = *Guilds::In(player).Of(player.Id());
        // The second player joined after the founder, so he stands at index 1.
        member = hall.members[1].uuid;
        EXPECT_EQ(BoxesInMail(player), 1) << "no chest for two fights";
    });
    EXPECT_EQ(Ask<GuildMemEdit>(Text::Format(R"({{"uuid": "{0}", "grade": 10}})", member))->result, "success");
    // He is no longer in the guild and the raid is over, but the fight was begun in time and pays
    // the same 26 points as others do.
    EXPECT_EQ(FriendReports(*second, "0")->point->cost, "26");

    const auto raid = Ask<RaidBossInfo>()->raid;
    ASSERT_EQ(raid->joins.size(), 3);
    EXPECT_LE(raid->joins[2]->lastJoin, raid->joins[1]->lastJoin) << "who beat him stands on him";
    // Seen from the first player: one box for the boss and one for the third fight, which has been
    // counted just now.
    server.Edit([](Player& player) { EXPECT_EQ(BoxesInMail(player), 2) << "the chest of the third fight"; });
    // This request turns the next Edit to the second player, whose mail is checked too although he
    // was removed.
    friends->Ask<InBoxList>();
    server.Edit([](Player& player) { EXPECT_EQ(BoxesInMail(player), 2) << "for helping, and the chest"; });
}

TEST_F(RaidsTest, ThreeFightsADayInWhateverGuild) {
    // Opening is tried each time and its answer ignored: it is needed in a new guild and does
    // nothing where the gate is open already.
    const auto fight = [&] {
        Ask<RaidBossOpen>(R"({"idx": 1})");
        const auto begun = Ask<RaidBossBegin>(BEGIN);
        if (begun->result == "success") Report(*begun, "9000");
        return begun->result;
    };
    Ask<RaidBossOpen>(R"({"idx": 1})");
    Ask<RaidBossBegin>(BEGIN);  // never reported, and so it has paid for the next
    EXPECT_EQ(fight(), "success");
    // The abandoned fight and the one after it count as one. Two more make three, and the fourth
    // is refused.
    for (const char* answer : {"success", "success", "__raid_no_fights"}) {
        // The player leaves his guild and founds another before each try. The count still goes on,
        // so it belongs to the player and not to the guild.
        server.Edit([](Player& player) {
            Guilds::In(player).Of(player.Id())->Remove(player.Id());
            Join(player, Guilds::In(player).Found("More wicks").gid, GUILD_MEM_GRD::MASTER);
        });
        EXPECT_EQ(fight(), answer);
    }
}

TEST_F(RaidsTest, ARaidThatEndsOvernightTakesNoChestFromTheNextDay) {
    // Uses up the player's three fights of the day in one raid, which is what its chest is
    // measured by.
    const auto fight = [&] {
        Ask<RaidBossOpen>(R"({"idx": 1})");
        for (int i = 0; i < 3; ++i) Report(*Ask<RaidBossBegin>(BEGIN), "9000");
    };
    fight();
    server.MoveClock(24 * 3600);  // at closing time nobody was there
    Loop::Run(1);
    fight();
    // Calling the second raid off settles it here, so that its chest can be looked at without
    // waiting for closing time.
    EXPECT_EQ(Ask<RaidBossCancel>()->result, "success");
    server.Edit([](Player& player) {
        // One chest for each day. The second is the one for three fights, so the three of the day
        // before were not added to it.
        EXPECT_EQ(BoxesInMail(player), 2);
        const int chest = player.notes.Page<Mailbox>().mails.back()->items[0]->value;
        EXPECT_EQ(chest, Table::Reader().RaidReward[1].RewardBox()) << "the one for three fights";
    });
}

TEST_F(RaidsTest, AFightThatIsToldLateCountsUntilTheNextDaysRaidOpens) {
    // Two fights are reported in time and the third a day later. The boxes are counted just before
    // and after that report, so whatever earlier raids have left in the mail doesn't matter.
    const auto boxesAfter = [&](bool isOpened) {
        size_t before = 0, after = 0;
        Ask<RaidBossOpen>(R"({"idx": 1})");
        Report(*Ask<RaidBossBegin>(BEGIN), "9000");
        Report(*Ask<RaidBossBegin>(BEGIN), "8000");
        const auto fight = Ask<RaidBossBegin>(BEGIN);
        server.MoveClock(24 * 3600);
        Loop::Run(1);
        server.Edit([&](Player& player) { before = BoxesInMail(player); });
        // The one difference between the two cases is whether a new raid is open when the old
        // fight is reported. The points are paid either way.
        if (isOpened) Ask<RaidBossOpen>(R"({"idx": 1})");
        EXPECT_EQ(Report(*fight, "7000")->point->cost, "26");
        Ask<InBoxList>();
        server.Edit([&](Player& player) { after = BoxesInMail(player); });
        return after - before;
    };
    EXPECT_EQ(boxesAfter(false), 1) << "the chest of the third fight";
    // The first case has moved the clock to the next day, so the player has three fights again for
    // this one.
    EXPECT_EQ(boxesAfter(true), 0);
}

TEST_F(RaidsTest, TheLastBossEndsTheRaidAndOpensTheNextGrade) {
    Ask<RaidBossOpen>(R"({"idx": 1})");
    // Health 0 in each report kills each boss in one fight, which takes exactly the three fights
    // of a day.
    for (const int boss : {2302, 2331, 2304}) {
        const auto fight =
            Ask<RaidBossBegin>(Text::Format(R"({{"idx": 1, "bossId": {0}, "team": {{"join": [1001]}}}})", boss));
        const auto ack = Report(*fight, "0");
        EXPECT_EQ(ack->killed, 1);
        EXPECT_EQ(ack->point->cost, "26");
    }
    const auto news = News();
    // The news of the third kill carries the end of the raid and the grade now beaten, and that
    // allows grade 2 to be opened at once.
    EXPECT_EQ(news->raid->state, 3);
    EXPECT_EQ(news->maxLv, 1);
    EXPECT_EQ(Ask<RaidBossOpen>(R"({"idx": 2})")->history.size(), 1);
    // The new raid is open, but its fights are counted together with those of the raid before it
    // on the same day.
    EXPECT_EQ(Result<RaidBossBegin>(R"({"idx": 2, "bossId": 2305, "team": {"join": [1001]}})"), "__raid_no_fights");
    server.Edit(
        [](Player& player) { EXPECT_EQ(BoxesInMail(player), 4) << "three bosses, and the third fight of the day"; });
}

TEST_F(RaidsTest, AtClosingTimeEverybodyHearsThatItIsOver) {
    Ask<RaidBossOpen>(R"({"idx": 1})");
    const auto fight = Ask<RaidBossBegin>(BEGIN);
    // Checks that the fight is listed and also uses up the news so far, so that what is heard
    // later must come from the closing.
    ASSERT_EQ(News()->nowList.size(), 1);
    // A minute before closing the loop has nothing to tell. After 60 seconds more it has, without
    // a request from anybody.
    server.MoveClock(11 * 3600 + 49 * 60);
    Loop::Run(1);
    EXPECT_FALSE(News());
    server.MoveClock(60);
    Loop::Run(1);
    const auto news = News();
    ASSERT_TRUE(news);
    EXPECT_EQ(news->raid->state, 3);
    // Closing stops new fights, not the report of one that was already going on.
    Check({{Result<RaidBossBegin>(OTHER_BOSS), "__raid_over"}, {Report(*fight, "0")->result, "success"}});
    EXPECT_EQ(Result<RaidBossOpen>(R"({"idx": 1})"), "__raid_closed");
    // Ten minutes after closing the next day has begun: the old raid is no longer shown, and the
    // gate may be opened again.
    server.MoveClock(600);
    EXPECT_EQ(Ask<RaidBossInfo>()->raid, nullptr) << "a new day";
    EXPECT_EQ(Result<RaidBossOpen>(R"({"idx": 1})"), "success");
}

TEST_F(RaidsTest, WhoMayComeAlong) {
    Ask<RaidBossOpen>(R"({"idx": 1})");
    const auto with = [](const std::string& team) {
        return Result<RaidBossBegin>(R"({"idx": 1, "bossId": 2302, "team": )" + team + "}");
    };
    // Somebody must fight and not just stand by, no hero may do both, and each must belong to the
    // player. The good team comes last because its fight would be in the way of the others.
    Check({{with(R"({"join": [], "standBy": [1001]})"), "__invalid_request"},
           {with(R"({"join": [1001], "standBy": [1001]})"), "__invalid_request"},
           {with(R"({"join": [1009]})"), NOT_OWNED},
           {with(R"({"join": [1001]})"), "success"}});
}

}  // namespace
