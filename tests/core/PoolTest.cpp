#include <gmock/gmock.h>

#include "core/pools/GlobalPool.h"
#include "core/pools/ShuffleList.h"
#include "core/pools/SimplePool.h"
#include "core/pools/TimerList.h"
#include "tests/support/EngineTest.h"
#include "tests/support/ErrorOf.h"

namespace {
using State = Core::WaitTimer::eState;

struct Thing : Core::PooledObject {
    void CleanUp() override { ++cleanUps; }
    int cleanUps = 0;
};

struct PoolTest : EngineTest {
    Core::Pool<Thing> pool;
};

struct TimerTest : EngineTest {
    // Notes "a" for a timer that ends and "-a" for one that is cancelled, then does `more`.
    Lease<Core::WaitTimer> Add(float seconds, const char* name, Action more = {}) {
        const auto note = [this, more](const Arg& param, State state) {
            heard += (state == State::CANCEL ? "-" : "") + param.As<std::string>();
            more();
        };
        return timers->AddTimer(seconds, note, name);
    }

    std::string heard;
    std::unique_ptr<Core::TimerList> timers = std::make_unique<Core::TimerList>();
};
}  // namespace

TEST_F(PoolTest, HandsOutTheOldestFreeObjectOfTheTag) {
    const Ref<Thing> a = pool.GetObject(1001), b = pool.GetObject(1004), c = pool.GetObject(1004);
    const Lease<Thing> lease = b;
    for (const Ref<Thing>& thing : {a, b, c}) pool.ReleaseObject(thing);

    EXPECT_EQ(pool.GetObject(1004), b);
    EXPECT_FALSE(lease);
    EXPECT_EQ(std::pair(b->cleanUps, b->UseCount()), std::pair(1, 2));
    EXPECT_EQ(pool.GetObject(), a);
    EXPECT_EQ(a->Tag(), 1001);
    EXPECT_EQ(pool.GetObject(1001)->GID(), c->GID() + 1);
    EXPECT_EQ(pool.InUseCount(), 3u);
    EXPECT_EQ(pool.FreeCount(), 1u);
}

TEST_F(PoolTest, ASecondReleaseOrOneAfterClearDoesNothing) {
    const Ref<Thing> twice = pool.GetObject(), late = pool.GetObject();
    pool.ReleaseObject(twice);
    pool.ReleaseObject(twice);
    pool.ReleaseObject(Make<Thing>());
    EXPECT_EQ(pool.FreeCount(), 2u);

    pool.Clear();
    pool.ReleaseObject(late);
    EXPECT_EQ(pool.FreeCount() + pool.InUseCount(), 0u);
    EXPECT_EQ(twice->cleanUps + late->cleanUps, 1);
}

TEST_F(PoolTest, CopiesOfANodeAreReusedUnlessDestroyed) {
    namespace Simple = Core::SimplePool;
    const Ref<Node> row = Node::Create("Row");
    Simple::Preload(row, 2);
    const Ref<Node> second = Simple::Spawn(row, {1, 2, 0});
    EXPECT_EQ(second->Name(), "Row (2)");
    EXPECT_TRUE(second->IsActive() && second->WorldPosition().y == 2);

    Node::FindAnywhere("Row (1)")->Destroy();
    Simple::Despawn(second);
    Simple::Despawn(second);
    EXPECT_FALSE(second->IsActive());
    EXPECT_EQ(Simple::Spawn(row), second);
    EXPECT_EQ(Simple::Spawn(row)->Name(), "Row (3)");

    Simple::Despawn(row);
    EXPECT_FALSE(row);
}

TEST_F(PoolTest, AShuffleGivesEveryOrderAlike) {
    Core::ShuffleList<int>().Shuffle();
    std::map<std::vector<int>, int> counts;
    for (int i = 0; i < 6000; ++i) {
        Core::ShuffleList<int> list = {1, 2, 3};
        list.Shuffle();
        ++counts[list];
    }
    EXPECT_EQ(counts.size(), 6u);
    for (const auto& [order, count] : counts) EXPECT_NEAR(count, 1000, 100);
}

TEST_F(TimerTest, AtMostOneTimerEndsInATick) {
    Add(1, "a");
    const Lease<Core::WaitTimer> b = Add(1, "b");
    EXPECT_EQ(Add(-5, "c")->WaitTime(), 0.1f);
    timers->CheckTimeOut(1.5f);
    EXPECT_EQ(heard, "a");
    EXPECT_EQ(b->WaitTime(), 1);
    for (int i = 0; i < 3; ++i) timers->CheckTimeOut(1.5f);
    EXPECT_EQ(heard, "abc");
    EXPECT_EQ(Global::Pool::Timer().FreeCount(), 3u);
}

TEST_F(TimerTest, CancellingCallsBackUnlessForced) {
    const Lease<Core::WaitTimer> a = Add(1, "a");
    EXPECT_EQ(ErrorOf([&] { a->SetTimeOut(1, {}); }), "__already_waiting_time");
    EXPECT_EQ(ErrorOf([&] { Core::WaitTimer().SetTimer(1); }), "__empty_timer");
    timers->CancelTimer(a);
    Add(1, "b", [&] { timers->CancelAllTimer(false); });  // the same object as a, in its next life
    EXPECT_EQ(ErrorOf([&] { timers->CancelTimer(a); }), "__not_found_object");
    Add(1, "c");
    timers->CancelAllTimer(false);
    Add(1, "d");
    timers->CancelAllTimer(true);
    Add(1, "e");
    timers.reset();
    EXPECT_EQ(heard, "-a-b-c");
}

TEST_F(TimerTest, ACallbackMayThrowReplaceItsTimerOrEndTheList) {
    Add(1, "a", [] { throw GameError("no"); });
    Add(1, "b", [&] {
        timers->CancelAllTimer(true);
        Add(1, "c", [&] { timers.reset(); });
    });
    EXPECT_THROW(timers->CheckTimeOut(1), GameError);
    for (int i = 0; i < 3; ++i) timers->CheckTimeOut(1);
    EXPECT_EQ(heard, "abc");
    EXPECT_FALSE(timers);
}

TEST_F(TimerTest, RunningTimersSurviveAResetOfThePools) {
    Add(1, "a");
    Global::Pool::ResetEvt().Add([&] { heard += "reset "; });
    Global::Pool::Reset();
    timers->CheckTimeOut(1);
    EXPECT_EQ(heard, "reset a");
    EXPECT_EQ(timers->Count() + Global::Pool::Timer().FreeCount(), 0u);
}

static_assert(Global::Pool::GetPCType(1013) == App::Enum::PC_TYPE::TUSKARO);
static_assert(Global::Pool::GetPCType(1014) == App::Enum::PC_TYPE::NONE);
