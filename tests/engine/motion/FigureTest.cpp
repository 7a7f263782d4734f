/*
 * Tests figures: their animations, events, mixing, bones that carry nodes, skins and mistakes in
 * their files. Most of it runs on a small doll written here, whose handlers add events and
 * completions to one text, so that their order can be compared as a whole. Told hands that text
 * over and empties it, which makes each check cover only what happened since the last one. The
 * content tests then play the real figures and compare sampled poses with stored ones.
 */
#include <sstream>

#include "engine/content/Template.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/figure/Figure.h"
#include "engine/motion/figure/FigureShadow.h"
#include "tests/engine/motion/MotionFixture.h"

using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {

// The block stands in the lower half of a sheet of 200, centred over (100, 200), the point the
// doll has as its feet.
std::string Square(const char* colour) {
    return std::string(R"(<svg xmlns="http://www.w3.org/2000/svg" width="200" height="200" viewBox="0 0 200 200">)") +
           R"(<rect x="60" y="100" width="80" height="100" fill=")" + colour + R"("/></svg>)";
}

class FigureTest : public OwnContentTest {
protected:
    FigureTest() {
        // Torn is broken on its third line, Lost asks for a pose that does not exist and Mirror
        // builds on itself. Only Doll is whole.
        UseFiles({{"art/red.svg", Square("#FF0000")},
                  {"art/blue.svg", Square("#0000FF")},
                  {"figures/Torn.xml", "<figure like=\"Doll.xml\">\n<animation name=\"run\"\n</figure>"},
                  {"figures/Lost.xml", R"(<figure like="Doll.xml"><animation name="run" poses="0 nowhere"/></figure>)"},
                  {"figures/Mirror.xml", R"(<figure like="Mirror.xml"/>)"},
                  {"figures/Doll.xml", R"(
      <figure size="200 200" feet="100 200" art="../art" wear="base">
        <bone name="body" at="100 200"/> <bone name="hand" on="body" at="100 100"/> <slot name="body" order="1"/>
        <skin name="base"><picture slot="body" file="red.svg"/></skin>
        <skin name="green" dye="FF0000>00FF00"><picture slot="body" file="red.svg"/></skin>
        <skin name="bare"><picture slot="body" file=""/></skin>
        <pose name="lean" body="350"/>
        <animation name="idle" length="1" loop="1"/>
        <animation name="hit" length="1" poses="0 lean"/>
        <animation name="lean" length="1" poses="0 lean"/>
        <animation name="run" length=".25" loop="1"><event at=".2" name="b"/><event at="0" name="a"/></animation>
        <animation name="bow" length=".5">
          <move bone="body" turn="0 0; .5 90 line"/> <event at=".5" name="low"/>
        </animation>
      </figure>)"}});
        body = Figure::Create("doll");
        figure = body->Get<Figure>();
        figure->onEvent.Add([this](auto&, const std::string& name) { told += name + " "; });
        figure->onComplete.Add([this](auto& entry) { told += "complete:" + entry->Name() + " "; });
    }

    std::string Told() { return std::exchange(told, ""); }
    // Brought into the range from -180 to 180, so the 350 of the pose \"lean\" reads as -10.
    float Turn() { return std::remainder(figure->Pose().values[FigureAnimation::TURN], 360.f); }

    Ref<Node> body;
    Ref<Figure> figure;
    std::string told;
};

TEST_F(FigureTest, ALongFrameTellsAllEventsOfAllLoopsInOrder) {
    figure->Play(0, "run", true);
    // Neither a time scale of 0 nor being hidden lets time pass, and even the event at 0 waits.
    figure->timeScale = 0;
    Loop::Step(1);
    figure->timeScale = 1;
    body->SetActive(false);
    Loop::Step(1);
    body->SetActive(true);
    EXPECT_EQ(Told(), "");
    Loop::Step(1);
    std::string pass = "a b complete:run ";
    // One second holds four passes of 0.25, and its end is the start of the fifth, whose \"a\" at
    // 0 is told at once.
    EXPECT_EQ(Told(), pass + pass + pass + pass + "a ");
    Loop::Run(0.5);
    // The half second ends the fifth pass, runs through the sixth and tells the start of the
    // seventh.
    EXPECT_EQ(Told(), "b complete:run " + pass + "a ");
}

TEST_F(FigureTest, ByNameItRestartsOnlyWhatHasEnded) {
    figure->onEnd.Add([this](auto& entry) { told += "end:" + entry->Name() + " "; });
    figure->SetAnimation("bow", false);
    EXPECT_EQ(Told(), "end:idle ");
    Loop::Step(0.3f);
    // Running on, \"bow\" reaches its end at 0.5 within the next step. A restart would show as
    // another \"end:bow\" in the text, and the unknown \"fly\" changes nothing either.
    figure->SetAnimation("bow");
    EXPECT_FALSE(figure->SetAnimation("fly"));
    Loop::Step(0.3f);
    Loop::Step(1);
    EXPECT_EQ(Told(), "low complete:bow ");
    EXPECT_FLOAT_EQ(Turn(), 90);
    figure->SetAnimation("bow");
    Loop::Step(0.3f);
    // Unlike SetAnimation, Play restarts what is running. Otherwise 0.3 + 0.3 would pass 0.5 and
    // tell \"low\".
    figure->Play(0, "bow", false);
    Loop::Step(0.3f);
    figure->SetAnimation("");
    // One end each for the restart of the finished animation, for Play and for the call that
    // leaves no animation.
    EXPECT_EQ(Told(), "end:bow end:bow end:bow ");
    EXPECT_EQ(figure->AnimationName(), "");
}

TEST_F(FigureTest, AHandlerMayReplaceTheAnimationOrDestroyTheFigure) {
    figure->Play(0, "run", true)->onComplete.Add([this](auto&) { figure->Play(0, "bow", false); });
    Loop::Step(1);
    // The rest of the long step does not run into \"bow\": its event at 0.5 comes only with the
    // next step.
    EXPECT_EQ(Told(), "a b complete:run ");
    figure->onEvent.Add([this](auto&, auto&) { body->Destroy(); });
    Loop::Step(1);
    // The fixture's handler was added first and still writes \"low\". Then the figure is
    // destroyed, and no completion follows.
    EXPECT_EQ(Told(), "low ");
}

TEST_F(FigureTest, AQueuedAnimationFollowsTheEndOfAPass) {
    figure->Play(0, "bow", false);
    figure->Queue(0, "run", true);
    // The delay counts from the end of a pass of \"run\": 0.25 + 0.1 = 0.35. That lies between the
    // checks at 0.3 and 0.4 seconds after \"run\" began.
    figure->Queue(0, "idle", true, 0.1f);
    Loop::Run(0.5);
    EXPECT_EQ(figure->AnimationName(), "run");
    Loop::Run(0.3);
    EXPECT_EQ(figure->AnimationName(), "run");
    Loop::Run(0.1);
    EXPECT_EQ(figure->AnimationName(), "idle");
}

TEST_F(FigureTest, MixesByTheShortWayButNotIntoAHit) {
    // After 0.04 seconds \"lean\" is half mixed in, from 0 to -10 by the short way; the long way
    // to 350 would give 175. \"hit\" uses the same pose but stands in it at once.
    for (auto [name, turn] : {std::pair("lean", -5), {"hit", -10}}) {
        figure->Play(0, "idle", true);
        Loop::Step(0.1f);
        figure->Play(0, name, false);
        Loop::Step(0.04f);
        EXPECT_NEAR(Turn(), turn, 0.01) << name;
    }
}

TEST_F(FigureTest, NodesFollowBonesWhileTheRigStaysAtTheFeet) {
    Ref<Node> root = body->ChildAt(0)->ChildAt(0), head = root->FindChild("eff_head");
    EXPECT_NEAR(head->LocalPosition().y, 110 * Figure::WORLD_UNIT, 0.08);
    Ref<Node> hand = Node::Create("Hand", body), star = Node::Create("Star", head);
    figure->Follow("hand", hand);
    figure->Play(0, "bow", false);
    Loop::Run(1);
    // The hand's bone is 100 above the feet, so a quarter turn lays it 100 to the right at the
    // height of the ground.
    EXPECT_LT(Distance(hand->WorldPosition(), {100 * Figure::WORLD_UNIT, 0}), 0.001f);
    // A turn that is positive in the figure's file is negative on a node.
    EXPECT_NEAR(hand->LocalRotation().z, -90, 0.01);
    EXPECT_NEAR(star->WorldPosition().x, 110 * Figure::WORLD_UNIT, 0.08);
    EXPECT_EQ(root->WorldPosition(), Vec3());
    // The copy brings its rig along and must not get a second shadow.
    EXPECT_EQ(Instantiate(body)->GetAllBelow<FigureShadow>().size(), 1u);
}

TEST_F(FigureTest, ShowsSkinsDyesSlotPicturesAndFill) {
    Ref<Camera> camera = Camera::CreateMain();
    camera->background = Color::Black();
    auto middle = [] { return Display::Capture().At(640, 320); };
    EXPECT_EQ(middle(), (Pixel{255, 0, 0, 255}));
    figure->SetSkin("green");
    // One unknown name refuses the whole list: \"bare\" is not put on either, and the figure stays
    // green.
    EXPECT_THROW(figure->SetSkins({"bare", "gold"}), GameError);
    EXPECT_EQ(middle(), (Pixel{0, 255, 0, 255}));
    // Later skins win over earlier ones, so \"bare\" takes away the picture that \"green\" gave
    // the slot.
    figure->SetSkins({"green", "bare"});
    EXPECT_EQ(middle(), (Pixel{0, 0, 0, 255}));
    // A picture set on a slot goes before those of the skins and outlasts a change of skin.
    figure->SetSlotPicture("body", Pictures::Find("blue"));
    figure->SetSkin("default");
    EXPECT_EQ(middle(), (Pixel{0, 0, 255, 255}));
    figure->SetFillColour({1, 1, 0}, 1);
    EXPECT_EQ(middle(), (Pixel{255, 255, 0, 255}));
}

TEST_F(FigureTest, AMistakeInAFileIsOneClearError) {
    // A name without a file gives an empty reference, while a file with a mistake throws.
    EXPECT_FALSE(Figure::Create("Nobody"));
    for (auto [name, message] :
         {std::pair("Torn", "Torn.xml:3"), {"Lost", "\"run\": no pose \"nowhere\""}, {"Mirror", "like itself"}})
        EXPECT_THAT([name = name] { FigureData::Find(name); }, ThrowsMessage<GameError>(HasSubstr(message)));
}

using FigureContentTest = EngineTest;

TEST_F(FigureContentTest, EveryFigureStandsWithItsRigAndPlaysAllItsAnimations) {
    const std::set<std::string> bases = {"hero", "helper", "battle_pet", "monster", "flyer", "heavy",
                                         "boss", "summon", "mimic",      "stone",   "leader"};
    int count = 0;
    for (const ResourceFile* file : Resources::List(ResourceKind::FIGURE)) {
        // For a name without a folder, find gives npos, and npos + 1 wraps to 0, so the whole name
        // is compared.
        if (bases.contains(file->name.substr(file->name.find('/') + 1))) continue;
        SCOPED_TRACE(file->name);
        Ref<Node> body = Figure::Create(file->name);
        Ref<Figure> figure = body->Get<Figure>();
        EXPECT_GT(body->FindPath("RigRoot/root/eff_head")->LocalPosition().y, 0.5f);
        EXPECT_TRUE(body->FindPath("RigRoot/root/shadow"));
        for (const FigureAnimation& animation : figure->Data()->animations) {
            figure->Play(0, animation.name, false);
            size_t events = 0;
            bool completes = false;
            // The handlers hold references to this pass's locals, so they have to replace those of
            // the pass before instead of joining them.
            figure->onEvent.Set([&](auto&, auto&) { events++; });
            figure->onComplete.Set([&](auto&) { completes = true; });
            // Ten steps of a ninth go past the end, so rounding cannot leave the last event or the
            // completion untold.
            for (int i = 0; i < 10; i++) Loop::Step(animation.length / 9);
            EXPECT_TRUE(completes) << animation.name;
            EXPECT_EQ(events, animation.events.size()) << animation.name;
        }
        body->Destroy();
        count++;
    }
    EXPECT_GE(count, 103);
}

// For each slot from back to front: its name, its picture, where the point (60, 90) of its sheet lies, green x alpha.
TEST_F(FigureContentTest, PosesAreThoseThatTheArtistsPlayerShows) {
    for (auto& [what, values] : Samples("poses.txt")) {
        SCOPED_TRACE(what);
        std::string name, animation, slot, picture;
        double seconds = 0;
        std::istringstream(what) >> name >> animation >> seconds;
        const FigureData& figure = *FigureData::Find(name);
        FigurePose pose;
        pose.Sample(figure, figure.FindAnimation(animation), seconds);
        // Needs the values that Sample has just filled in, and gives the sheets and the order that
        // are read below.
        pose.Assemble(figure);
        FigureDress dress;
        dress.Wear(figure, {});

        std::istringstream expected(values);
        for (int index : pose.backToFront) {
            const Picture* shown = dress.Shown(figure, index, pose.slots[index].picture);
            // Slots that show nothing have no entry in the samples; reading one for them would
            // shift everything after it.
            if (!shown) continue;
            Vec2 point;
            float strength = 0;
            expected >> slot >> picture >> point.x >> point.y >> strength;
            EXPECT_EQ(figure.slots[index].name, slot);
            EXPECT_EQ(shown->Name(), picture);
            EXPECT_LT((pose.sheets[figure.slots[index].bone] * Vec2(60, 90) - point).Length(), 0.25f) << slot;
            EXPECT_NEAR(pose.slots[index].colour.g * pose.slots[index].colour.a, strength, 0.011) << slot;
        }
        // Whatever is left over belongs to a slot that should have been shown and was not.
        EXPECT_FALSE(expected >> slot);
    }
}

}  // namespace
