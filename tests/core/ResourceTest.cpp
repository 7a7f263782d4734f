#include "core/scene/Resource.h"

#include "core/scene/Scene.h"
#include "core/time/CUtils.h"
#include "engine/motion/tween/Tweens.h"
#include "tests/support/EngineTest.h"
#include "tests/support/ErrorOf.h"

namespace {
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
}

TEST_F(ResourceTest, APoolOutlivesTheRootOfItsScene) {
    resources.Release(Take());
    scene.GoPool->DestroyNow();
    scene.GoPool = Node::Create("pool");

    const Ref<Node> go = Take();
    resources.Release(go);
    EXPECT_TRUE(go->IsBelow(*scene.GoPool));
}

}  // namespace
