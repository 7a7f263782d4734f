/*
 * Checks when the start of a stage is sent to the practice server as a BEGIN request, what that
 * request carries and what its answer sets off. The tests drive a stage mode against a server that
 * keeps a journal of requests and can be told to refuse or ignore some. They change the party, the
 * constants or the clock, load or win stages, and compare the journal with what they expect. The
 * later tests follow an absence and a new guild season on the same kind of account.
 */
#include "battle/managers/Battle.h"
#include "battle/mode/Field.h"
#include "core/links/Application.h"
#include "model/social/Guild.h"
#include "model/user/OffRewards.h"
#include "modes/stage/BeginChores.h"
#include "tests/support/StageTest.h"

using Practice::Trick;
using testing::ElementsAre;

namespace {

class BeginReports : public StageTest {
protected:
    // Loads a stage as a replay would, and answers whether that was reported.
    bool Reports(int stage) {
        // Earlier requests are settled before the journal is emptied, or a late one would count as
        // a report of this load.
        Settle();
        server.journal.Clear();
        mode->ClearWithoutPC(true);
        mode->Load(stage, false);
        return !Sent(BEGIN).empty();
    }

    // The clock moves between loading the account and playing the scene, so the game finds stage 5
    // after a gap. The listener joins after Play and counts the events raised from then on.
    void StartAfterAbsence(int returns) {
        LoadAccount([returns](Practice::Player& player) {
            player.account->stage = 5;
            player.account->maxLv = 100;
            player.account->reborn->count = returns;
            player.Hero(HERO)->level.SetValue(100);
        });
        server.MoveClock(1200);
        Play(Make<App::Game::Scenario>());
        mode->OffRewardEvent.Add([this] { ++shown; });
    }

    int shown = 0;
};

// With a best stage of 100, the constant 0.5 gives 50 as the reach while away. 61 differs from the
// last stage and still goes unreported, so a new number alone is no reason.
TEST_F(BeginReports, OnlyAChangeOrANamedStageIsReported) {
    consts["REBORN_MIN_STAGE"] = 70;
    consts["STAGE_PROGRESS_PAR2"] = 0.5f;
    Start(60, 100);
    mode->Pause();
    EXPECT_THAT(Sent(BEGIN), ElementsAre("60"));
    EXPECT_FALSE(Reports(60));
    EXPECT_FALSE(Reports(61));

    EXPECT_TRUE(Reports(50)) << "the highest stage while away";
    EXPECT_TRUE(Reports(70)) << "the first that allows a return";
    EXPECT_TRUE(Reports(100)) << "the best";
    EXPECT_TRUE(Reports(101)) << "a new one";

    Hero()->LevelUp(2);
    EXPECT_TRUE(Reports(60));
    EXPECT_FALSE(Reports(60));

    // The two refusals fall on 81 and the first 60, as 80 sends nothing. The second 60 goes out
    // again and is accepted, which silences the third.
    server.mischief.Plan(BEGIN, Trick::Refuse("__busy"), 2);
    user.SetReturnReservation(80, 1, false);
    EXPECT_FALSE(Reports(80));
    EXPECT_TRUE(Reports(81)) << "the one after a reserved return";
    EXPECT_TRUE(Reports(60)) << "the last one has failed";
    EXPECT_TRUE(Reports(60));
    EXPECT_FALSE(Reports(60));
}

TEST_F(BeginReports, OneThatStillWaitsTellsOfItsOwnStage) {
    server.mischief.Plan(BEGIN, Trick::IGNORE, 2);
    Start();
    // Two wins lead from 1 to 3 while the journal holds just the 1. The third win adds 4, and the
    // stages between are not made up for.
    Win(2);
    Settle();
    EXPECT_THAT(Sent(BEGIN), ElementsAre("1"));
    Win();
    Settle();
    EXPECT_THAT(Sent(BEGIN), ElementsAre("1", "4"));
}

TEST_F(BeginReports, TextsWaitForAReportThatIsAnswered) {
    consts["REBORN_MIN_STAGE"] = 70;
    // 0.1 puts the reach while away at 10, so 60 is no named stage here.
    consts["STAGE_PROGRESS_PAR2"] = 0.1f;
    Start(60, 100, [](Practice::Player& player) {
        player.Grant(App::Enum::REWARD_TYPE::CHARACTER, 1, 1002);
        player.account->slots = {HERO};
    });
    mode->Pause();
    Hero()->SetParam("{\"a\":1}");
    user.CharacterInven()[1002]->param = "{\"b\":1}";  // who helps from the bench
    EXPECT_FALSE(Reports(60));
    // The refused report must leave the texts pending: the next one carries both, and the one
    // after it none.
    server.mischief.Plan(BEGIN, Trick::Refuse("__busy"));
    EXPECT_TRUE(Reports(100));

    EXPECT_TRUE(Reports(60));
    mode->SendBegin(StageMode::BEFORE_REQUEST, nullptr);
    EXPECT_THAT(Sent(BEGIN, "param.1001"), ElementsAre("{\"a\":1}", "none"));
    EXPECT_THAT(Sent(BEGIN, "param.1002"), ElementsAre("{\"b\":1}", "none"));
}

TEST_F(BeginReports, APartyChangedJustBeforeTheEndIsReportedOnce) {
    Start(60, 100, [](Practice::Player& player) { player.Grant(App::Enum::REWARD_TYPE::CHARACTER, 1, 1002); });
    mode->Pause();
    Settle();
    server.journal.Clear();
    mode->ReportParty();
    // Both calls end in one request, whose slots are read after 1002 has gone. A list taken at the
    // first call would still name it.
    user.DelPartyUnit(1002);
    mode->ReportParty();
    mode->Leave();
    Settle();
    EXPECT_THAT(Sent(BEGIN, "slots"), ElementsAre("[1001]"));
}

TEST_F(BeginReports, OneThatExpiresReloadsTheAccountAndGoesNoFurther) {
    struct Counting : Core::Application {
        void Reload() override { ++reloads; }
        int reloads = 0;
    };
    const Counting& app = Core::Application::Use<Counting>();
    Start();
    mode->Pause();
    Settle();
    server.mischief.Plan(BEGIN, Trick::Refuse("__expired_time"));
    // The callback stands for whatever would follow an accepted report, so it must not run.
    mode->SendBegin(StageMode::BEFORE_REQUEST, [] { ADD_FAILURE(); });
    Settle();
    EXPECT_EQ(app.reloads, 1);
}

TEST_F(BeginReports, TheReachWhileAwayFollowsThePartysHp) {
    std::string rows = "[";
    for (int stage = 1; stage <= 900; ++stage) rows += Text::Format("{{Idx: {0}, TotalHp: \"{0}000\"}},", stage);
    tables["StageHp"] = rows + "]";
    consts["STAGE_PROGRESS_HP_COMPARE"] = 2;
    consts["STAGE_PROGRESS_PAR1"] = 0.5f;
    consts["STAGE_PROGRESS_PAR2"] = 0.4f;
    Start(10, 900);

    // Row n holds n thousand health, so 50'500 lies past row 50 and gives 51. The current stage 10
    // is the lower bound, and 0.4 * 900 = 360 the upper one.
    const std::pair<int, int> cases[] = {{100'000, 100}, {300'000, 300}, {50'500, 51}, {1'000, 10}, {9'000'000, 360}};
    for (const auto& [hp, stage] : cases) {
        user.SetTotalHP(hp);
        EXPECT_EQ(mode->MaxEnableLv(), stage) << hp;
    }
}

TEST_F(BeginReports, AnAbsenceIsRewardedOnceAndMovesThePartyOn) {
    StartAfterAbsence(2);
    Loop::Run(0.9);
    EXPECT_EQ(shown, 0);
    LoadsNext(4);
    EXPECT_GT(loads.back(), 10);
    EXPECT_EQ(loads.back(), Global::Data::OffRewards().stageNo);
    EXPECT_GT(Balance(ASSET::GOLD), 1000);
    Win(2);
    EXPECT_EQ(shown, 1);
}

TEST_F(BeginReports, WhereARideHasLedIsToldAlsoWhenAnOlderReportIsAnsweredMeanwhile) {
    consts["STAGE_PROGRESS_PAR2"] = 0.5f;
    Start(60, 100);
    ASSERT_TRUE(Reaches(STAGE_STATE::BATTLE));
    // The load is forced before the report of 60 is settled. That answer must not be taken for one
    // about 75.
    mode->LoadForce(75, false);
    Settle();
    LoadsNext();
    Settle();
    EXPECT_THAT(Sent(BEGIN), ElementsAre("60", "75"));
}

TEST_F(BeginReports, ItsRewardIsKeptButNoStageLoadsInAnotherScene) {
    StartAfterAbsence(2);
    Settle();
    mode->Leave();
    const auto duel = Make<App::Game::Field>(App::Enum::GAME_MODE::PVP);
    scene->Play(duel);
    Loop::Run(5);

    // The progress reaches the user, but the one load remains that of stage 5.
    EXPECT_GT(user.Stage(), 10);
    EXPECT_THAT(loads, ElementsAre(5));
    EXPECT_TRUE(mode->Ctrls().All().empty());
    EXPECT_EQ(duel->StageNo(), 0);
}

TEST_F(BeginReports, ANewGuildSeasonEmptiesTheCandyAndIsAnnouncedOnce) {
    using App::Game::BeginChores::FollowGuildSeason;
    Start();
    Settle();
    user.SetGuild(1);
    user.GuildUUID = "member";
    const auto season = Global::Data::Guild().Season;
    const auto candy = user.Assets()[ASSET::GUILD_CANDY3];

    candy->SetCost("9");
    // Before a request the candy is emptied, yet false comes back and leaves the announcement to
    // the load. Once announced, the same season leaves the new 4 alone.
    EXPECT_FALSE(FollowGuildSeason(season, StageMode::BEFORE_REQUEST));
    EXPECT_EQ(candy->Value(), 0);
    EXPECT_TRUE(FollowGuildSeason(season, StageMode::BY_LOAD));
    candy->SetCost("4");
    EXPECT_FALSE(FollowGuildSeason(season, StageMode::BY_LOAD));
    EXPECT_EQ(candy->Value(), 4);
}

}  // namespace
