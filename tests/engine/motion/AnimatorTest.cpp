/*
 * Runs clips and tweens written in templates and checks both the values they give a node and the
 * order of the calls they make. Open builds a template and keeps its card, animator and audience;
 * stepping the loop then moves time on. The audience writes down each call and afterwards runs an
 * action of the test's choice, which lets a test interfere in the middle of a step.
 */
#include "engine/content/Template.h"
#include "engine/motion/Animator.h"
#include "engine/motion/tween/TweenKinds.h"
#include "tests/engine/motion/MotionFixture.h"

// Hears the calls of clips and tweens.
class Audience : public Component {
    COMPONENT(Audience, Component)

    void A() { Hear('A'); }
    void B() { Hear('B'); }

    std::string heard;
    Action then;

private:
    void Hear(char call) {
        heard += call;
        then();
    }
};

// Makes the methods known by name, which is how `call` and `finish` in the templates reach them.
DESCRIBE(Audience) {
    METHOD(A);
    METHOD(B);
}

namespace {

class AnimatorTest : public OwnContentTest {
protected:
    AnimatorTest() {
        UseFiles({{"templates/Stage.xml", R"(
      <node size="200 200">
        <Audience/>
        <Animator play="Open">
          <Clip name="Open" time="1">
            <key node="Card" at="0" alpha="0"/> <key node="Card" at="0.5" alpha="1" x="110" turn="90" curve="in"/>
            <event at="1" call="B"/> <event at="0" call="A"/> <event at="0.5" call="Unknown"/>
          </Clip>
          <Clip name="Shine" time="0.25" loop="yes">
            <key node="Card" at="0" scale="2"/> <event at="0.1" call="A"/> <event at="0.25" call="B"/>
          </Clip>
        </Animator>
        <node name="Card" size="10 10" x="10"/>
      </node>)"},
                  {"templates/Popup.xml", R"(
      <node size="200 200">
        <Audience/>
        <node name="Card" size="10 10" y="30">
          <Scale from="0.5" time="0.2" play="once" finish="A"/>
          <Move from="0 -70" time="1" group="2"/> <Turn to="90" time="1" group="2"/> <Fade to="0" group="3"/>
        </node>
      </node>)"}});
    }

    void Open(const char* path) {
        stage = Instantiate(path);
        card = stage->FindChild("Card");
        animator = stage->Get<Animator>();
        audience = stage->Get<Audience>();
    }

    Ref<Node> stage, card;
    Ref<Animator> animator;
    Ref<Audience> audience;
};

TEST_F(AnimatorTest, MovesNodesFromWhereTheyAreWrittenAndCallsInOrder) {
    Open("Stage");
    EXPECT_EQ(card->alpha, 0);
    Loop::Step(0.25f);
    // Halfway to the key at 0.5 the curve \"in\" gives a quarter of the way: 10 + 100 / 4 = 35,
    // and 90 / 4 = 22.5 degrees.
    EXPECT_FLOAT_EQ(card->LocalPosition().x, 35);
    EXPECT_FLOAT_EQ(card->LocalRotation().z, 22.5f);
    animator->Play("Open");
    Loop::Step(0.75f);
    // Calls follow their times, not the order in the file, where B comes before A. The unknown
    // call at 0.5 is passed over.
    EXPECT_EQ(audience->heard, "AB") << "playing what runs changes nothing";
    EXPECT_FALSE(animator->IsPlaying());
    EXPECT_EQ(card->LocalPosition().x, 110);
    animator->Play("Open");
    EXPECT_EQ(card->LocalPosition().x, 10) << "what has ended starts anew";
}

TEST_F(AnimatorTest, ALongFrameCallsEveryRoundAndSpeedZeroNone) {
    Open("Stage");
    animator->Play("Shine");
    animator->speed = 0;
    Loop::Step(1);
    EXPECT_EQ(audience->heard, "");
    animator->speed = 1;
    Loop::Step(0.9f);
    // In 0.9 seconds A falls at 0.1, 0.35, 0.6 and 0.85 and B at 0.25, 0.5 and 0.75.
    EXPECT_EQ(audience->heard, "ABABABA");
    animator->Play("Open");
    // Open has no key for the scale, so the 2 that Shine set must be taken back when the clip
    // changes.
    EXPECT_EQ(card->LocalScale().x, 1);
}

TEST_F(AnimatorTest, HidingForgetsTheClip) {
    Open("Stage");
    Loop::Step(0.75f);
    stage->SetActive(false);
    EXPECT_EQ(card->LocalPosition().x, 10);
    EXPECT_FALSE(animator->Play("Shine"));
    stage->SetActive(true);
    Loop::Step(1);
    // The first A comes from before the hiding. Showing the stage starts Open from its beginning
    // again, which adds A and B.
    EXPECT_EQ(audience->heard, "AAB");
    // Sets the first keys without playing: a second later the card is still at alpha 0.
    animator->SampleStart("Open");
    Loop::Step(1);
    EXPECT_EQ(card->alpha, 0);
}

TEST_F(AnimatorTest, AnEventMayStopHideOrDestroyWhatCalledIt) {
    for (Action then : {Action([&] { animator->Stop(); }), Action([&] { stage->SetActive(false); }),
                        Action([&] { stage->Destroy(); })}) {
        Open("Stage");
        std::string heard;
        audience->then = [&] {
            // Copied before acting, since the action may destroy the stage together with its
            // audience. B at 1 falls into the same step and must not be heard any more.
            heard = audience->heard;
            then();
        };
        Loop::Step(1);
        EXPECT_EQ(heard, "A");
    }
}

TEST_F(AnimatorTest, TweensOfATemplateEndAsWrittenAndStartAtEachShowing) {
    Open("Popup");
    for (const char* heard : {"A", "AA"}) {
        stage->SetActive(true);
        EXPECT_EQ(card->LocalScale().x, 0.5f);
        Loop::Run(0.3);
        EXPECT_EQ(card->LocalScale().x, 1);
        EXPECT_EQ(audience->heard, heard);
        stage->SetActive(false);
    }
    stage->SetActive(true);
    Tween::PlayGroup(card, 2);
    Loop::Step(0.5f);
    // Only group 2 plays: halfway from -70 to the written 30 is -20, and the fade of group 3
    // leaves alpha at 1.
    EXPECT_EQ(card->LocalPosition(), Vec3(0, -20));
    EXPECT_EQ(card->LocalRotation(), Vec3(0, 0, 45));
    EXPECT_EQ(card->alpha, 1);
    // The copy aims at the written place, 30, and not at -20, where the card is at that moment.
    EXPECT_EQ(Instantiate(card, stage)->Get<MoveTween>()->to, Vec3(0, 30)) << "a copy made half-way";
}

}  // namespace
