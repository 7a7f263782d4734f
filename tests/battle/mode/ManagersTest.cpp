#include "battle/managers/Background.h"
#include "battle/managers/Random.h"
#include "battle/managers/Resource.h"
#include "battle/managers/Scene.h"
#include "core/time/CUtils.h"
#include "engine/motion/tween/Tweens.h"
#include "tests/support/EngineTest.h"
#include "tests/support/ErrorOf.h"
#include "tests/support/TestTables.h"

namespace {
using App::Manager::IntRandom;
using App::Manager::Resource;

constexpr const char* BODY = "Background/GoldenGoblin";

class ResourceTest : public EngineTest {
protected:
    ResourceTest() {
        scene.GoPool = Node::Create("pool");
        scene.GoLocal = Node::Create("local");
    }
    Ref<Node> Take(bool pooled = true) { return resources.LoadResource(BODY, pooled); }

    App::Manager::Scene& scene = Global::Manager::Scene();
    Resource& resources = Global::Manager::Resource();
};

struct Fragile : Component, Resource::Reusable {
    void OnInitialize() override { throw GameError("broken"); }
};

TEST_F(ResourceTest, TheLastCopyFreedIsTheFirstHandedOutAgain) {
    const Ref<Node> first = Take(), second = Take();
    EXPECT_NE(first, second);
    EXPECT_EQ(second->Name(), "GoldenGoblin");
    for (const Ref<Node>& go : {first, second, second}) EXPECT_TRUE(resources.Release(go));
    EXPECT_EQ(resources.FindItem(BODY)->Count(), 2);
    EXPECT_FALSE(first->IsActive());
    EXPECT_EQ(first->Parent(), scene.GoPool->FindChild(BODY));

    Loop::Run(5.5);
    EXPECT_EQ(Take(), second);
    EXPECT_TRUE(second->IsActiveInHierarchy());
    EXPECT_EQ(second->Parent(), scene.GoLocal);
    EXPECT_EQ(second->Get<Resource::ObjectID>()->AccessTime, Global::Utils().Secs());
    EXPECT_LT(first->Get<Resource::ObjectID>()->AccessTime, Global::Utils().Secs());
}

TEST_F(ResourceTest, AFormerHolderCannotTouchTheNextUse) {
    const Lease<Node> former = Take();
    Tweens::MoveX(former, 9, 1);
    resources.Release(former);
    const Ref<Node> again = Take();

    resources.ReleaseOrDestroy(former);
    Loop::Run(1);
    EXPECT_TRUE(again->IsActive());
    EXPECT_EQ(again->WorldPosition().x, 0);
}

TEST_F(ResourceTest, ACopyThatFailsOrIsGoneCostsNoOther) {
    const Ref<Node> sound = Take(), gone = Take(), broken = Take();
    broken->Add<Fragile>();
    for (const Ref<Node>& go : {sound, gone, broken}) resources.Release(go);
    gone->Destroy();

    EXPECT_EQ(Take(), sound);
    EXPECT_EQ(TakeErrors().size(), 1u);
    EXPECT_FALSE(broken);
    EXPECT_EQ(resources.FindItem(BODY)->InUseCount(), 1);
}

TEST_F(ResourceTest, WhatHasNoPoolIsRefused) {
    const Ref<Node> loose = Take(false), ended = Take(), forgotten = Take();
    EXPECT_FALSE(resources.Release(loose));
    EXPECT_TRUE(resources.Release(ended, true));
    EXPECT_FALSE(ended);
    EXPECT_EQ(resources.FindItem(BODY)->Count(), 0);
    resources.Clear();
    EXPECT_FALSE(resources.Release(forgotten));

    EXPECT_EQ(ErrorOf([&] { resources.LoadResource("No/Such", true); }), "__not_found_prefab:No/Such");
    EXPECT_EQ(ErrorOf([] { Global::Manager::Background().LoadResource("nowhere"); }), "__not_found_texture:nowhere");
}

TEST_F(ResourceTest, APoolOutlivesTheRootOfItsScene) {
    resources.Release(Take());
    scene.GoPool->DestroyNow();
    scene.GoPool = Node::Create("pool");

    const Ref<Node> go = Take();
    resources.Release(go);
    EXPECT_TRUE(go->IsBelow(*scene.GoPool));
}

TEST_F(ResourceTest, SoundsAreFoundByTheirRow) {
    TestTables::UseOnly({{"Sound", R"([{"Idx": 1, "Resource": "Sound/coin"}, {"Idx": 2, "Resource": "Sound/none"}])"}});
    EXPECT_TRUE(resources.LoadAudioClip(1));
    EXPECT_FALSE(resources.LoadAudioClip(2));
    EXPECT_FALSE(resources.LoadAudioClip(3));
}

using BagTest = EngineTest;

TEST_F(BagTest, EachCycleHoldsEveryValueOnceInAnotherOrder) {
    IntRandom bag(0, 102, 5);
    std::vector<int> cycles[2], all;
    for (int value = 0; value <= 100; value += 5) all.push_back(value);
    for (std::vector<int>& cycle : cycles) {
        for (size_t i = 0; i < all.size(); ++i) cycle.push_back(bag.Next());
        EXPECT_TRUE(std::ranges::is_permutation(cycle, all));
    }
    EXPECT_NE(cycles[0], cycles[1]);
    EXPECT_EQ(IntRandom(5, 1, 1).Count(), 0);
}

TEST_F(BagTest, UnitsOfOneIdShareABagThatLookingDoesNotMove) {
    const Ref<IntRandom> bag = Global::Manager::Random().GetCritical(1001);
    EXPECT_EQ(Global::Manager::Random().GetCritical(1001), bag);
    EXPECT_NE(Global::Manager::Random().GetCritical(1002), bag);

    const int first = bag->GetValue(0);
    bag->GetValue(99);
    EXPECT_EQ(bag->Next(), first);
    EXPECT_EQ(ErrorOf([&] { bag->GetValue(100); }), "__out_of_range");
}

}  // namespace
