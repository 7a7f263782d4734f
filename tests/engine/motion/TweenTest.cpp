/*
 * Checks curves and tweens by driving the engine clock by hand. Each fixture test has a node and a
 * counter of finishes, moves time on with Loop::Step or Loop::Run, and reads the node's transform.
 * Tweens come in two forms here: a MoveTween component, which waits for a Play or Restart call and
 * reports through onFinished, and the Tweens functions, which need no such call and report through
 * OnComplete and a TweenHandle. The expected values follow from elapsed time divided by duration.
 */
#include <gmock/gmock.h>

#include "engine/base/Time.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/motion/tween/Tweens.h"
#include "tests/support/EngineTest.h"

namespace {

class TweenTest : public EngineTest {
protected:
    // From x 0 to x 100 in a second.
    Ref<MoveTween> Slide() {
        Ref<MoveTween> tween = node->Add<MoveTween>();
        tween->to = {100, 0};
        tween->onFinished.Add([this] { finished++; });
        return tween;
    }

    float X() const { return node->LocalPosition().x; }
    Action Count() {
        return [this] { finished++; };
    }

    Ref<Node> node = Node::Create("Thing");
    int finished = 0;
};

TEST(CurveTest, GoesThroughItsKnownPoints) {
    // The last three points show the edges: outExpo and inExpo must hit 1 and 0 exactly at their
    // ends, the written curve at 0.8 lies halfway between 1.1 and 1 and so gives 1.05, and a time
    // of 7, past the last point, holds the last value.
    const std::tuple<const char*, float, float> cases[] = {{"linear", 0.3f, 0.3f},
                                                           {"in", 0.5f, 0.25f},
                                                           {"out", 0.5f, 0.75f},
                                                           {"inOut", 0.25f, 0.125f},
                                                           {"inOutCubic", 0.75f, 0.9375f},
                                                           {"outBack", 0.5f, 1.0877f},
                                                           {"outElastic", 0.15f, 1.3536f},
                                                           {"outBounce", 1 / 2.75f, 1},
                                                           {"outBounce", 0.5f, 0.7656f},
                                                           {"outExpo", 1, 1},
                                                           {"inExpo", 0, 0},
                                                           {"0 0, 0.6 1.1, 1 1", 0.8f, 1.05f},
                                                           {"0 0, 0.25 1, 1 0", 7, 0}};
    for (auto [name, time, value] : cases) EXPECT_NEAR(Curve::Parse(name).At(time), value, 1e-3) << name;
    // An unknown name, a point without its value, times that run backwards, and a value that is no
    // number.
    for (const char* wrong : {"outt", "0 0, 1", "1 0, 0 1", "0 0, 1 x"}) EXPECT_THROW(Curve::Parse(wrong), GameError);
}

// Progress is kept as a share of the duration, not in seconds: 0.6 of the way after 0.6 s, then
// 0.1 s backwards at a duration of 0.5 takes off 0.2, which leaves 0.4, or x 40.
TEST_F(TweenTest, TurnsRoundWhereItStandsAndKeepsItsProgressAtAnotherSpeed) {
    auto tween = Slide();
    Loop::Step(0.5f);
    EXPECT_EQ(X(), 0) << "it waits for code";
    tween->PlayForward();
    Loop::Step(0.6f);
    tween->duration = 0.5f;
    tween->PlayReverse();
    Loop::Step(0.1f);
    EXPECT_NEAR(X(), 40, 0.01);
    Loop::Run(1);
    EXPECT_EQ(X(), 0);
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(tween->IsEnabled());
}

// PlayReverse finds the tween already at its start, so there is no way to go. The finish must
// still be reported, but from the next step and not from inside the call.
TEST_F(TweenTest, ClosedInTheFrameItOpenedItStillFinishes) {
    auto tween = Slide();
    tween->Restart();
    tween->PlayReverse();
    EXPECT_EQ(finished, 0);
    Loop::Step();
    EXPECT_EQ(finished, 1);
}

TEST_F(TweenTest, PlayingAFinishedOneMovesNothingAndFinishesInTheNextStep) {
    auto tween = Slide();
    tween->PlayForward();
    Loop::Run(1);
    // Moved off the end value on purpose: if the second play wrote its value again, x would jump
    // back to 100.
    node->SetLocalPosition({7, 0});
    tween->PlayForward();
    EXPECT_EQ(finished, 1);
    Loop::Step();
    EXPECT_EQ(finished, 2);
    EXPECT_EQ(X(), 7);
}

// The handler runs when the tween is already disabled and at its end value, so Restart inside it
// must not be undone afterwards. The new delay counts too: 0.15 s lies within 0.2, and 0.3 s
// leaves 0.1 s of movement, or x 10.
TEST_F(TweenTest, AFinishHandlerRestartsItWithANewDelay) {
    auto tween = Slide();
    tween->onFinished.Add([&] {
        EXPECT_FALSE(tween->IsEnabled());
        EXPECT_EQ(X(), 100);
        tween->delay = 0.2f;
        tween->Restart();
    });
    tween->PlayForward();
    Loop::Step(1);
    Loop::Step(0.15f);
    EXPECT_EQ(X(), 0);
    Loop::Step(0.15f);
    EXPECT_NEAR(X(), 10, 0.01);
    Loop::Step(0.9f);
    EXPECT_EQ(finished, 2);
}

TEST_F(TweenTest, StandsStillWhileHiddenAndMayDestroyItsNodeAtTheEnd) {
    auto tween = Slide();
    tween->onFinished.Add([&] { node->Destroy(); });
    // Added after the handler that destroys the node, yet it must run as well: the count of 2 is
    // Slide's own handler plus this one.
    tween->onFinished.Add(Count());
    tween->PlayForward();
    Loop::Step(0.5f);
    node->SetActive(false);
    Loop::Run(2);
    EXPECT_NEAR(X(), 50, 0.01);
    node->SetActive(true);
    Loop::Run(1);
    EXPECT_FALSE(node);
    EXPECT_EQ(finished, 2);
}

TEST_F(TweenTest, LoopsAndSwingsWithoutFinishing) {
    // Both run 0.5 + 11 * 0.25 = 3.25 s. A loop is then a quarter into its fourth pass, at 25,
    // while a swing is a quarter into its way back, at 75.
    for (auto [play, x] : {std::pair(TweenPlay::LOOP, 25), {TweenPlay::SWING, 75}}) {
        auto tween = Slide();
        // The second pass finds the node where the first left it. Starting from x 25, the swing
        // would stand at 81.25 and not at 75.
        tween->from = {};
        tween->play = play;
        tween->PlayForward();
        Loop::Step(0.5f);
        for (int i = 0; i < 11; i++) Loop::Step(0.25f);
        EXPECT_NEAR(X(), x, 0.01);
        tween->Destroy();
    }
    EXPECT_EQ(finished, 0);
}

TEST_F(TweenTest, FromCodeItStartsFromTheValueAfterItsDelayAndRunsWhileHidden) {
    Ref<Node> parent = Node::Create("Parent");
    parent->SetLocalScale(Vec3::All(2));
    node->SetParent(parent);
    node->SetActive(false);
    TweenHandle handle = Tweens::MoveX(node, 10, 1).With(Ease::LINEAR).After(0.5f).OnComplete(Count());
    // Set after the tween was made but before its delay is over, so world x 2 is the start. One
    // second later half of the movement is done: world x 6, which is local x 3 under a parent of
    // scale 2.
    node->SetLocalPosition({1, 3});
    Loop::Step(1);
    EXPECT_NEAR(X(), 3, 0.001);
    EXPECT_TRUE(handle);
    Loop::Run(0.5);
    EXPECT_EQ(node->WorldPosition(), Vec3(10, 6));
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(handle);
}

TEST_F(TweenTest, FromCodeItEndsSilentlyWithItsNodeItsLifeItsOwnerOrAKill) {
    const std::function<void(Ref<Node>, Ref<Node>)> endings[] = {
        [](auto thing, auto) { thing->Destroy(); }, [](auto thing, auto) { thing->EndLives(); },
        [](auto, auto owner) { owner->EndLife(); }, [](auto thing, auto) { Tweens::KillAll(thing); }};
    // Lasts longer than the whole test and belongs to another node, so it shows that none of the
    // endings reaches beyond its own node.
    TweenHandle other = Tweens::Fade(node, 0, 100);
    for (auto& end : endings) {
        Ref<Node> thing = Node::Create("Thing"), owner = Node::Create("Owner");
        TweenHandle handle = Tweens::Scale(thing, 2, 1).OwnedBy(owner).OnComplete(Count());
        Loop::Step();
        end(thing, owner);
        EXPECT_FALSE(handle);
        // On a handle whose tween is gone this must do nothing, above all not call OnComplete.
        handle.Complete();
        Loop::Run(2);
    }
    EXPECT_EQ(finished, 0);
    EXPECT_TRUE(other);
}

// The callback overwrites the very handle that Complete is working on. Complete must not clear or
// end the new leg once the callback returns.
TEST_F(TweenTest, ACompletionMayStoreTheNextLegInTheHandleBeingCompleted) {
    TweenHandle leg;
    leg = Tweens::LocalMoveX(node, 10, 1).OnComplete([&] { leg = Tweens::LocalMoveX(node, 30, 1); });
    leg.Complete();
    EXPECT_EQ(X(), 10);
    EXPECT_TRUE(leg);
    Loop::Run(1);
    EXPECT_EQ(X(), 30);
}

TEST_F(TweenTest, AFailingTweenEndsAlone) {
    Tweens::Value(node, 0, 1, 1, [](float) { throw GameError("broken"); });
    Tweens::Rotate(node, {0, 0, 270}, 1).With(Ease::LINEAR);
    Loop::Run(0.5);
    // The loop runs on for many frames, so a single error means that the tween was dropped at its
    // first throw.
    EXPECT_THAT(TakeErrors(), testing::SizeIs(1));
    EXPECT_NEAR(node->LocalRotation().z, 135, 0.01);
}

TEST_F(TweenTest, PunchesShakesAndSwingsEndWhereTheyBegan) {
    // Each punch lasts 0.5 s but the next comes after 0.1 s. If one took the scale in mid-punch as
    // its base, the node would not end at exactly one.
    for (int i = 0; i < 3; i++) {
        Tweens::PunchScale(node, Vec3::All(0.8f), 0.5f, 5, 0.3f);
        Loop::Run(0.1);
        EXPECT_GT(node->LocalScale().x, 1.1f);
    }
    Tweens::Shake(node, 0.04f, 0.3f, 2, 10);
    Loop::Step(0.02f);
    EXPECT_NEAR(node->LocalPosition().Length(), 0.3f, 0.001);
    Loop::Run(1);
    Tweens::Scale(node, 2, 0.1f).With(Ease::LINEAR).Loops(2, true);
    // 0.1 s up to 2, then 0.025 s of the way back: 2 - 0.25 = 1.75.
    Loop::Step(0.125f);
    EXPECT_NEAR(node->LocalScale().x, 1.75f, 0.001);
    Loop::Run(1);
    EXPECT_EQ(node->LocalScale(), Vec3::One());
    EXPECT_EQ(node->LocalPosition(), Vec3());
}

// The two legs from the origin are equally long, so the middle point is due at half the time.
TEST_F(TweenTest, APathPassesItsPoints) {
    Tweens::LocalPath(node, {{10, 10}, {20, 0}}, 1).With(Ease::LINEAR);
    Loop::Step(0.5f);
    EXPECT_LT(Distance(node->LocalPosition(), {10, 10}), 0.01f);
    Loop::Step(0.5f);
    EXPECT_EQ(node->LocalPosition(), Vec3(20, 0));
}

TEST_F(TweenTest, LaterCountsRealTime) {
    // With game time stopped the move stays at 0, while Later still fires after 0.5 s.
    Time::SetScale(0);
    Tweens::Later(0.5f, Count());
    Tweens::LocalMoveX(node, 10, 0.1f);
    Loop::Step(0.4f);
    EXPECT_EQ(finished, 0);
    Loop::Step(0.1f);
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(X(), 0);
}

}  // namespace
