/*
 * Checks how projectiles fly, whom they strike and how they end, with table rows written here
 * instead of the game's own. The fixture keeps one field and one shooter frozen at 0; a test
 * places frozen monsters, fires by row number through Shoot, lets the flight finish with Land and
 * counts the attacks in the battle log. Clear must come before each new scene in a loop, as it
 * empties the field and puts a new shooter there.
 */
#include "battle/projectiles/Projectile.h"

#include "battle/kinds/UnitPools.h"
#include "tables/Tables.h"
#include "tests/battle/kinds/Staging.h"
#include "tests/support/FieldTest.h"

using namespace App::Enum;
using namespace Staging;
using App::Unit::Projectile;

namespace {

// The values are the Idx of the rows built in Rows, so the order here must match the order of the
// flights there. STRAIGHT is 1 and UNKNOWN_TYPE is 10, the tenth row.
enum Shot { STRAIGHT = 1, PIERCING, ARC, FLAT_ARC, WALKER, LONE_WALKER, GRAB, BOMB, FALLING, UNKNOWN_TYPE };
constexpr int WALKING_MONSTER = 2011, FLYING_MONSTER = 2041, BOSS = 2301;

std::string Rows() {
    const char* const flights[] = {R"("Type": 3, "Velocity": 1, "PosY": 1)",
                                   R"("Type": 1, "Velocity": 1, "Pass": 1, "Parameter": [9])",
                                   R"("Type": 1, "Velocity": 2, "Height": 4, "PosY": 1)",
                                   R"("Type": 7, "Velocity": 2, "PosY": 1)",
                                   R"("Type": 2, "Velocity": 2, "Pass": 1, "Parameter": [9])",
                                   R"("Type": 2, "Velocity": 2, "Parameter": [9])",
                                   R"("Type": 4, "Velocity": 1, "PosY": 1, "BuffPar": [9], "Parameter": [0.5])",
                                   R"("Type": 5, "Velocity": 0.3, "Parameter": [6], "RangeValue": [12, 12])",
                                   R"("Type": 6, "Velocity": 1, "RangeValue": [-2, 2])",
                                   R"("Type": 8)"};
    std::string rows;
    // The index starts at STRAIGHT and grows by one with each flight. A flight put in the middle
    // shifts the number of those after it, and the enum must shift with it.
    for (int idx = STRAIGHT; const char* flight : flights)
        rows += Text::Format(R"(,{{"Idx": {0}, "Prefab": "Projectile/arrow", "RangeType": 1, "AtkRate": 1, {1}}})",
                             idx++, flight);
    // Each row was written with a comma before it, so the first character is dropped to leave a
    // valid JSON list.
    return "[" + rows.substr(1) + "]";
}

// A character at 0, whose skill reaches only the ground, and monsters that outlast every hit.
class ProjectileTest : public FieldTest {
protected:
    ProjectileTest() {
        TestTables::UseWorld({{"Projectile", Rows()}});
        field = Open();
        Clear();
    }

    // Puts the field back into battle with a full clock, so that one case cannot use up the time
    // of the next. The shooter is a new unit after this; a Ref taken earlier no longer stands for
    // the one who shoots.
    void Clear() {
        field->RemoveAll();
        field->SetState(STAGE_STATE::BATTLE);
        field->ResetGameTTL();
        shooter = Freeze(field->AddCharacter(Field::NewCharacter(1001)), 0);
    }

    Ref<GameUnit> Put(float x, int id = WALKING_MONSTER, float y = 0) {
        return Freeze(field->AddMonster({id, 200}), x, y);
    }

    // Picks a target first, then swaps the skill's row for the first one whose AirGround is 1, and
    // fires. The one step afterwards lets the projectile start. Returns the last projectile on the
    // field, or null when none is flying, as with a shot that could not start.
    Ref<Projectile> Shoot(int shot) {
        shooter->FindTarget(true);
        const auto skills = Table::Reader().Active.Values();
        shooter->NowSkill()->Desc = *std::ranges::find_if(skills, [](auto row) { return row.AirGround() == 1; });
        field->AddProjectile(*shooter, shot, 0);
        Loop::Step();
        const auto flying = AllOf<Projectile>(*field);
        return flying.empty() ? nullptr : flying.back();
    }

    // Waits on the pool's count of projectiles in use, so it also proves that they were given
    // back. False means that one was still out at the limit.
    static bool Land() {
        return RunUntil([] { return Global::Pool::Projectile().InUseCount() == 0; }, 10);
    }

    Ref<Field> field;
    Ref<GameUnit> shooter;
};

TEST_F(ProjectileTest, EachFlightHitsWhomItShouldInBothDirections) {
    // The monsters stand on the ground at 4, 6, 8.2 and 14, and fly at 5.
    const std::pair<Shot, std::vector<int>> cases[] = {
        {STRAIGHT, {1, 0, 0, 0, 0}}, {PIERCING, {1, 1, 1, 0, 0}}, {ARC, {1, 0, 0, 0, 0}},
        {FLAT_ARC, {1, 0, 0, 0, 0}}, {WALKER, {1, 1, 1, 0, 1}},   {LONE_WALKER, {1, 0, 0, 0, 0}},
        {GRAB, {1, 1, 1, 0, 0}},     {BOMB, {1, 0, 0, 0, 0}},     {FALLING, {1, 1, 0, 0, 0}}};
    for (const auto& [shot, expected] : cases) {
        // The side multiplies each x, so the same scene is played to the right and mirrored to the
        // left, and must give the same hits.
        for (const float side : {1, -1}) {
            Clear();
            const std::vector<Ref<GameUnit>> monsters = {Put(4 * side), Put(6 * side), Put(8.2f * side), Put(14 * side),
                                                         Put(5 * side, FLYING_MONSTER, 4)};
            Shoot(shot);
            ASSERT_TRUE(Land());
            std::vector<int> struck;
            // Struck adds misses to hits, so an attack that the dice turn into a miss still counts
            // and the numbers do not depend on luck.
            for (const auto& monster : monsters) struck.push_back(Struck(monster));
            EXPECT_EQ(struck, expected) << "shot " << shot << ", side " << side;
        }
    }
}

// At 1.9 the shot stays at or below a height of 3; at 2.0 and at 12.0 it rises above it and needs
// about 30 frames, half a second at 60 steps a second, though one way is six times as long.
TEST_F(ProjectileTest, AnArcTakesTheSameTimeHoweverFarAndFromNearByFliesStraight) {
    for (const float x : {1.9f, 2.0f, 12.0f}) {
        Clear();
        Put(x);
        const auto shot = Shoot(ARC);
        float top = 0;
        int frames = 0;
        // The view is gone once the flight is over, which ends the loop; the 100 frames only stop
        // a shot that would never land.
        for (; shot->Viewer() && frames < 100; ++frames, Loop::Step())
            top = std::max(top, shot->Viewer()->WorldPosition().y);
        EXPECT_EQ(top > 3, x >= 2) << x;
        if (x >= 2) {
            EXPECT_NEAR(frames, 30, 1) << x;
        }
    }
}

TEST_F(ProjectileTest, AnArrowFliesPointFirstUpAndDownBothWays) {
    for (const Vec2 aim : {Vec2(8, 3), Vec2(-8, 3), Vec2(8, -3), Vec2(-8, -3)}) {
        Clear();
        Put(aim.x, WALKING_MONSTER, aim.y);
        const Ref<Node> view = Shoot(STRAIGHT)->Viewer();
        const Vec3 from = view->WorldPosition();
        Loop::Step();
        // The arrow's tip lies along its local negative x. Its direction must agree with the way
        // covered in one step, depth left out; a dot product above 0.999 allows less than three
        // degrees between them.
        const Vec3 point = view->WorldTransform().Direction({-1, 0});
        EXPECT_GT(point.Normalized().Dot((view->WorldPosition() - from).WithZ(0).Normalized()), 0.999f);
    }
}

// The target at 6 dies after the shot has left. The straight shot then strikes only the monster at
// 6.2, while the arc strikes that one and its neighbour at 6.3, which makes 2.
TEST_F(ProjectileTest, WhenItsTargetDiesItHitsWhoStandsThere) {
    for (const auto& [shot, expected] : {std::pair{STRAIGHT, 1}, {ARC, 2}}) {
        Clear();
        const auto aimedAt = Put(6), first = Put(6.2f, WALKING_MONSTER, 1), second = Put(6.3f, WALKING_MONSTER, 1);
        Shoot(shot);
        aimedAt->ForceDie(false);
        ASSERT_TRUE(Land());
        EXPECT_EQ(Struck(first), 1);
        EXPECT_EQ(Struck(first) + Struck(second), expected);
    }
}

TEST_F(ProjectileTest, TheShotOfSomebodyWhoHasLeftIsCreditedToNobody) {
    // A second character stays behind, so the side is not empty when the shooter goes.
    Freeze(field->AddCharacter(Field::NewCharacter(1002)), -9);
    const auto monster = Put(12);
    Shoot(STRAIGHT);
    shooter->Viewer()->Destroy();
    Loop::Step();
    const auto stranger = Freeze(field->AddCharacter(Field::NewCharacter(1001)), 0);
    // The pool must hand out the very object that fired, or the checks below would not show that
    // the shot can tell its two lives apart.
    ASSERT_EQ(stranger, shooter) << "the same object in another life";
    ASSERT_TRUE(Land());
    EXPECT_EQ(Struck(monster), 0);
    EXPECT_EQ(stranger->DamageMeter(), 0);
}

TEST_F(ProjectileTest, WhoeverIsCarriedIsFreeAgainHoweverTheFlightEnds) {
    // Four ends: the flight runs out, its view is destroyed, the field drops its projectiles, or
    // the shooter leaves. The lambdas read field and shooter when called, so they act on the scene
    // of the current round.
    const std::function<void(Projectile&)> endings[] = {
        [](Projectile&) {}, [](Projectile& grab) { grab.Viewer()->Destroy(); },
        [&](Projectile&) { field->RemoveAllProjectiles(); }, [&](Projectile&) { shooter->Viewer()->Destroy(); }};
    for (const auto& end : endings) {
        Clear();
        Freeze(field->AddCharacter(Field::NewCharacter(1002)), -9);
        const auto monster = Put(4);
        const auto grab = Shoot(GRAB);
        // Being past 5 after standing at 4 proves that the monster is really being carried when
        // the end comes.
        ASSERT_TRUE(RunUntil([&] { return monster->Position().x > 5; }, 2));
        EXPECT_EQ(monster->State(), UNIT_STATE::DAMAGED);
        end(*grab);
        ASSERT_TRUE(Land());
        EXPECT_NE(monster->State(), UNIT_STATE::DAMAGED);
    }
}

TEST_F(ProjectileTest, AGrabOnlyHitsABossAndDropsOthersAtTheEdge) {
    const auto boss = Put(4, BOSS);
    Shoot(GRAB);
    ASSERT_TRUE(Land());
    EXPECT_EQ(Struck(boss), 1);
    // The boss takes the hit but has not moved at all, while the monster below is carried from 4
    // to the field's edge at 6.
    EXPECT_EQ(boss->Position().x, 4);

    Clear();
    field->MinX = -6;
    field->MaxX = 6;
    const auto monster = Put(4);
    Shoot(GRAB);
    ASSERT_TRUE(Land());
    EXPECT_EQ(Struck(monster), 1);
    EXPECT_NEAR(monster->Position().x, 6, 0.2f);
}

TEST_F(ProjectileTest, ABombHopsToItsRangeAndWaitsInAPause) {
    Put(30);
    const auto bomb = Shoot(BOMB);
    Loop::Run(0.2);
    field->Pause();
    const Vec3 paused = bomb->Viewer()->WorldPosition();
    Loop::Run(1);
    EXPECT_EQ(bomb->Viewer()->WorldPosition(), paused);
    field->Resume();

    float x = 0;
    // The position is read before each step, so x keeps the last place where the bomb still had a
    // view.
    for (int frame = 0; bomb->Viewer() && frame < 600; ++frame, Loop::Step()) x = bomb->Viewer()->WorldPosition().x;
    EXPECT_NEAR(x, 1 + 12.5f, 0.1f);
}

TEST_F(ProjectileTest, OneThatCannotFlyIsLoggedAndGoes) {
    const auto monster = Put(4);
    Shoot(99);
    Shoot(UNKNOWN_TYPE);
    ASSERT_TRUE(Land());
    const auto logged = TakeErrors();
    ASSERT_EQ(logged.size(), 2u);
    // Shot 99 has no row, and row 10 has a type that no flight handles. Each leaves one error in
    // the order fired, and neither strikes the monster.
    EXPECT_NE(logged[0].find("Projectile.Init. Idx:99. KeyNotFoundException"), std::string::npos);
    EXPECT_NE(logged[1].find("__invalid_projectile_type. idx:10"), std::string::npos);
    EXPECT_EQ(Struck(monster), 0);
}

}  // namespace
