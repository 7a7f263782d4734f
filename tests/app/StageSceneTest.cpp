#include "app/scenes/TapWatch.h"
#include "battle/managers/Battle.h"
#include "engine/content/Scenes.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "engine/widgets/Input.h"
#include "screens/road/PlanetTransition.h"
#include "tests/support/StageTest.h"

using App::Enum::UI_PANEL;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The whole client, which a test takes past the title.
class StageScenes : public StageTest {
protected:
    StageScenes() {
        stepsConnection = false;
        Scenes::Load("Logo");
        EXPECT_TRUE(StepUntil([] { return !NodePath("goStart").Shown().empty(); }));
        Settle();
    }

    void Enter() {
        const auto before = Global::Manager::Battle().Now();
        panels.LoadStageScene(true);
        EXPECT_TRUE(StepUntil([&] { return Global::Manager::Battle().Now() != before; }));
        mode = Global::Manager::Battle().Now().As<StageMode>();
    }
    static void Touch(Vec3 inWorld) {
        Input::MovePointer(Camera::Main()->WorldToScreen(inWorld));
        Input::SetButton(0, true);
        Loop::Step();
        Input::SetButton(0, false);
        Loop::Step();
    }
};

TEST_F(StageScenes, EnteringAMapFliesTheHouseThereAndDropsTheParty) {
    user.MapStartStage = 8;
    Enter();
    const auto number = NodePath("labelJumpStage").Single()->Get<Label>();
    EXPECT_EQ(mode->StageNo(), 0);
    ASSERT_TRUE(StepUntil([&] { return number->GetText() == "4"; }, 2));
    ASSERT_TRUE(StepUntil([&] { return mode->StageNo() == 8; }, 5));
    EXPECT_EQ(number->GetText(), "8");
    EXPECT_FALSE(panels.IsOpen(UI_PANEL::STARTSTAGE_PANEL));
    EXPECT_EQ(user.MapStartStage, 0);

    EXPECT_TRUE(mode->IsPause());
    EXPECT_TRUE(StepUntil([&] { return !mode->IsPause(); }, 10));
    EXPECT_THAT(Sent(BEGIN), ElementsAre("8"));
}

TEST_F(StageScenes, OnlyATouchOnACharacterOfARunningBattleStartsRage) {
    Enter();
    ASSERT_TRUE(Reaches(STAGE_STATE::BATTLE));
    const auto hero = [&] { return mode->GetUnit(HERO)->Position() + Vec3{0, 0.5f, 0}; };
    Touch(hero() + Vec3{5, 2, 0});
    mode->Pause();
    Touch(hero());
    EXPECT_EQ(mode->RemainRageTime(), 0);
    mode->Resume();
    Touch(hero());
    EXPECT_GT(mode->RemainRageTime(), 0);
}

TEST_F(StageScenes, APlanetIsPlayedInASceneOfItsOwn) {
    server.Edit(OnPlanet(2));
    user.Init(FetchAccount());
    Enter();
    EXPECT_EQ(Scenes::ActiveName(), "Planet");
    EXPECT_TRUE(panels.IsOpen(UI_PANEL::MAIN_PANEL));
    Kill(UNIT_GROUP::ENEMY);
    ASSERT_TRUE(StepUntil([&] { return mode->StageNo() == 2; }));
    EXPECT_THAT(Sent("_map_begin"), ElementsAre("1", "2"));
}

using Taps = StageTest;

TEST_F(Taps, MoreEvenTapsOnOnePixelThanAllowedAreReported) {
    consts["AUTO_CHECK_FEVER"] = 5;
    LoadAccount([](auto&) {});
    const auto tap = [](int times, float stepAside) {
        for (int i = 0; i < times; ++i) {
            Time::PassRealTime(0.25);
            TapWatch::SetClickPosition({100 + stepAside * static_cast<float>(i), 200});
        }
        TapWatch::Check();
    };
    tap(50, 1);
    tap(7, 0);  // one to begin with, one for the reference, five like it
    EXPECT_THAT(Sent("_abuse_add"), IsEmpty());
    tap(3, 0);
    EXPECT_THAT(Sent("_abuse_add", "reason"), ElementsAre("8"));
}

using Transition = StageTest;

TEST_F(Transition, CallsBackOnceByItsAnimationOrItsTime) {
    for (const double animation : {1.0, 3.0}) {
        int calls = 0;
        const auto transition = Node::Create("Transition")->Add<PlanetTransition>();
        transition->SetTransition([&] { ++calls; });
        Loop::Run(animation);
        EXPECT_EQ(calls, animation > 2.5);
        transition->OnCompleteAnimation();
        Loop::Run(3);
        EXPECT_EQ(calls, 1);
        EXPECT_FALSE(transition);
    }
}

}  // namespace
