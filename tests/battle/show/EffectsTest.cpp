/*
 * Follows pooled effects, floating numbers and trails through their life in a running field. Take
 * fetches an object from the resource manager, Pass lets time go by, and InUse tells how many are
 * still out. Several tests take the same path again after an object has ended, to see that it is
 * reused and carries nothing over. The rest check speed, labels and scaling.
 */
#include "battle/show/FloatingValue.h"
#include "battle/show/ParticleScaler.h"
#include "battle/show/UpAndFadeNum.h"
#include "battle/show/ZYXAttachment.h"
#include "engine/draw/Label.h"
#include "engine/motion/effect/Trail.h"
#include "engine/motion/figure/Figure.h"
#include "tests/support/FieldTest.h"

namespace {

constexpr const char* BLADE = "Effects/Skill/blade";
constexpr const char* NUMBER = "Effects/Common/eff_floating_value 1";
using DIRECT = FloatingValue::DIRECT;

class EffectsTest : public FieldTest {
protected:
    static Ref<Node> Take(const char* path) { return Global::Manager::Resource().LoadResource(path, true); }
    static int InUse(const char* path) { return Global::Manager::Resource().FindItem(path)->InUseCount(); }
    static void Pass(double seconds) {
        // The condition is never met, so the run lasts the full time.
        RunUntil([] { return false; }, seconds);
    }

    Ref<Node> Float(DIRECT dir, float scaleRatio = 0.5f, float fadeRatio = 0.7f) {
        const Ref<Node> go = Take(NUMBER);
        // A reused node may keep a scale from its last display, so it starts from one here.
        go->SetLocalScale(Vec3::One());
        go->Get<FloatingValue>()->DisplayValue(word, {}, {1, 2, 0}, list, 1.2f, 0.7f, 0.5f, dir, Ease::OUT_CUBIC, 0.9f,
                                               scaleRatio, Ease::LINEAR, fadeRatio, Ease::LINEAR);
        return go;
    }

    std::string word = "12";
    Ref<Field> field = Open();
    std::shared_ptr<FloatingValueList> list = std::make_shared<FloatingValueList>();
};

TEST_F(EffectsTest, AnEffectCallsOnceFadesAndComesBackFresh) {
    const Ref<Node> go = Take(BLADE);
    const Ref<ZYXAttachment> effect = go->Get<ZYXAttachment>();
    // The life written in the resource is kept, to be compared after reuse.
    const float writtenLife = std::exchange(effect->fLifeTime, 1);
    effect->fEventTime = 0.5f;
    effect->bSmoothDestroy = true;
    std::string calls;
    effect->OnCallbackEvent = [&] { calls += "event "; };
    effect->OnEndEvent = [&] { calls += "end"; };
    Pass(0.75);
    EXPECT_EQ(calls, "event ");
    // At 0.75 of a one-second life the effect is about half faded; only the event has been called
    // by then.
    EXPECT_NEAR(go->Get<Renderer>()->tint.a, 0.5f, 0.05f);
    Pass(0.5);
    EXPECT_EQ(calls, "event end");
    EXPECT_FALSE(go->IsActive());

    // The same node must come back, or the checks of its alpha and life time would prove nothing
    // about reuse.
    ASSERT_EQ(Take(BLADE), go);
    EXPECT_EQ(go->Get<Renderer>()->tint.a, 1);
    EXPECT_EQ(effect->fLifeTime, writtenLife);
}

TEST_F(EffectsTest, AnEndCallbackThatShowsTheEffectAgainKeepsItsNewHandler) {
    bool second = false;
    Take(BLADE)->Get<ZYXAttachment>()->OnEndEvent = [&] {
        // This runs while the first effect is ending. If cleanup came after the callback, it would
        // wipe the handler set here and the second end would go unnoticed.
        Take(BLADE)->Get<ZYXAttachment>()->OnEndEvent = [&] { second = true; };
    };
    EXPECT_TRUE(RunUntil([&] { return second; }, 2));
}

TEST_F(EffectsTest, ManagedEffectsEndTogetherThoughOneThrows) {
    const Ref<ZYXAttachment> first = Take(BLADE)->Get<ZYXAttachment>();
    first->SetIsManaged(true);
    first->OnEndEvent = [] { throw GameError("broken"); };
    Take(BLADE)->Get<ZYXAttachment>()->SetIsManaged(true);
    Take(BLADE);
    // Two of the three effects are managed. The first one's handler throws, yet the second still
    // ends, and the unmanaged one stays in use.
    ZYXAttachment::ClearActiveList();
    EXPECT_EQ(InUse(BLADE), 1);
    // The thrown error is recorded rather than passed on to the caller.
    EXPECT_EQ(TakeErrors().size(), 1u);
}

TEST_F(EffectsTest, ASkeletalEffectKeepsTheBattlesSpeed) {
    const Ref<Figure> figure = Take("Effects/Common/Battle/eff_Mine_UseItem")->Get<Figure>();
    EXPECT_EQ(figure->AnimationName(), "eff_Mine_UseItem");
    field->SetTimeScale(2);
    // The new speed reaches the figure on the next step, not at the call.
    Loop::Step();
    EXPECT_EQ(figure->timeScale, 2);
}

TEST_F(EffectsTest, NumbersTravelFadeAndLeaveTheirList) {
    const Ref<Node> up = Float(DIRECT::UP), down = Float(DIRECT::DOWN);
    Pass(0.6);
    // Both start at height 2 and travel 0.5, one up and one down. They are still listed at 0.6
    // seconds and gone by 0.8.
    EXPECT_NEAR(up->WorldPosition().y, 2.5f, 0.01f);
    EXPECT_NEAR(down->WorldPosition().y, 1.5f, 0.01f);
    EXPECT_NEAR(up->alpha, 0.5f, 0.15f);
    EXPECT_EQ(list->Count(), 2);
    Pass(0.2);
    EXPECT_EQ(list->Count(), 0);
    EXPECT_EQ(InUse(NUMBER), 0);
}

TEST_F(EffectsTest, AClearedNumberLeavesNothingToTheNextOne) {
    list->Add(Float(DIRECT::NONE));
    const Ref<Node> go = Float(DIRECT::UP);
    Pass(0.1);
    // Clearing in mid-flight gives the nodes back at once, without waiting for their end.
    list->ClearAll();
    EXPECT_EQ(InUse(NUMBER), 0);

    ASSERT_EQ(Float(DIRECT::UP, 1, 0), go);
    // The 0.1 seconds of the cleared display must not count towards this one. A scale ratio of 1
    // and a fade ratio of 0 leave size and alpha alone until the end.
    Pass(0.65);
    EXPECT_EQ(go->alpha, 1);
    EXPECT_EQ(go->LocalScale().x, 1);
    EXPECT_EQ(InUse(NUMBER), 1);
}

TEST_F(EffectsTest, AWordInAnotherScriptIsShownByALabel) {
    word = "불붙음";
    const Ref<Node> go = Float(DIRECT::UP);
    EXPECT_EQ(go->GetBelow<Label>()->GetText(), word);
    list->ClearAll();
    word = "12";
    ASSERT_EQ(Float(DIRECT::UP), go);
    // The label belongs to the reused node, so it has to be switched off again when sprites can
    // show the word.
    EXPECT_FALSE(go->GetBelow<Label>()->IsEnabled());
}

TEST_F(EffectsTest, TheLevelGainPlaysOnceAndIsDestroyed) {
    const Ref<Node> go = Global::Manager::Resource().LoadUiResource("UI/Common/UpAndFadeNum", true);
    go->Get<UpAndFadeNum>()->Play(3);
    Pass(0.3);
    EXPECT_TRUE(go->Get<UpAndFadeNum>()->IsPlaying());
    // The reference turns empty once the node is destroyed.
    EXPECT_TRUE(RunUntil([&] { return !go; }, 1));
}

TEST_F(EffectsTest, RescalingStartsFromTheFirstValuesAndTrailsGetTheirTimeBack) {
    const Ref<Node> go = Node::Create("Shot");
    const Ref<Trail> trail = go->Add<Trail>();
    const Ref<ParticleScaler> scaler = go->Add<ParticleScaler>();
    trail->startWidth = trail->time = 1;
    for (const float scale : {2.0f, 3.0f, 0.0f}) {
        // Resetting the previous scale makes each round apply its factor anew. Working from the
        // first values gives 3, where piling up would give 2 x 3 = 6, and the last factor of zero
        // changes nothing.
        scaler->prevScale = 1;
        scaler->particleScale = scale;
        scaler->ApplyScale();
    }
    EXPECT_EQ(trail->startWidth, 3);
    EXPECT_EQ(go->LocalScale().x, 3);
    // The trail's time is checked only after some frames have run, as it is given back later than
    // the scaling.
    Pass(0.1);
    EXPECT_EQ(trail->time, 1);
}

}  // namespace
