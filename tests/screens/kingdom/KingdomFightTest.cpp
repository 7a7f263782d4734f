// The floors of the capsule tower, fought on an account of the practice server.
#include "modes/kingdom/CapsuleKingdom.h"

#include "battle/kinds/PC.h"
#include "battle/tools/FieldScene.h"
#include "model/rules/Tower.h"
#include "model/rules/UntoldFights.h"
#include "model/units/NPC.h"
#include "model/user/User.h"
#include "net/records/Kingdom.h"
#include "practice/account/Tower.h"
#include "tests/support/RecordedPanels.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

namespace {

using namespace App::Enum;
using App::Game::CapsuleKingdom;
using App::Net::KingdomBegin, App::Net::KingdomGet, App::Net::KingdomReset;
using Global::Data::User;

// A fight on floor 1, which heroes 1001 and 1003 have already entered when a test begins. The
// constructor signs in, resets the tower, begins the fight and loads it. Progress is kept in
// User(), so it outlives the mode that a second Load replaces.
struct KingdomFight : OfflineServerTest {
    static constexpr int HERO = 1001;

    KingdomFight() {
        // Comes before SignIn, so that the account given to Init already holds the second hero.
        server.Edit([](Practice::Player& player) { player.Grant(REWARD_TYPE::CHARACTER, 1, 1003); });
        User().Init(SignIn());
        App::Data::Take(*Ask<KingdomGet>());
        App::Data::Take(*Ask<KingdomReset>());
        User().KingdomInfo->joins = {HERO, 1003};
        User().CKBegin = Ask<KingdomBegin>(R"({"idx": 1, "joins": [1001, 1003]})");
        User().kindomRetry = 0;
        scene = FieldScene::Create();
        Load();
        // Last, so that the journal holds what the fight sends and not the requests of this setup.
        server.journal.Clear();
    }

    void Load() {
        mode = Make<CapsuleKingdom>();
        scene->Play(mode);
        mode->Load();
    }
    Ref<App::Unit::GameUnit> Boss() const { return mode->UnitsOf(UNIT_GROUP::ENEMY).front(); }
    // The 1.2 seconds let the fight get going first. The loop walks a UnitList of its own, since a
    // death may change the mode's.
    void Kill(UNIT_GROUP side) const {
        Loop::Run(1.2);
        for (const auto& unit : App::Game::UnitList(mode->UnitsOf(side))) unit->ForceDie(false);
    }
    bool ShowsResult() {
        return StepUntil([] { return Global::UI::Panel().IsOpen(UI_PANEL::CK_RESULT_PANEL); });
    }
    static int Copies(int weapon) {
        return User().WeaponInven().ContainsKey(weapon) ? User().WeaponInven()[weapon]->Count() : 0;
    }

    Ref<FieldScene> scene;
    Ref<CapsuleKingdom> mode;
};

TEST_F(KingdomFight, AWinBringsTheCapsulesAndTheNextFloor) {
    std::map<int, int> copies;
    // The count from before the fight is stored at a weapon's first capsule, and each capsule adds
    // one: two capsules of a weapon owned three times give 3 + 1 + 1 = 5.
    for (const auto& capsule : User().KingdomInfo->rewards)
        copies.try_emplace(capsule->weaponIdx, Copies(capsule->weaponIdx)).first->second += 1;
    ASSERT_FALSE(copies.empty());
    Kill(UNIT_GROUP::ENEMY);
    ASSERT_TRUE(ShowsResult());
    EXPECT_EQ(User().KingdomInfo->idx, 2);
    EXPECT_TRUE(User().KingdomInfo->rewards.empty());
    EXPECT_EQ(User().kingdomHp, "0");
    EXPECT_EQ(mode->GetDamage().Size(), 2);
    for (const auto& [weapon, count] : copies) EXPECT_EQ(Copies(weapon), count) << weapon;
}

TEST_F(KingdomFight, ALostFightGoesOnWithTheDamageDone) {
    EXPECT_NEAR(mode->RemainTime(), 60, 0.1);
    const BigInteger full = mode->GetBossMaxHp();
    EXPECT_EQ(mode->GetBossHp(), full);
    Boss()->SetHP("70");
    Kill(UNIT_GROUP::PLAYER);
    ASSERT_TRUE(ShowsResult());
    EXPECT_TRUE(server.journal.Answered("_kingdom_clear").empty());
    EXPECT_EQ(User().KingdomInfo->idx, 1);

    // With a retry of 1 set before Load, the new mode gets 30 seconds instead of 60. The boss
    // starts at the 70 it was left with, while its maximum stays full.
    User().kindomRetry = 1;
    Load();
    EXPECT_NEAR(mode->RemainTime(), 30, 0.1);
    EXPECT_EQ(mode->GetBossHp(), 70);
    EXPECT_EQ(mode->GetBossMaxHp(), full);
}

TEST_F(KingdomFight, WhenTheTimeIsOverTheBossRunsAway) {
    const float x = Boss()->Position().x;
    // Both sides get so much health that the clock has to end the fight. The 80 seconds allowed
    // below leave room beyond its 60.
    for (const auto& unit : mode->UnitsOf(UNIT_GROUP::PLAYER)) unit->SetHP("1000000000");
    Boss()->SetHP("1000000000000");
    ASSERT_TRUE(StepUntil([&] { return mode->RemainTime() < 0; }, 80));
    Loop::Run(0.5);
    EXPECT_GT(Boss()->Position().x, x);
    ASSERT_TRUE(ShowsResult());
    EXPECT_FALSE(mode->IsGiveUp());
    EXPECT_EQ(mode->State(), STAGE_STATE::IDLE);
}

TEST_F(KingdomFight, GivingUpEndsARunningFightOnly) {
    Loop::Run(1.2);
    mode->OnConfirmGiveUp();
    EXPECT_EQ(mode->State(), STAGE_STATE::FAIL);
    ASSERT_TRUE(ShowsResult());
    EXPECT_TRUE(mode->IsGiveUp());
    // A new mode, because the first one stays given up. Now the boss dies first, and giving up
    // after the end must change nothing.
    Load();
    Kill(UNIT_GROUP::ENEMY);
    ASSERT_TRUE(StepUntil([&] { return mode->IsEnd(); }));
    mode->OnConfirmGiveUp();
    EXPECT_FALSE(mode->IsGiveUp());
}

TEST_F(KingdomFight, AnUnansweredWinIsToldAgain) {
    Core::Panels::Use<RecordedPanels>();  // the party goes home meanwhile
    server.mischief.Plan("_kingdom_clear", Practice::Trick::IGNORE, 4);
    Kill(UNIT_GROUP::ENEMY);
    // Waits until the win is put by as untold and KingdomInfo is gone. The floor read at the end
    // therefore comes with the repeated report and is no leftover.
    ASSERT_TRUE(StepUntil([] { return App::Data::HasUntoldWin() && !User().KingdomInfo; }, 60));
    bool taken = false;
    App::Data::ReportWin(
        App::Data::UntoldFights::Inst().Waiting<App::Net::KingdomClear>().front(), [&](const auto&) { taken = true; },
        App::Net::SILENTLY);
    Settle();
    EXPECT_TRUE(taken);
    EXPECT_FALSE(App::Data::HasUntoldWin());
    EXPECT_EQ(User().KingdomInfo->idx, 2);
}

TEST_F(KingdomFight, TheFloorGivesTheBossItsNumbers) {
    const auto row = Table::Reader().CapsuleKingdom[1];
    const auto& boss = *Boss()->Data();
    const auto& hero = *mode->GetUnit(HERO)->Data();
    // The boss takes these numbers from the floor's row, whereas the hero's CRIT below is still
    // its own description plus its game stats.
    EXPECT_EQ(mode->CRIT(boss, nullptr, 0), row.CRIT());
    EXPECT_EQ(mode->CPOW(boss, 0, nullptr), row.CPOW());
    EXPECT_EQ(mode->HIT(boss, nullptr), row.HIT());
    EXPECT_EQ(mode->DOD(boss, nullptr), row.DOD());
    EXPECT_EQ(boss.Level(), row.MonsterLevelInc());
    EXPECT_EQ(mode->CRIT(hero, nullptr, 0), hero.Desc->CRIT + hero.GameStats().Get(STATS::CRIT));
}

}  // namespace
