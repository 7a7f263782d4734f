/*
 * Checks the helper's gold, stone and dance on the road, and the jump of a hero on a planet. The
 * tests run the real frame loop against the practice server and compare three things: what the
 * mode shows, which requests were sent and what the server has stored. A planet has requests and a
 * stage of its own, and the last two tests make sure that the story's are left alone.
 */
#include "battle/kinds/Helper.h"
#include "battle/show/ZYXAttachment.h"
#include "tests/support/StageTest.h"

using testing::ElementsAre;

namespace {

using HelperOnTheRoad = StageTest;
using PlanetJump = StageTest;

TEST_F(HelperOnTheRoad, QuestGoldOfAPauseReachesTheServerOnce) {
    Start();
    ASSERT_TRUE(Reaches(STAGE_STATE::BATTLE));
    mode->Pause();
    const BigInteger before = Balance(ASSET::GOLD);
    // The extra tenth carries the clock safely past the third cool time, so exactly three rewards
    // are due.
    Loop::Run(App::Unit::Helper::GetQuestCoolTime() * 3 + 0.1);
    mode->Helper()->SwitchQuest(true);
    EXPECT_EQ(Balance(ASSET::GOLD), before + App::Unit::Helper::GetQuestReward() * 3);

    // The second round has no new gold to report, so a single request in the journal proves that
    // the first was not repeated.
    for (int sync = 0; sync < 2; ++sync) {
        mode->SyncForGolds(true);
        Settle();
        Loop::Run(6);
    }
    EXPECT_EQ(Sent("_asset_apply_gold").size(), 1u);
    server.Edit([&](Practice::Player& player) { EXPECT_EQ(player.Balance(ASSET::GOLD), Balance(ASSET::GOLD)); });
}

TEST_F(HelperOnTheRoad, AFoundStoneShowsTwoSecondsLater) {
    Start();
    ASSERT_TRUE(Reaches(STAGE_STATE::BATTLE));
    const auto effects = [&] { return mode->Helper()->Viewer()->GetAllBelow<ZYXAttachment>().size(); };
    mode->Helper()->GainStone = true;
    // The checks at 1.9 and 2.1 seconds enclose the two-second delay from both sides.
    Loop::Run(1.9);
    EXPECT_EQ(effects(), 0u);
    Loop::Run(0.2);
    EXPECT_EQ(effects(), 1u);
}

TEST_F(HelperOnTheRoad, APlanetsDanceIsReportedAsThePlanets) {
    consts["STAGE_BOX_SPAWN_RATIO"] = 10000;
    StartPlanet(2);
    const BigInteger before = Balance(ASSET::DIAMOND);
    ASSERT_TRUE(Reaches(STAGE_STATE::DANCE));
    Loop::Run(0.5);
    // The helper is tapped as often as a box may be touched, which completes the dance before the
    // stage moves on.
    for (int tap = 0; tap < consts["STAGE_BOX_TOUCH_MAX"]; ++tap) mode->Helper()->OnClickEvent(false);
    LoadsNext();
    ASSERT_TRUE(StepUntil([&] { return !Sent("_map_helper_dance_reward").empty(); }, 60));

    EXPECT_THAT(Sent("_map_helper_dance_reward", "asset"), ElementsAre("2"));
    EXPECT_THAT(Sent("_helper_dance_reward"), ElementsAre());
    EXPECT_GT(Balance(ASSET::DIAMOND), before) << "a refusal would take them back";
}

TEST_F(PlanetJump, MovesThePlanetsStageAndNotTheStorys) {
    LoadAccount([](Practice::Player& player) {
        // OnPlanet returns an edit of its own, which is applied first; the lines after it build on
        // the planet that it sets up.
        OnPlanet(2)(player);
        player.Grant(App::Enum::REWARD_TYPE::CHARACTER, 1, 1004);
        player.Hero(1004)->param = R"({"_g":100})";
        player.Hero(1004)->active[4]->level = 100;  // never fails
        // The planet keeps its own line-up, so the jumper has to be placed in the slots of the map
        // and not in those of the story.
        player.account->maps[0]->slots = {HERO, 1004};
        player.account->maps[0]->maxLv = 60;
    });
    Play(Make<App::Game::Planet>());
    ASSERT_TRUE(Reaches(STAGE_STATE::JUMP));
    LoadsNext();

    EXPECT_THAT(Sent("_pc_skill_use", "idx"), ElementsAre("1004"));
    EXPECT_GE(loads.back(), 6);
    server.Edit([&](Practice::Player& player) {
        // The server must have stored the stage that the game loaded last, and on the planet's
        // map; the story's stage may not have moved with it.
        EXPECT_EQ(player.account->maps[0]->stage, loads.back());
        EXPECT_LE(player.account->stage, 1);
    });
}

}  // namespace
