/*
 * Checks the choice of stage reward rows, the gold and waiting time of quests, and which mode's
 * units a level-up reaches. The reward tests put small tables and accounts in place and ask the
 * field directly. The gold and level-up tests begin a real battle first.
 */
#include "battle/managers/Battle.h"
#include "tables/rows/CMapReward.h"
#include "tests/battle/mode/ModeTest.h"

namespace {
using App::Enum::GAME_MODE;
using StageRewardsTest = ModeTest;

TEST_F(StageRewardsTest, TheRowFitsMapAndNumberOfReturns) {
    TestTables::UseWorld({{"MapReward", R"([
        {"ID": 1, "MapID": 1, "Stage": 7, "Reborn": 2}, {"ID": 2, "MapID": 1, "Stage": 7, "Reborn": -1},
        {"ID": 3, "MapID": 1, "Stage": 7, "Reborn": 2}, {"ID": 4, "MapID": 1, "Stage": 7, "Reborn": -1},
        {"ID": 5, "MapID": 3, "Stage": 7, "Reborn": 1}, {"ID": 6, "MapID": 1, "Stage": 8, "Reborn": 1}])"}});
    UseAccount(R"("reborn": {"count": 2}, )");
    // Rows 1 and 3 both match two returns, and the later one wins. Stage 8 has a row for one
    // return only and none with -1 to fall back on, so it gives nothing.
    EXPECT_EQ(field->GetReward(7).ID(), 3);
    EXPECT_FALSE(field->GetReward(8));
    EXPECT_FALSE(field->GetPlanetReward(7));
    UseAccount(R"("reborn": {"count": 5}, "maps": [{"mapID": 3, "state": 1, "reborn": {"count": 1}}], )");
    // Five returns match no row exactly, so a row with -1 serves, here the first of the two. The
    // planet reward goes by map 3's own count of 1.
    EXPECT_EQ(field->GetReward(7).ID(), 2);
    EXPECT_EQ(field->GetPlanetReward(7).ID(), 5);
}

TEST_F(StageRewardsTest, AStagePaysTheBetterOfItsOwnGoldAndTheQuests) {
    Begin({1001}, {{WALKER}});
    EXPECT_EQ(field->StageGainGolds(), 120 + 15 * 5);
    HireHelper();  // 100 gold in 4 seconds
    // The quest's 25 a second times 8 is 200, just above the stage's 195.
    EXPECT_EQ(field->StageGainGolds(), 100 / 4 * 8);
    EXPECT_TRUE(field->Helper());
    Global::Data::User().ShopBuff().Set(App::Enum::SHOP_BUFF::DANCE_TIME_DOWN, 12.7);
    // The cut of 12.7 is larger than the quest's 4 seconds, yet the time stops at 1.
    EXPECT_EQ(field->QuestCoolTime(), 1);
}

using ModeEventsTest = ModeTest;

TEST_F(ModeEventsTest, ALevelUpReachesTheUnitOfTheRunningMode) {
    Begin({1001}, {{WALKER}});
    const BigInteger before = Hero()->MaxHP();
    field->party[0]->LevelUp(40);
    const BigInteger grown = Hero()->MaxHP();
    EXPECT_GT(grown, before);

    Global::Manager::Battle().SetMode(Make<Field>(GAME_MODE::PLANET));
    Global::Manager::Battle().SetMode(Make<Field>(GAME_MODE::GOODNIGHT));
    field->party[0]->LevelUp(50);
    // The old field no longer runs, so its hero keeps the earlier health.
    EXPECT_EQ(Hero()->MaxHP(), grown);
    EXPECT_EQ(Core::RunningBattle::Inst().Mode(), GAME_MODE::GOODNIGHT);
    // The planet mode can still be reached after another has taken its place.
    EXPECT_TRUE(Global::Manager::Battle().Planet());
    EXPECT_FALSE(Global::Manager::Battle().Last(GAME_MODE::GOODNIGHT));
}

}  // namespace
