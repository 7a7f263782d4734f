/*
 * Checks the texture lookup's refusal and the shuffled bags of numbers that the random manager
 * hands out by unit id.
 */
#include "battle/managers/Background.h"
#include "battle/managers/Random.h"
#include "tests/support/EngineTest.h"
#include "tests/support/ErrorOf.h"

namespace {
using App::Manager::IntRandom;
using ManagersTest = EngineTest;

TEST_F(ManagersTest, APlaceWithoutATemplateIsRefused) {
    EXPECT_EQ(ErrorOf([] { Global::Manager::Background().LoadResource("nowhere"); }), "__not_found_texture:nowhere");
}

using BagTest = EngineTest;

TEST_F(BagTest, EachCycleHoldsEveryValueOnceInAnotherOrder) {
    // The end need not fall on a step: from 0 to 102 by 5 the last value is 100, so one cycle is
    // 21 draws.
    IntRandom bag(0, 102, 5);
    std::vector<int> cycles[2], all;
    for (int value = 0; value <= 100; value += 5) all.push_back(value);
    for (std::vector<int>& cycle : cycles) {
        for (size_t i = 0; i < all.size(); ++i) cycle.push_back(bag.Next());
        EXPECT_TRUE(std::ranges::is_permutation(cycle, all));
    }
    EXPECT_NE(cycles[0], cycles[1]);
    // A start above the end gives an empty bag, not an error.
    EXPECT_EQ(IntRandom(5, 1, 1).Count(), 0);
}

TEST_F(BagTest, UnitsOfOneIdShareABagThatLookingDoesNotMove) {
    const Ref<IntRandom> bag = Global::Manager::Random().GetCritical(1001);
    EXPECT_EQ(Global::Manager::Random().GetCritical(1001), bag);
    EXPECT_NE(Global::Manager::Random().GetCritical(1002), bag);

    const int first = bag->GetValue(0);
    // Looking far ahead must not move the bag, so the next draw is still the value seen at place
    // 0. Valid places here run from 0 to 99.
    bag->GetValue(99);
    EXPECT_EQ(bag->Next(), first);
    EXPECT_EQ(ErrorOf([&] { bag->GetValue(100); }), "__out_of_range");
}

}  // namespace
