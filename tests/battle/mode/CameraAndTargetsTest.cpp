/*
 * Checks where the camera stands as the party moves, the player drags it or the last one falls,
 * and which enemy a hero picks as his target. The camera tests move it directly or let a fight
 * carry it, then compare its place with the limits of the map. The target test places monsters by
 * hand around a hero at 0 and goes through a table of searches.
 */
#include "engine/draw/Camera.h"
#include "tests/battle/mode/ModeTest.h"

namespace {
using App::Enum::UNIT_TYPE_AIRGROUND;

class CameraTest : public ModeTest {
protected:
    float X() const { return field->CameraPos().x; }

    // One unit wider than the view. The limits of the map are worked out from this and not from
    // the bare view.
    const float width = field->Camera()->HalfWidth() * 2 + 1;
};

TEST_F(CameraTest, ItStaysOnTheMapAndIsFasterFromAfar) {
    field->MoveCamera(-50, true);
    // The camera stops at the left limit, while its target keeps the value asked for, -50.
    EXPECT_FLOAT_EQ(X(), -9.3f + width / 2);
    EXPECT_EQ(field->CameraTarget(), -50);
    field->MoveCamera(500, true);
    EXPECT_FLOAT_EQ(X(), 60 - width);

    Loop::Step();
    // Each case starts at 10 and makes one move, a sixtieth of a second, so the way times 60 is
    // the speed. A gap of 0.15 moves nothing, 0.5 gives 2, 3.1 gives 8, and a gap of 1 to the left
    // gives -3.
    for (const auto& [target, speed] : {std::pair{10.15f, 0}, {10.5f, 2}, {13.1f, 8}, {9.f, -3}}) {
        field->MoveCamera(10, true);
        field->MoveCamera(target, false);
        EXPECT_NEAR((X() - 10) * 60, speed, 1e-3) << target;
    }
}

TEST_F(CameraTest, ItFollowsThePartyButADragHoldsItUntilTheStageEnds) {
    Begin({1001}, {{WALKER}});
    const float start = X();
    ASSERT_TRUE(RunUntil([&] { return X() > start + 1; }));

    const float before = X();
    field->DragMoveCamera(-100);
    EXPECT_EQ(X(), before);
    field->DragMoveCamera(2);
    // Leaves when the stage changes, or just before its time is up, so the loop ends in any case.
    // Until then the party's steps may not move the camera.
    while (field->StageNo() == 5 && field->gameTTL > 1) {
        ASSERT_FLOAT_EQ(X(), before + 2);
        Loop::Step();
    }
    EXPECT_FLOAT_EQ(X(), start);
}

TEST_F(CameraTest, WhoFallsLastFarBehindIsSeenNearTheMiddle) {
    const float rest = field->Camera()->shift.x;
    for (int frame = 0; frame < 120; ++frame) {
        field->MoveCamera(-9, false);
        Loop::Step();
    }
    // The camera itself cannot go that far left, so its shift makes up for it and the centre comes
    // to -6.5. Letting go of the drag must bring the old shift back.
    EXPECT_NEAR(field->Camera()->ViewCentre().x, -9 + 2.5f, 0.01f);
    field->UnDragMoveCamera();
    EXPECT_EQ(field->Camera()->shift.x, rest);
}

TEST_F(CameraTest, ItStandsStillInARaidAndIsOffWhileSavingPower) {
    // Set before the field opens, so that the new camera starts under it.
    panels.powerSaving = true;
    field = Open<OpenField>(App::Enum::GAME_MODE::RAID);
    field->MoveCamera(20, true);
    EXPECT_EQ(field->Camera()->ViewCentre().x, 0) << "else the back row of one side is out of view";
    EXPECT_FALSE(field->Camera()->IsEnabled());
}

TEST_F(CameraTest, DancersTakeTheirPlacesInTurn) {
    std::vector<float> places;
    for (int i = 0; i < 11; ++i)
        places.push_back(field->GetNextDancePos(i == 4 ? UNIT_TYPE_AIRGROUND::AIR : UNIT_TYPE_AIRGROUND::GROUD));
    // Ten places are given in turn and the eleventh call gets the first one again. The fifth,
    // asked for a flyer, gives 5, which the seventh call gives to a walker.
    EXPECT_EQ(places, (std::vector<float>{2, -2, 4, -4, 5, -1, 5, -5, 3, -3, 2}));
}

using TargetsTest = ModeTest;

TEST_F(TargetsTest, EachSearchFindsItsUnit) {
    // Other search values are the rank of a distance. In "the second distance" the monsters at -2
    // and 2 share the first, so rank 2 finds the one at 5; rank 5 among three distances gives the
    // last, at 7.
    constexpr int NEAREST = 0, FARTHEST = -1;
    constexpr float NOBODY = 999;
    const struct {
        const char* name;
        std::vector<std::pair<int, float>> enemies;  // the hero stands at 0, and sees 40 far
        std::vector<int> codes;
        int search;
        float expected;
    } cases[] = {
        {"the nearer", {{WALKER, -3}, {WALKER, 2}}, {}, NEAREST, 2},
        {"left of equals", {{WALKER, 2}, {WALKER, -2}}, {}, NEAREST, -2},
        {"out of sight", {{WALKER, 41}}, {}, NEAREST, NOBODY},
        {"no flyer", {{FLYER, 1}, {WALKER, 5}}, {}, NEAREST, 5},
        {"the very kind, however far", {{THROWER, 1}, {BIG_WALKER, 2}, {WALKER, 30}}, {101}, NEAREST, 30},
        {"its way before its size", {{THROWER, 1}, {BIG_WALKER, 2}, {BIG_WALKER, 3}}, {101}, NEAREST, 2},
        {"the first code decides", {{THROWER, 1}, {BIG_WALKER, 2}}, {101, 201}, NEAREST, 2},
        {"anybody when none is liked", {{WALKER, 4}, {WALKER, 6}}, {303}, NEAREST, 4},
        {"the farthest", {{WALKER, 3}, {WALKER, -9}, {WALKER, 9}, {WALKER, 45}}, {}, FARTHEST, -9},
        {"the farthest it likes", {{THROWER, 2}, {THROWER, 3}, {BIG_WALKER, 9}}, {201}, FARTHEST, 3},
        {"the second distance", {{WALKER, -2}, {WALKER, 2}, {WALKER, 5}, {WALKER, 7}}, {}, 2, 5},
        {"the last of too few", {{WALKER, 2}, {WALKER, 5}, {WALKER, 7}}, {}, 5, 7},
    };
    Begin({1001}, {{WALKER}});
    // The skill must be there before its targets can be changed below.
    ASSERT_TRUE(RunUntil([&] { return static_cast<bool>(Hero()->NowSkill()); }, 1));
    const Ref<GameUnit> hero = Hero();
    hero->Viewer()->SetWorldPosition({});
    hero->NowSkill()->ApplySkill()->AirGround = {UNIT_TYPE_AIRGROUND::GROUD};

    for (const auto& test : cases) {
        field->ClearWithoutPC(true);
        for (const auto& [id, x] : test.enemies) field->AddMonster({id})->Viewer()->SetWorldPosition({x, 0, 0});
        // The monsters were moved after they had joined the list, so it is sorted anew before the
        // search.
        field->ctrlList.SortUnits();
        hero->NowSkill()->ApplySkill()->Target = test.codes;

        const Ref<GameUnit> found = test.search == NEAREST    ? field->FindUnit(*hero)
                                    : test.search == FARTHEST ? field->FindFarUnit(*hero)
                                                              : field->FindUnit(*hero, test.search);
        EXPECT_EQ(found ? found->Position().x : NOBODY, test.expected) << test.name;
    }

    // A searcher who is not on the list is an error and not an empty result. He is entered again
    // so that the field still knows him at the end.
    field->ctrlList.DelUnit(hero);
    EXPECT_EQ(ErrorOf([&] { field->FindUnit(*hero); }), "something is wrong...");
    field->ctrlList.AddUnit(hero);
}

}  // namespace
