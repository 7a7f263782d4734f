#include "net/operations/Sleeping.h"

#include <gtest/gtest.h>

#include "model/rules/SleepWatch.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "net/operations/Mail.h"
#include "net/operations/Returns.h"
#include "net/operations/Stages.h"
#include "practice/account/Calendar.h"
#include "practice/account/Road.h"
#include "practice/lines/Fellow.h"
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
    void JoinGuild() {
        Arrange([](Player& player) {
            Guilds::In(player).ById(1).Admit(player.Id(), GUILD_MEM_GRD::NORMAL);
            player.account->guild->gid = 1;
        });
    }

    struct Piece {
        int minutes = 0;
        float pace = 40;
        int bestStage = 900;
        int mapId = STORY_MAP;
    };
    using Finds = std::map<int64_t, int>;  // boxes, ore and, as 0, returns

    // Of another night, with all of the bonus: that doubles boxes. The screens promise each piece as it is paid.
    Finds FindsOf(const std::vector<Piece>& pieces) {
        Finds all;
        Time::PassRealTime(7 * 86400 - Global::Utils().Secs() % 86400 + START % 86400);  // with ore, as on START
        for (const Piece& piece : pieces) {
            server.Edit([&](Player& player) {
                Account& party = *player.account;
                const auto planet = Make<Account::Map>();
                planet->mapID = 4;
                party.maps = {planet};
                party.maxLv = planet->maxLv = piece.bestStage;
                party.reborn->stagePerMin = piece.pace;
                planet->reborn = party.reborn;
                party.sleep->useTime = 0;
                player.Give(ASSET::GOODNIGHT_TICKET, 3);
            });
            EXPECT_EQ(Ask<SleepBegin>(Text::Format(R"({{"mapID": {0}}})", piece.mapId))->result, "success");
            Global::Data::User().Init(FetchAccount());
            Global::Data::Guild().Season = CurrentSeason();
            App::Game::SleepWatch watch(*Ask<SleepGet>());
            Time::PassRealTime(piece.minutes * 60 + 1);
            watch.Follow();

            const App::Game::SleepWalk& walk = watch.Walk();
            const App::Game::SleepBonus bonus = walk.Bonus();
            const int steps = bonus.MostSteps();
            const auto ack = Ask<SleepEnd>(Text::Format(R"({{"useBonusCount": {0}, "bTicket": {0}}})", steps));
            EXPECT_EQ(
                std::tuple(ack->reborn, ack->stageNo, Json::Encode(ack->box), Json::Encode(ack->candy)),
                std::tuple(walk.Returns(), walk.Stage(), Json::Encode(bonus.BoxesWith(steps)), Json::Encode(walk.ore)));
            all[0] += ack->reborn;
            for (const auto& found : {ack->box, ack->candy})
                for (const auto& [kind, count] : found) all[kind] += count;
        }
        return all;
    }
};

TEST_F(SleepServerTest, OnlyAPartyThatHasReturnedFromFarAwayMaySleep) {
    EXPECT_EQ(Begin(), "__invalid_stage");
    EXPECT_EQ(Ask<SleepBegin>(R"({"mapID": 3})")->result, "__invalid_stage");
    ReachStage(200);
    Arrange([](Player& player) { player.account->sleep->useTime = 480; });
    EXPECT_EQ(Begin(), INVALID);
    Arrange([](Player& player) { player.account->sleep->useTime = 450; });
    EXPECT_EQ(Begin(), "success");
    EXPECT_EQ(Begin(), "success") << "asked for again";

    server.MoveClock(3600);
    EXPECT_EQ(End(0, 0), "success");
    EXPECT_EQ(FetchAccount()->sleep->useTime, 479);
    EXPECT_EQ(End(0, 0), "__not_existed_reward");
    server.MoveClock(86400);
    EXPECT_EQ(FetchAccount()->sleep->useTime, 0);
}

TEST_F(SleepServerTest, WhoeverHasComeHomeFromAMapCanSleepThere) {
    for (const auto [id, row] : Table::Reader().MapData)
        EXPECT_GE(row.MinStageForReborn(), Table::ConstInt("SleepMode_MaxStage_Limit")) << row.Name();
}

TEST_F(SleepServerTest, WhoeverSleptByDayCanGoToBedBeforeMidnight) {
    ReachStage(200);
    const auto karmaOf = [this](double hours) {
        EXPECT_EQ(Begin(), "success");
        server.MoveClock(hours * 3600);
        return std::stoi(Ask<SleepEnd>("{}")->karma->cost);
    };
    server.MoveClock(12.5 * 3600);
    const int night = karmaOf(9);  // from half past midnight on
    EXPECT_EQ(karmaOf(9), night / 8) << "an hour is left, no second night";
    EXPECT_EQ(karmaOf(2), night / 480) << "and for going to bed a minute";
    EXPECT_EQ(karmaOf(12), night) << "of which the most lies in the new day";
}

TEST_F(SleepServerTest, ANightInPiecesBringsWhatItDoesInOne) {
    ReachStage(900);
    JoinGuild();
    for (const float pace : {0.7F, 2.F, 7.3F, 15.F, 900.F}) {
        const Finds whole = FindsOf({{.minutes = 480, .pace = pace}});
        EXPECT_EQ(whole.size(), 8u) << "every box and ore";
        for (const int nap : {23, 49, 230}) {
            std::vector<Piece> pieces;
            for (int slept = 0; slept < 480; slept += nap) pieces.push_back({std::min(nap, 480 - slept), pace});
            EXPECT_EQ(FindsOf(pieces), whole) << pace << " stages a minute, naps of " << nap;
        }
    }
}

TEST_F(SleepServerTest, ANapTakesNothingFromALongerWayNorFromAnotherMaps) {
    ReachStage(900);
    JoinGuild();
    const Piece night{.minutes = 100}, onPlanet{.minutes = 100, .bestStage = 125, .mapId = 4};
    const Finds whole = FindsOf({night});
    for (const int nap : {1, 6, 9, 50})
        EXPECT_EQ(FindsOf({{.minutes = nap, .bestStage = 200}, {.minutes = 3, .bestStage = 300}, night}), whole) << nap;
    Finds both = FindsOf({onPlanet});
    for (const auto& [kind, count] : whole) both[kind] += count;
    EXPECT_EQ(FindsOf({onPlanet, night, onPlanet}), both);
}

TEST_F(SleepServerTest, OreFoundBeforeThePotClosesIsInItWheneverOneWakes) {
    constexpr int HOUR = 3600;
    ReachStage(400);
    JoinGuild();
    const auto found = [&](int asleepBefore, int woken) {
        Time::PassRealTime(CurrentSeason()->end - Now() + 60);
        const auto season = CurrentSeason();
        Time::PassRealTime(season->mimic - Now() - asleepBefore);
        EXPECT_EQ(Begin(), "success");
        Time::PassRealTime(season->mimic - Now() + woken);
        EXPECT_EQ(End(0, 0), "success");
        int ore = 0;
        server.Edit([&](Player& player) { ore = Total(Guilds::In(player).CandyOf(player.Id(), season->idx)); });
        return ore;
    };
    for (const int asleepBefore : {4 * HOUR, 9 * HOUR}) {
        const int inTime = found(asleepBefore, -1);
        EXPECT_GT(inTime, 0);
        for (const int woken : {HOUR, 24 * HOUR, 50 * HOUR}) EXPECT_EQ(found(asleepBefore, woken), inTime) << woken;
    }
}

TEST_F(SleepServerTest, ANightBringsNoMoreOreWhenItsEndIsHeardOfAfterThePotHasClosed) {
    constexpr int HOUR = 3600;
    Fellow juniper(server);
    const auto found = [&](int late) {
        juniper.Ask<InBoxList>();
        int64_t closes = 0;
        server.Edit([&](Player& player) {
            player.account->maxLv = 400;
            player.account->reborn->stagePerMin = 2;
            player.account->reborn->karmaPerMin = 30;
            Guilds::In(player).ById(1).Admit(player.Id(), GUILD_MEM_GRD::NORMAL);
            closes = CurrentSeason()->mimic;
        });
        server.MoveClock(static_cast<double>(closes - server.Now() - 4 * HOUR));
        EXPECT_EQ(juniper.Ask<SleepBegin>(R"({"mapID": 1})")->result, "success");
        server.MoveClock(2 * HOUR + late);
        Ask<InBoxList>();  // meanwhile the pot has closed, or not
        const auto end = juniper.Ask<SleepEnd>(Text::Format(R"({{"late": {0}}})", late));
        EXPECT_EQ(end->result, "success");
        int ore = 0;
        server.Edit([&](Player& player) { ore = Total(Guilds::In(player).CandyOf(player.Id(), CurrentSeason()->idx)); });
        server.MoveClock(7 * 24 * HOUR);
        return ore;
    };
    const int inTime = found(0);
    EXPECT_GT(inTime, 0);
    EXPECT_EQ(found(5 * HOUR), inTime);
}

TEST_F(SleepServerTest, OreIsInThePotOfAGuildThatSaidYesInTheNight) {
    constexpr int HOUR = 3600;
    ReachStage(400);
    for (const int saysYesAfter : {1, 10}) {
        Time::PassRealTime(CurrentSeason()->end - Now() + 60);
        Time::PassRealTime(CurrentSeason()->mimic - Now() - 9 * HOUR);
        const int season = CurrentSeason()->idx;
        EXPECT_EQ(Begin(), "success");
        Time::PassRealTime(saysYesAfter * HOUR);
        server.Edit([](Player& player) { Guilds::In(player).ById(1).Admit(player.Id(), GUILD_MEM_GRD::NORMAL); });
        Time::PassRealTime((11 - saysYesAfter) * HOUR);
        EXPECT_EQ(End(0, 0), "success");
        server.Edit([=](Player& player) {
            EXPECT_GT(Total(Guilds::In(player).CandyOf(player.Id(), season)), 0) << saysYesAfter;
            Guilds::In(player).ById(1).Remove(player.Id());
        });
    }
}

TEST_F(SleepServerTest, OreOfASundayNightIsInTheNextPotWheneverOneWakes) {
    constexpr int HOUR = 3600;
    ReachStage(400);
    JoinGuild();
    const auto found = [&](int woken) {
        Time::PassRealTime(CurrentSeason()->end - Now() - HOUR / 2);
        const int season = CurrentSeason()->idx + 1;
        EXPECT_EQ(Begin(), "success");
        Time::PassRealTime(woken);
        EXPECT_EQ(End(0, 0), "success");
        int ore = 0;
        server.Edit([&](Player& player) { ore = Total(Guilds::In(player).CandyOf(player.Id(), season)); });
        return ore;
    };
    const int inTime = found(9 * HOUR);
    EXPECT_GT(inTime, 0);
    for (const int days : {6, 8}) EXPECT_EQ(found(days * 24 * HOUR), inTime) << days;
}

TEST_F(SleepServerTest, AClockThatWasAheadTakesNoOreFromLaterSleeps) {
    constexpr int DAY = 86400;
    ReachStage(400);
    JoinGuild();
    Time::PassRealTime(CurrentSeason()->end - Now() + 60);
    int ore = 0;
    for (const int ahead : {6 * DAY, 0}) {
        EXPECT_EQ(Begin(), "success");
        server.MoveClock(ahead);
        Ask<SleepGet>();
        server.MoveClock(DAY - ahead);
        EXPECT_EQ(End(0, 0), "success");
        const int before = ore;
        server.Edit(
            [&](Player& player) { ore = Total(Guilds::In(player).CandyOf(player.Id(), CurrentSeason()->idx)); });
        EXPECT_GT(ore, before);
    }
}

TEST_F(SleepServerTest, WhoSleepsNeitherComesHomeNorSetsOut) {
    ReachStage(200);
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

TEST_F(SleepServerTest, HoursAtHomeBeforeANightArePaidOnTheRoad) {
    ReachStage(200);
    const auto paidAfter = [this](int64_t cameHome) {
        Arrange([=](Player& player) {
            Road::Notes& notes = player.notes.Page<Road::Notes>();
            notes.justReturned = true;
            notes.lastOnRoad = cameHome;
        });
        EXPECT_EQ(Begin(), "success");
        server.MoveClock(3600);
        EXPECT_EQ(End(0, 0), "success");
        EXPECT_EQ(Ask<MapIn>(R"({"mapID": 1, "joins": [1001]})")->result, "success");
        const auto offs = Ask<ScenarioBegin>(R"({"stageNo": 2, "slots": [1001], "golds": "5", "reborn": 3})")->offs;
        return offs ? offs->rewards->offTime : 0;
    };
    EXPECT_EQ(paidAfter(server.Now() - 7200), 7200);
    EXPECT_EQ(paidAfter(0), 0) << "an older version has not kept it";
}

TEST_F(SleepServerTest, TheBonusCostsWhatItDidBeforeItsRequestWasOnItsWay) {
    ReachStage(200);
    Arrange([](Player& player) { player.account->reborn->karmaPerMin = 300; });  // a step more from the 34th minute on
    const auto priceAfter = [this](int seconds) {
        Begin();
        server.MoveClock(seconds);
        return Ask<SleepEnd>(R"({"useBonusCount": 1})")->remain.at(0)->cost;
    };
    EXPECT_EQ(priceAfter(34 * 60 + 1), "10");
    EXPECT_EQ(priceAfter(34 * 60 + 9), "20");

    Begin();
    server.MoveClock(60);
    EXPECT_EQ(Ask<SleepEnd>("{}")->karma->cost, "30") << "no more than a minute's, as nothing was paid";
}

TEST_F(SleepServerTest, ABonusForAllOfTheNightIsOneAlsoWhenARunHasEndedSinceTheTap) {
    ReachStage(200);
    Arrange([](Player& player) { player.Give(ASSET::GOODNIGHT_TICKET, 9); });
    const auto karmaOf = [this](int steps) {
        server.MoveClock(8 * 3600);  // another night
        Begin();
        server.MoveClock(80 * 60 + 1);  // a second ago the party has returned for the first time
        return Ask<SleepEnd>(Text::Format(R"({{"useBonusCount": {0}, "bTicket": {0}}})", steps))->karma->cost;
    };
    EXPECT_EQ(karmaOf(1), karmaOf(2));
}

TEST_F(SleepServerTest, AMagnetFoundInBedCountsForTheNight) {
    ReachStage(200);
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
    EXPECT_EQ(End(3, 1), INVALID);
    EXPECT_EQ(End(1, 2), INVALID);
    EXPECT_EQ(End(2, 0), "success");  // 20 diamonds
    server.MoveClock(6 * 3600);
    EXPECT_EQ(Begin(), "success");
    server.Edit([](Player& player) { Guilds::In(player).ById(1).Remove(player.Id()); });  // who is paid all the same
    server.MoveClock(2 * 3600);
    const auto ack = Ask<SleepEnd>(R"({"useBonusCount": 2, "bTicket": 1})");
    EXPECT_EQ(std::tuple(ack->reborn, ack->stageNo, ack->karma->cost), std::tuple(1, 80, "1080"));
    EXPECT_EQ(std::tuple(ack->remainTicket->value, ack->remain.at(0)->value), std::tuple("0", "70"));
    EXPECT_EQ(std::tuple(ack->mapID, ack->map->state), std::tuple(1, MAP_STATE_TYPE::PLAY));

    account = FetchAccount();
    EXPECT_EQ(account->_assets.At("3"), "2160");
    EXPECT_EQ(account->boxInven[103], 2 * ack->box[103]);
    EXPECT_GT(ack->box[103], 0);
    EXPECT_EQ(std::tuple(account->stage, account->reborn->count), std::tuple(1, 3)) << "the run goes on as it was";
    EXPECT_GT(Total(ack->candy), 0);
    server.Edit([&](Player& player) {
        EXPECT_EQ(Total(Guilds::In(player).CandyOf(player.Id(), CurrentSeason()->idx)), 2 * Total(ack->candy));
    });
}

}  // namespace
