#include <set>

#include "net/operations/PvPMatches.h"
#include "practice/account/Fight.h"
#include "practice/society/Standings.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;

TEST_F(ServerTest, EveryRivalBringsHeroesWhoCanFight) {
    Arrange([](Player& player) {
        for (const int hero : {1003, 1006, 1007}) player.Grant(REWARD_TYPE::CHARACTER, 1, hero);
        player.account->pvp->team = {1001, 1003, 1006, 1007};
        player.Tickets(CONTENT_PRICE_TYPE::PVP)->AddTicket(200);
    });
    std::set<int64_t> met;
    for (int match = 0; match < 200 && met.size() < Standings::Rivals().size(); ++match) {
        const int64_t rival = Ask<PvPNextGet>()->uid;
        const auto start = Ask<PvPGameStart>(Make<PvPGameStart::Req>(rival));
        ASSERT_EQ(start->result, "success") << rival;
        EXPECT_EQ(start->account->pvp->team.size(), 4u);
        for (const int hero : start->account->pvp->team) EXPECT_TRUE(start->account->characters.Contains(hero)) << hero;
        met.insert(rival);
    }
    EXPECT_EQ(met.size(), Standings::Rivals().size());
}

TEST_F(ServerTest, AFightIsReportedOnceWithItsOwnKey) {
    server.Edit([](Player& player) {
        const std::string given_up = Fight::Begin(player, GAME_MODE::DUNGEON, 7);
        const std::string key = Fight::Begin(player, GAME_MODE::PVP, 9);
        EXPECT_THROW(Fight::End(player, GAME_MODE::DUNGEON, given_up), Refusal);
        EXPECT_THROW(Fight::End(player, GAME_MODE::DUNGEON, key), Refusal);
        EXPECT_EQ(Fight::Of(player, GAME_MODE::PVP, key).subject, 9);
        EXPECT_EQ(Fight::End(player, GAME_MODE::PVP, key).subject, 9);
        for (const std::string& used : {key, std::string()})
            EXPECT_THROW(Fight::End(player, GAME_MODE::PVP, used), Refusal);
        EXPECT_THROW(Fight::End(player, GAME_MODE::NONE, ""), Refusal);
    });
}

}  // namespace
