/*
 * Tests the gauges that belong to a character and are stored as text in the account: one filled by
 * kills, which opens a fight with a special skill, and one that lets the party jump over stages.
 * The tests write a gauge into the server's account, fight, and compare the unit, the client's
 * user data and the server. For the jump the server's answer decides, so refused and lost replies
 * are tried as well.
 */
#include "battle/kinds/Corvane.h"
#include "battle/kinds/Shaman.h"
#include "tests/battle/kinds/AccountField.h"

using namespace App::Enum;
using namespace App::Unit;
using Practice::Trick;

namespace {

using SoulTest = AccountFieldTest;

TEST_F(SoulTest, KillsFillTheGaugeWhichOutlastsARestartAndOpensTheNextFight) {
    // This text is not JSON, so the gauge must begin at 0.
    Recruit(1008, "no gauge");
    // Three are killed and the fourth stays alive, so the stage is not cleared in between.
    Begin({{2011}, {2011}, {2011}, {2011, 200, 12}});
    TakeErrors();
    FreezeFighters();
    Loop::Run(0.3);
    for (int kills = 0; const int gauge : {40, 80, 100}) {
        field->UnitsOf(UNIT_GROUP::ENEMY)[kills++]->ForceDie(false);
        Loop::Step();
        EXPECT_EQ(field->GetUnit(1008).As<Shaman>()->Gauge(), gauge);
    }
    // Sends the gauge to the server, from where the restarted client must get it back.
    field->SendBegin(0, {});
    Settle();

    // The old field is let go before the client that it belongs to restarts.
    field = nullptr;
    RestartClient();
    SignIn();
    Begin({{2011, 200, 1}, {2012, 200, 12}, {2011, 200, 4}});
    ASSERT_TRUE(StepUntil([] { return BattleLog::Count("skill", {"P1008"}) > 0; }));
    // The monster 2012 stands at 12, behind those at 1 and 4, so the log shows that the skill
    // passed over nearer targets.
    EXPECT_EQ(BattleLog::Count("skill", {"P1008", "E2012", "3"}), 1) << "the special skill, at the farthest";
    EXPECT_EQ(User().FindPC(1008)->Param(), R"({"_g":0,"_s":1})");

    const auto shaman = field->GetUnit(1008).As<Shaman>();
    shaman->Reset(field);  // the next stage
    EXPECT_FALSE(shaman->IsSpecialCurrentSkill()) << "once for each full gauge";
}

// The jump's gauge at stage 10 of a run whose best is 40: it is full at 80.
class JumpGaugeTest : public AccountFieldTest {
protected:
    // The gauge and the box waiting at stage 11 are written before Begin fetches the account. The
    // jump is made the opening skill afterwards, as that needs the unit. Gold is noted last.
    void BeginWith(int gauge, int best = 40) {
        Recruit(1004, Text::Format(R"({{"_g":{0},"_s":0}})", gauge));
        server.Edit([=](Practice::Player& player) {
            player.account->stage = 10;
            player.account->maxLv = best;
            player.account->stageReward.Add(11, Make<App::Net::StageReward>());
            player.account->stageReward[11]->_b = BOX;
        });
        Begin({{2011, 60}});
        field->UnitsOf(UNIT_GROUP::ENEMY)[0]->SetTimeScale(0);
        field->Helper()->SwitchQuest(true);
        jumper = field->GetUnit(1004).As<Corvane>();
        jumper->Data()->Desc->BeginSkill = Corvane::teleport_sequence_number;
        jumper->SetBeginSkillMode();
        gold = Has(ASSET::GOLD);
    }

    // Waits in turn for the jump state, the jump itself and the server's answer, since the gains
    // come only with the answer.
    void AwaitJump() {
        ASSERT_TRUE(StepUntil([&] { return field->State() == STAGE_STATE::JUMP; }, 2));
        ASSERT_TRUE(StepUntil([&] { return field->IsJumping(); }, 5));
        ASSERT_TRUE(StepUntil([&] { return ApiTrans::Inst().IsIdle(); }, 60));
    }

    void ExpectNothingGained() {
        EXPECT_EQ(User().Stage(), 10);
        EXPECT_EQ(Has(ASSET::GOLD), gold);
        // The gain of 40 that filled the gauge must be undone too, leaving the 50 it started with.
        EXPECT_EQ(User().FindPC(1004)->Param(), R"({"_g":50,"_s":0})");
        EXPECT_EQ(jumper->Gauge(), 50);
    }

    static constexpr int BOX = 101;
    Ref<Corvane> jumper;
    int64_t gold = 0;
};

TEST_F(JumpGaugeTest, AGaugeThatIsNotFullOnlyRises) {
    BeginWith(30);
    Loop::Run(3);
    // 30 + 40 = 70 stays below 80, while the tests that start with 50 reach 90 and may jump.
    EXPECT_EQ(User().FindPC(1004)->Param(), R"({"_g":70,"_s":10})");
    EXPECT_EQ(BattleLog::Count("jump"), 0);
}

TEST_F(JumpGaugeTest, OnTheBestStageTheSkillIsPassedOver) {
    BeginWith(50, 10);
    ASSERT_TRUE(StepUntil([] { return BattleLog::Count("skill", {"P1004"}) > 0; }));
    // With no better stage to jump to, the gauge is neither spent nor raised.
    EXPECT_EQ(jumper->Gauge(), 50);
}

TEST_F(JumpGaugeTest, AGoodReplyBringsStageGoldAndBoxesAndEmptiesTheGauge) {
    BeginWith(50);
    AwaitJump();
    const int stages = User().Stage() - 10;
    EXPECT_TRUE(stages >= 5 && stages < 10) << stages;
    EXPECT_EQ(Has(ASSET::GOLD), gold + stages * AccountField::STAGE_GOLD);
    EXPECT_TRUE(User().BoxInven().ContainsKey(BOX));
    // The box moves from the waiting rewards to the inventory, because the jump passes stage 11.
    EXPECT_FALSE(User().StageReward().ContainsKey(11));
    EXPECT_EQ(jumper->Gauge(), 0);

    const auto stored = FetchAccount();
    EXPECT_EQ(stored->stage, User().Stage());
    EXPECT_EQ(stored->characters[1004]->param, User().FindPC(1004)->Param());
}

TEST_F(JumpGaugeTest, ABlowThatWasUnderWayNoLongerStopsIt) {
    BeginWith(50);
    ASSERT_TRUE(StepUntil([&] { return field->State() == STAGE_STATE::JUMP; }, 2));
    jumper->SetHP("1");
    const Ref<GameUnit> monster = field->UnitsOf(UNIT_GROUP::ENEMY)[0];
    // With 1 health left, any of these blows would matter if the jump could still be stopped.
    for (int blow = 0; blow < 20; ++blow) jumper->OnDamaged(*monster, App::ApplySkill(), 1, false);
    AwaitJump();
    EXPECT_GT(User().Stage(), 10);
}

TEST_F(JumpGaugeTest, TheServerGrantsNoStageBeyondTheBest) {
    BeginWith(50, 12);
    AwaitJump();
    // A jump from 10 otherwise gains at least 5 stages; here it is cut to 2.
    EXPECT_EQ(User().Stage(), 12);
}

TEST_F(JumpGaugeTest, ARefusalLeavesAllAsItWas) {
    BeginWith(50);
    server.mischief.Plan("_pc_skill_use", Trick::Refuse("__invalid_stage"));
    AwaitJump();
    ExpectNothingGained();
}

TEST_F(JumpGaugeTest, SoDoesAReplyThatNeverComes) {
    BeginWith(50);
    // Every attempt is ignored, so sending the request again does not help.
    server.mischief.Plan("_pc_skill_use", Trick::IGNORE, Practice::Mischief::ALWAYS);
    field->PcSkill.Add([](auto&, auto&) { ADD_FAILURE() << "no jump was granted"; });
    ASSERT_TRUE(StepUntil([&] { return field->IsJumping(); }, 5));
    // Halts the fight during the long wait for the request to be given up.
    field->Pause();
    ASSERT_TRUE(StepUntil([&] { return ApiTrans::Inst().IsIdle(); }, 60));
    ExpectNothingGained();
}

}  // namespace
