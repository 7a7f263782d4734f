/*
 * Asks a practice server for rank lists and player profiles as a client would, and compares the
 * replies with places worked out from values set on the player's account beforehand. Arrange puts
 * the account in the wanted state, Rank sends the request for one list type, and server.MoveClock
 * carries the server into the following days, on which the stage list depends. The expected places
 * are counted against the rivals the server brings along, so they shift when the values of those
 * rivals change.
 */
#include "net/operations/Rankings.h"

#include <gtest/gtest.h>

#include "practice/account/Calendar.h"
#include "practice/account/CaveNotes.h"
#include "practice/society/Guilds.h"
#include "practice/society/Standings.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;

class RankingsTest : public ServerTest {
protected:
    template <class Reply>
    static Ref<Reply> Rank(int type) {
        // The callback holds its own reference to the reply and fills it in while Settle runs, so
        // the return has to come after Settle. The JSON is decoded without looking at the
        // callback's first argument, which lets a test read a refusal from result.
        const auto reply = Make<Reply>();
        ApiTrans::Inst().Push(Make<RankDataGet::Req>(type), [reply](const std::string&, const std::string& json,
                                                                    auto&) { Json::DecodeInto(json, *reply); });
        Settle();
        return reply;
    }
};

TEST_F(RankingsTest, EachRankIsThePlaceInItsList) {
    EXPECT_EQ(Rank<RankDataGet::PvPAck>(1)->ranking, 0) << "no duel team yet";
    EXPECT_EQ(Rank<RankDataGet::CandyAck>(3)->result, "__guild_not_joined");
    EXPECT_EQ(Rank<RankDataGet::CandyAck>(9)->result, INVALID);
    Arrange([](Player& player) {
        player.account->maxLv = 500;
        player.account->nowMax = 399;  // between the fifth rival and the sixth
        player.account->reborn->count = 2;
        player.account->pvp->team = {1001};
        player.account->pvp->points = 100;
        // Before this the candy list of type 3 answered "__guild_not_joined". Membership and ore
        // are entered for the current season.
        GuildHall& hall = Guilds::In(player).ById(3);
        hall.Admit(player.Id(), GUILD_MEM_GRD::NORMAL).AddCandy(CurrentSeason()->idx, 7030, 12);
    });
    EXPECT_EQ(Rank<RankDataGet::PvPAck>(0)->ranking, 6);
    const auto own = Rank<RankDataGet::CandyAck>(2);
    EXPECT_EQ(std::tuple(own->global->ranking, own->zone->ranking, own->candy[7030]), std::tuple(3, 3, 12))
        << "golden ore counts most";
    EXPECT_EQ(Rank<RankDataGet::CandyAck>(3)->ranking, 2);

    // List 4 looks back at the day before: after one day it holds the run arranged above, after a
    // second day it is empty.
    server.MoveClock(86400);
    const auto stages = Rank<RankDataGet::MapStageAck>(4)->stageRankInfoList;
    ASSERT_FALSE(stages.empty());
    // maxStage is one more than nowMax, so 399 becomes 400, and the higher maxLv of 500 plays no
    // part. Place 6 follows from the five rivals ahead.
    EXPECT_EQ(std::tuple(stages[0]->mapID, stages[0]->ranking, stages[0]->maxStage, stages[0]->rebornCount),
              std::tuple(1, 6, 400, 2));
    server.MoveClock(86400);
    EXPECT_TRUE(Rank<RankDataGet::MapStageAck>(4)->stageRankInfoList.empty()) << "no return on that day";
}

TEST_F(RankingsTest, ATripToAPlanetCountsAfterAReturnFromTheRoad) {
    const auto standAt = [this](int stage) {
        Arrange([stage](Player& player) {
            player.account->reborn->count = 1;
            player.account->maps = {Make<Account::Map>()};
            Json::DecodeInto(R"({"mapID": 2, "reborn": {}})", *player.account->maps[0]);
            player.account->maps[0]->nowMax = stage - 1;
        });
    };
    // The account stands at stage 1 when the day ends, yet the list must show 40. The best stage
    // of a day therefore has to be kept when it is reached and can't be read from the account
    // later.
    standAt(40);
    standAt(1);  // home again
    server.MoveClock(86400);
    const auto stages = Rank<RankDataGet::MapStageAck>(4)->stageRankInfoList;
    ASSERT_FALSE(stages.empty());
    EXPECT_EQ(std::tuple(stages[0]->mapID, stages[0]->maxStage), std::tuple(2, 40));
}

TEST_F(RankingsTest, YesterdayWasADayWithoutAnybody) {
    Arrange([](Player& player) {
        player.account->nowMax = 399;
        player.account->reborn->count = 2;
    });
    // Three days pass at once, so the day before the request is one on which nobody played, and
    // the earlier stand of 399 must not be carried over to it.
    server.MoveClock(3 * 86400);
    EXPECT_TRUE(Rank<RankDataGet::MapStageAck>(4)->stageRankInfoList.empty());
}

TEST_F(RankingsTest, RivalsRunWhereTheyMayAndWithHeroesWhoMay) {
    for (int weekday = 0; weekday < 7; ++weekday) {
        // 3 January 2027 is a Sunday, so the loop meets every weekday once.
        const LocalTime day = LocalTime(2027, 1, 3).AddDays(weekday);
        const std::vector<int> resting = RestingOn(day);
        for (const Standing& rival : Standings::Rivals(day)) {
            // Comparing two conditions checks both directions: a rival below the required level
            // must have no distance, and one at or above it must have some.
            EXPECT_EQ(rival.caveDistance > 0, rival.partyLv >= Table::ConstInt("Cave_EnterForReqLv")) << rival.nick;
            for (const auto& member : rival.caveWalk->pcList)
                EXPECT_EQ(std::ranges::count(resting, member->idx), 0) << rival.nick << " on day " << weekday;
        }
    }
}

TEST_F(RankingsTest, OthersSeeAProfileAndNoWallet) {
    EXPECT_EQ(Result<UserSummary>(R"({"nick": "Nobody"})"), "__not_existed_account");
    EXPECT_EQ(Ask<UserSummary>(R"({"nick": "Wickerwren"})")->infobyMap[1]->MaxLv, 880);
    const auto own = Ask<UserSummary>(R"({"nick": "Lantern1"})");
    EXPECT_EQ(own->partyLv, 1);
    EXPECT_FALSE(own->assets.Contains(static_cast<int>(ASSET::DIAMOND)));

    Arrange([](Player& player) {
        player.account->partyLv = 20;
        player.Grant(REWARD_TYPE::SHOP_BUFF, 1, 9);
    });
    const auto later = Ask<UserSummary>(R"({"nick": "Lantern1"})");
    EXPECT_GT(later->stats.At("MAX_CHAR_LV"), 0);
    EXPECT_EQ(later->stats.At("LEVEL_DOWN"), 1) << "with what was bought in the shop";
}

}  // namespace
