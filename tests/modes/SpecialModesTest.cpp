/*
 * Checks how the cave mode moves units and knocks them down when it is told that they stepped. The
 * mode's own tick is emptied and its frame time fixed at half a second, so a test calls
 * OnUnitStepped by hand and can work out the distance in advance. Every test begins with one hero
 * and one monster in a freshly opened cave.
 */
#include "battle/kinds/NPC.h"
#include "battle/kinds/PC.h"
#include "model/units/PC.h"
#include "modes/cave/Cave.h"
#include "tests/support/FieldTest.h"

// What the battle asks of the special modes. The test itself steps the units.
namespace {
using namespace App;
using Enum::STAGE_STATE;
using Enum::UNIT_GROUP;
using Enum::UNIT_STATE;
using Game::Field;
using Unit::GameUnit;

constexpr float HALF_A_SECOND = 0.5f;

// Mode is a template parameter, so its members are found only through this->. The end of a battle
// is noted in results instead of being acted on.
template <class Mode>
struct Bare : Mode {
    Bare() {
        this->SetState(STAGE_STATE::BATTLE);
        this->deltaTime = HALF_A_SECOND;
    }
    void NextTick() override {}
    float HIT(const Data::Unit&, const BuffList*) override { return 1; }
    void OnBattleEnd(bool pcWin) override { results.push_back(pcWin); }

    std::vector<bool> results;
};

struct BareCave : Bare<Game::Cave> {
    BareCave() {
        isGameStatePlay = isTraveling = true;
        mps = 4;
    }
    using Cave::isDashing, Cave::Works;
};

struct CaveTest : FieldTest {
    // Members are initialised from top to bottom, so the cave has to stay above the units that it
    // creates.
    const Ref<BareCave> cave = Open<BareCave>();
    const Ref<Unit::PC> hero = cave->AddCharacter(Field::NewCharacter(1001));
    const Ref<Unit::NPC> monster = cave->AddMonster(2011, 1, 1);
};

TEST_F(CaveTest, TheGroundTakesTheDeadAlongAndInADashAllEnemies) {
    const Ref<Unit::NPC> fallen = cave->AddMonster(2011, 1, 1);
    hero->Spawn({0, 0, 0});
    fallen->ForceDie(false);
    const struct {
        GameUnit& unit;
        bool dashes;
        float way;  // against that of the ground
    } cases[] = {
        {*hero, false, 0},   {*hero, true, 0},    {*monster, false, 0},
        {*monster, true, 1}, {*fallen, false, 1}, {*fallen, true, 2},
    };
    // A way of 1 is one frame of ground speed towards lower x. The fallen monster in a dash gets
    // 2, once for being dead and once for being an enemy in a dash, while the hero gets 0 either
    // way. The index of the case is printed on failure.
    for (const auto& test : cases) {
        cave->isDashing = test.dashes;
        const float x = test.unit.Position().x;
        cave->OnUnitStepped(test.unit);
        EXPECT_FLOAT_EQ(x - test.unit.Position().x, test.way * cave->MOVETOPOSSPD() * HALF_A_SECOND) << &test - cases;
    }
}

TEST_F(CaveTest, OnTheRunEachKeepsItsPlaceAndADashKnocksMonstersAway) {
    const Ref<Unit::NPC> far = cave->AddMonster(2011, 1, 1);
    hero->SetOriginalPos({1, 0, 0});
    hero->Spawn({-5, 0, 0});
    monster->Spawn({-4, 0, 0});
    far->Spawn({4, 0, 0});
    hero->SetState(UNIT_STATE::MOVE_NO_TARGET);
    cave->OnUnitStepped(*hero);
    // From -5 the hero heads for its place at 1 and covers 4 * 0.5 = 2 in one step.
    EXPECT_EQ(hero->Position().x, -3);
    EXPECT_NE(monster->State(), UNIT_STATE::TUMBLE);

    // The monster stood close by during the first step too and was left alone, so the dash makes
    // the difference.
    hero->PlayDashFx();
    cave->OnUnitStepped(*hero);
    EXPECT_EQ(monster->State(), UNIT_STATE::TUMBLE);
    EXPECT_NE(far->State(), UNIT_STATE::TUMBLE);
    Loop::Run(1.6);
    EXPECT_TRUE(monster->IsDead());
    EXPECT_EQ(monster->Position().XY(), Vec2(20, 8));
}

TEST_F(CaveTest, NobodyTremblesAroundHisPlace) {
    hero->SetOriginalPos({1, 0, 0});
    hero->Spawn({1.2f, 0, 0});
    hero->SetState(UNIT_STATE::MOVE_NO_TARGET);
    // A full step of 2 from 1.2 would overshoot the place at 1 and end at -0.8, and the next would
    // swing back. Several frames are needed to see that neither happens.
    for (int frame = 0; frame < 3; ++frame) {
        cave->OnUnitStepped(*hero);
        EXPECT_NEAR(hero->Position().x, 1, GameUnit::APPROX_DIST + 0.001f) << frame;
    }
}

TEST_F(CaveTest, ItsBattlesAreNotDecidedByWhoIsLeft) {
    cave->ClearWithoutPC(true);
    // Any verdict would reach OnBattleEnd and leave an entry in results.
    cave->Works();
    EXPECT_TRUE(cave->results.empty());
}

}  // namespace
