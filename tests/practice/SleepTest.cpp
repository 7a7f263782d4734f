/*
 * Puts the party to sleep and wakes it on a moved clock, then checks what the night brings and who
 * may sleep at all. A sleep runs from SleepBegin to SleepEnd, and its length is whatever
 * server.MoveClock adds in between. ReachStage sets the rates per minute from which stages and
 * karma are reckoned, and JoinGuild is needed wherever ore is to reach a pot. Minutes slept are
 * counted per day up to 480, so tests with several sleeps have to watch that sum.
 */
#include "net/operations/Sleeping.h"

#include <gtest/gtest.h>

#include "net/operations/Returns.h"
#include "net/operations/Stages.h"
#include "practice/account/Calendar.h"
#include "practice/account/Road.h"
#include "practice/society/Guilds.h"
#include "tables/rows/CMapData.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;

class SleepServerTest : public ServerTest {
protected:
    static std::string Begin() { return Ask<SleepBegin>(R"({"mapID": 1})")->result; }
    static std::string End(int steps, int tickets) {
        return Ask<SleepEnd>(Text::Format(R"({{"useBonusCount": {0}, "bTicket": {1}}})", steps, tickets))->result;
    }
    void ReachStage(int stage) {
        Arrange([=](Player& player) {
            player.account->maxLv = stage;
            player.account->reborn->stagePerMin = 2;
            player.account->reborn->karmaPerMin = 30;
            player.account->reborn->count = 3;
        });
    }
    // Membership is entered on both sides, in the hall's list and as gid in the account.
    void JoinGuild() {
        Arrange([](Player& player) {
            Guilds::In(player).ById(1).Admit(player.Id(), GUILD_MEM_GRD::NORMAL);
            player.account->guild->gid = 1;
        });
    }
};

TEST_F(SleepServerTest, OnlyAPartyThatHasReturnedFromFarAwayMaySleep) {
    EXPECT_EQ(Begin(), "__invalid_stage");
    EXPECT_EQ(Ask<SleepBegin>(R"({"mapID": 3})")->result, "__invalid_stage");
    ReachStage(200);
    Arrange([](Player& player) { player.account->sleep->useTime = 480; });
    EXPECT_EQ(Begin(), INVALID);
    // With 450 minutes used, 30 are left. The hour slept below therefore brings useTime to 480 and
    // not to 510.
    Arrange([](Player& player) { player.account->sleep->useTime = 450; });
    EXPECT_EQ(Begin(), "success");

    server.MoveClock(3600);
    EXPECT_EQ(End(0, 0), "success");
    EXPECT_EQ(FetchAccount()->sleep->useTime, 480);
    EXPECT_EQ(End(0, 0), "__not_existed_reward");
    server.MoveClock(86400);
    EXPECT_EQ(FetchAccount()->sleep->useTime, 0);
}

TEST_F(SleepServerTest, WhoeverHasComeHomeFromAMapCanSleepThere) {
    // Checks the tables themselves: no map may allow a return from a stage lower than the one
    // sleeping requires, or a party could come home and still be refused a sleep.
    for (const auto [id, row] : Table::Reader().MapData)
        EXPECT_GE(row.MinStageForReborn(), Table::ConstInt("SleepMode_MaxStage_Limit")) << row.Name();
}

TEST_F(SleepServerTest, ADaysNapsBringNoMoreChestsThanANight) {
    ReachStage(200);
    const auto sleep = [this](int minutes) {
        server.MoveClock(minutes * 60);
        return Total(Ask<SleepEnd>("{}")->box);
    };
    // Goes forward to the next whole number of days after START. Eight hours past it this moves 16
    // hours, and exactly on it a full day, so a new day's minutes are open each time.
    const auto untilNextNoon = [this] { server.MoveClock(86400 - (server.Now() - START) % 86400); };
    Begin();
    const int night = sleep(480);
    for (const int minutes : {5, 60, 100, 300}) {
        untilNextNoon();
        // Begin refuses once the 480 minutes are used up, which ends the loop. Naps of 100 minutes
        // fit five times, and the last of them counts for 80.
        int chests = 0;
        while (Begin() == "success") chests += sleep(minutes);
        EXPECT_LE(chests, night) << minutes;
        EXPECT_GT(chests, 0) << minutes;
    }
    untilNextNoon();
    Begin();
    EXPECT_EQ(sleep(480), night);
}

TEST_F(SleepServerTest, OreOfANightInWhichThePotClosesIsForTheNext) {
    ReachStage(200);
    JoinGuild();
    const auto found = [this](double hours) {
        Begin();
        server.MoveClock(hours * 3600);
        return Total(Ask<SleepEnd>("{}")->candy);
    };
    const auto inPot = [this](int season) {
        int ore = 0;
        server.Edit([&](Player& player) { ore = Total(Guilds::In(player).CandyOf(player.Id(), season)); });
        return ore;
    };
    int season = 0;
    server.Edit([&](Player&) { season = CurrentSeason()->idx; });
    // The sleep starts before the pot closes and ends an hour after, and all of its ore must go to
    // the following season, with none for the old one.
    const int closed = found(25);  // from Friday noon, when the pot has a day left
    EXPECT_GT(closed, 0);
    EXPECT_EQ(std::pair(inPot(season), inPot(season + 1)), std::pair(0, closed));
    // 25 and 34 hours after Friday noon it is Sunday, 23:00. The next three hours reach into
    // Monday, and their ore is added to the same pot.
    server.MoveClock(34 * 3600);
    const int overSunday = found(3);
    EXPECT_GT(overSunday, 0) << "of Monday's first hours";
    EXPECT_EQ(inPot(season + 1), closed + overSunday);
}

TEST_F(SleepServerTest, WhoSleepsNeitherComesHomeNorSetsOut) {
    ReachStage(200);
    // A stand of 100 makes a return possible, so that the sleep is the only reason for the
    // refusal. The same two requests succeed after waking.
    Arrange([](Player& player) { player.account->nowMax = 100; });
    const auto comeHome = [] { return Ask<GameReborn>(R"({"reborn": 3, "reward": "500"})")->result; };
    const auto setOut = [] { return Ask<MapIn>(R"({"mapID": 1, "joins": [1001]})")->result; };
    EXPECT_EQ(Begin(), "success");
    EXPECT_EQ(comeHome(), INVALID);
    EXPECT_EQ(setOut(), INVALID);
    server.MoveClock(3600);
    EXPECT_EQ(End(0, 0), "success");
    EXPECT_EQ(comeHome(), "success");
    EXPECT_EQ(setOut(), "success");
}

TEST_F(SleepServerTest, AMagnetFoundInBedCountsForTheNight) {
    ReachStage(200);
    // The change is made after Begin and before the clock moves. Both sleeps last two hours, so a
    // difference in karma can only come from what was granted.
    const auto sleep = [this](const auto& meanwhile) {
        Begin();
        server.Edit(meanwhile);
        server.MoveClock(2 * 3600);
        return BigInteger(Ask<SleepEnd>("{}")->karma->cost);
    };
    const BigInteger usual = sleep([](Player&) {});
    EXPECT_GT(sleep([](Player& player) { player.Grant(REWARD_TYPE::ARMS, 1, 2001003); }), usual);
}

TEST_F(SleepServerTest, ANightPaysWhatWasPromisedAndTheBonusIsPaidFor) {
    ReachStage(200);
    JoinGuild();
    Arrange([](Player& player) { player.Give(ASSET::GOODNIGHT_TICKET, 1); });
    EXPECT_EQ(Begin(), "success");
    const auto promise = Ask<SleepGet>();
    EXPECT_EQ(promise->maxLv, 160);
    EXPECT_EQ(promise->rewards.at(0)[3]->b, 101);

    server.MoveClock(2 * 3600);  // 240 stages: a return, and half of a second run
    // Asking for too many bonus steps or for more tickets than are held is refused without ending
    // the sleep, so the valid request after it still finds the night to be paid.
    EXPECT_EQ(End(3, 1), INVALID);
    EXPECT_EQ(End(1, 2), INVALID);
    EXPECT_EQ(End(2, 0), "success");  // 20 diamonds
    server.MoveClock(6 * 3600);
    EXPECT_EQ(Begin(), "success");
    server.MoveClock(2 * 3600);
    const auto ack = Ask<SleepEnd>(R"({"useBonusCount": 2, "bTicket": 1})");
    // 2 stages a minute for 120 minutes make 240: 160 for one return, up to the promised maxLv,
    // and 80 into the next run.
    EXPECT_EQ(std::tuple(ack->reborn, ack->stageNo, ack->karma->cost), std::tuple(1, 80, "1080"));
    EXPECT_EQ(std::tuple(ack->remainTicket->value, ack->remain.at(0)->value), std::tuple("0", "70"));
    EXPECT_EQ(std::tuple(ack->mapID, ack->map->state), std::tuple(1, MAP_STATE_TYPE::PLAY));

    account = FetchAccount();
    // Two nights of equal length have been paid by now, so the account holds twice what the last
    // reply names: 2 * 1080 karma, and likewise for boxes and ore.
    EXPECT_EQ(account->_assets.At("3"), "2160");
    EXPECT_EQ(account->boxInven[103], 2 * ack->box[103]);
    EXPECT_GT(ack->box[103], 0);
    // The reply speaks of a return, but it belongs to the night only. The account's own count
    // stays at the 3 set by ReachStage.
    EXPECT_EQ(std::tuple(account->stage, account->reborn->count), std::tuple(1, 3)) << "the run goes on as it was";
    EXPECT_GT(Total(ack->candy), 0);
    server.Edit([&](Player& player) {
        EXPECT_EQ(Total(Guilds::In(player).CandyOf(player.Id(), CurrentSeason()->idx)), 2 * Total(ack->candy));
    });
}

}  // namespace
