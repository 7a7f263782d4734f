/*
 * Takes the client past its title and checks the stage as a player meets it: entering maps and
 * planets, music, the return of the story, touches and purchases. StageScenes loads the title, and
 * Enter moves on to the stage scene and puts the new mode into the member that the tests use.
 * Renewals adds a paused battle and a way to buy a package and read its messages. The tests of
 * TapWatch and PlanetTransition need no title and use StageTest directly.
 */
#include <ranges>

#include "app/scenes/TapWatch.h"
#include "battle/managers/Battle.h"
#include "engine/audio/Audio.h"
#include "engine/content/Scenes.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Input.h"
#include "modes/stage/PeriodPackages.h"
#include "screens/road/PlanetTransition.h"
#include "tables/texts/UIText.h"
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
        // There may be a mode before the scene is loaded, so a change is awaited and not merely a
        // mode; otherwise the tests would go on with the one being left.
        const auto before = Global::Manager::Battle().Now();
        panels.LoadStageScene(true);
        EXPECT_TRUE(StepUntil([&] { return Global::Manager::Battle().Now() != before; }));
        mode = Global::Manager::Battle().Now().As<StageMode>();
    }
    static void Touch(Vec3 inWorld) {
        // The pointer is in place before the button goes down, and press and release get a step
        // each, so that the loop sees both states.
        Input::MovePointer(Camera::Main()->WorldToScreen(inWorld));
        Input::SetButton(0, true);
        Loop::Step();
        Input::SetButton(0, false);
        Loop::Step();
    }
};

TEST_F(StageScenes, EnteringAMapFliesTheHouseThereAndDropsTheParty) {
    // Must be set before Enter, which uses it up: it is 0 again after the arrival.
    user.MapStartStage = 8;
    Enter();
    const auto number = NodePath("labelJumpStage").Single()->Get<Label>();
    EXPECT_EQ(mode->StageNo(), 0);
    // The label counts on the way: it shows 4 before the mode has reached stage 8.
    ASSERT_TRUE(StepUntil([&] { return number->GetText() == "4"; }, 2));
    ASSERT_TRUE(StepUntil([&] { return mode->StageNo() == 8; }, 5));
    EXPECT_EQ(number->GetText(), "8");
    EXPECT_FALSE(panels.IsOpen(UI_PANEL::STARTSTAGE_PANEL));
    EXPECT_EQ(user.MapStartStage, 0);

    // Arriving does not start the fight yet; the pause ends by itself within ten seconds. Only
    // stage 8 is begun on the server, none of those flown past.
    EXPECT_TRUE(mode->IsPause());
    EXPECT_TRUE(StepUntil([&] { return !mode->IsPause(); }, 10));
    EXPECT_THAT(Sent(BEGIN), ElementsAre("8"));
}

TEST_F(StageScenes, OneThatIsLeftInItsFirstFrameOpensNothingOverTheNext) {
    panels.LoadScene("Scenario", true);
    // A single step, so that Scenario is replaced before it has had a second frame. Its main panel
    // must not turn up over the map afterwards.
    Loop::Step();
    panels.LoadScene("Map", true);
    Loop::Run(1);
    EXPECT_TRUE(panels.IsOpen(UI_PANEL::MAP_SELECTION_PANEL));
    EXPECT_FALSE(panels.IsOpen(UI_PANEL::MAIN_PANEL));
}

TEST_F(StageScenes, ABossHasHisOwnMusicUntilTheNextStage) {
    constexpr int FIRST_BOSS = 10;
    const auto music = [] {
        const auto loops = [](const Audio::Played& played) { return played.loop; };
        // The record is searched from its end for the latest clip that loops, so single sounds
        // played since do not count. Without such a clip the name is empty.
        const auto last = std::ranges::find_if(std::views::reverse(Audio::Record()), loops);
        return last == Audio::Record().rend() ? "" : last->clip;
    };
    user.SetStage(FIRST_BOSS);
    Enter();
    EXPECT_EQ(music(), "boss");
    mode->LoadForce(FIRST_BOSS + 1, false);
    EXPECT_TRUE(StepUntil([&] { return music() == "story"; }, 5));
}

TEST_F(StageScenes, AReturnOfTheStoryLoadsItsSceneAnewAndShowsTheKarma) {
    Enter();
    ASSERT_TRUE(Reaches(STAGE_STATE::BATTLE));
    mode->Pause();
    user.SetLatestReturnInfo(nullptr, nullptr, false);
    mode.As<App::Game::Scenario>()->Reborn(1, 500);
    // The member still holds the mode from Enter, so a different current mode shows that the scene
    // was loaded anew. Stage 1 is then begun twice: on entering and after the return.
    EXPECT_TRUE(StepUntil([&] { return Global::Manager::Battle().Now() != mode; }, 2));
    EXPECT_TRUE(panels.IsOpen(UI_PANEL::RETRUNED_PANEL));
    EXPECT_THAT(Sent(BEGIN), ElementsAre("1", "1"));
}

// Period packages, bought through the store's stand-in from the practice server.
class Renewals : public StageScenes {
protected:
    Renewals() {
        Enter();
        Reaches(STAGE_STATE::BATTLE);
        // A paused battle keeps still while a purchase is made and its balance and time scale are
        // compared.
        mode->Pause();
    }

    // The messages that the player confirms on the way.
    Lines Buy(int product) {
        App::Game::PeriodPackages::PeriodPackagePurchase(product);
        Loop::Run(1);
        // Not each purchase asks for a confirmation, so this panel is optional.
        if (panels.IsOpen(UI_PANEL::CONFRIM_PANEL)) NodePath("buttonYes").Single()->Get<Button>()->OnClick();
        Lines messages;
        // Messages may follow one another: each is read, confirmed and given a second to make way
        // for the next. The limit of 5 ends the loop if one keeps coming back.
        for (Loop::Run(3); panels.IsOpen(UI_PANEL::POPUP_PANEL) && messages.size() < 5; Loop::Run(1)) {
            messages.push_back(NodePath("LBMsg").Single()->Get<Label>()->GetText());
            NodePath("GOAlertBtn").Single()->Get<Button>()->OnClick();
        }
        EXPECT_FALSE(panels.IsOpen(UI_PANEL::CONNECTING_PANEL));
        return messages;
    }
    static std::string Complete() { return Util::UIText("UI_PURCHASE_COMPLETE_POPUP", ""); }
};

TEST_F(Renewals, GoldFeverSpeedsTheGameUpAndOpensItsRenewalBeyondItsEnd) {
    EXPECT_THAT(Buy(App::Game::PeriodPackages::GOLD_FEVER), ElementsAre(Complete()));
    EXPECT_EQ(mode->TimeScale(), 2);
    // 33 days after START, compared in whole hours, so that the seconds the test has used do not
    // matter.
    EXPECT_EQ(FetchAccount()->goldFeverBonusDate / 3600, (START + 33 * 86400) / 3600);
}

TEST_F(Renewals, APackageAboveThePartysLevelIsRefunded) {
    const BigInteger before = Balance(ASSET::DIAMOND);
    // A refund yields a single message with the amount, 590, and not the one for a complete
    // purchase. The balance grows by the same 590, and the bonus date stays 0.
    EXPECT_THAT(Buy(App::Game::PeriodPackages::MINE_FEVER),
                ElementsAre(Text::Format(Util::UIText("UI_ETC_269", ""), 590)));
    EXPECT_EQ(Balance(ASSET::DIAMOND), before + 590);
    EXPECT_EQ(FetchAccount()->mineBonusDate, 0);
}

TEST_F(Renewals, OneThatFailsLeavesNothingOverTheBattle) {
    // Two failures in turn: the store cancels the first purchase, and the server refuses to end
    // the second. Neither may change the speed of the game.
    outside.Plan("IAPV4.purchase", "cancel");
    EXPECT_THAT(Buy(App::Game::PeriodPackages::GOLD_FEVER), testing::Not(testing::Contains(Complete())));
    server.mischief.Plan("_iap_end_process", Practice::Trick::Refuse("__iap_already_receive"));
    EXPECT_THAT(Buy(App::Game::PeriodPackages::GOLD_FEVER), testing::SizeIs(1));
    EXPECT_EQ(mode->TimeScale(), 1);
    TakeErrors();
}

TEST_F(StageScenes, OnlyATouchOnACharacterOfARunningBattleStartsRage) {
    Enter();
    ASSERT_TRUE(Reaches(STAGE_STATE::BATTLE));
    // Worked out at each touch, since the hero may have moved; half a unit up aims at the body and
    // not at the feet.
    const auto hero = [&] { return mode->GetUnit(HERO)->Position() + Vec3{0, 0.5f, 0}; };
    Touch(hero() + Vec3{5, 2, 0});
    mode->Pause();
    Touch(hero());
    // Covers both touches so far: the one beside the hero in a running battle and the one on him
    // during the pause.
    EXPECT_EQ(mode->RemainRageTime(), 0);
    mode->Resume();
    Touch(hero());
    EXPECT_GT(mode->RemainRageTime(), 0);
}

TEST_F(StageScenes, APlanetIsPlayedInASceneOfItsOwn) {
    server.Edit(OnPlanet(2));
    // The user was filled at the login, so the changed account has to be fetched and taken over
    // before Enter chooses the scene.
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
    // Fifty taps, each a pixel further than the last, so none repeats a place and the number alone
    // raises no report.
    tap(50, 1);
    tap(7, 0);  // one to begin with, one for the reference, five like it
    EXPECT_THAT(Sent("_abuse_add"), IsEmpty());
    // Five alike only reach the limit set above; three more on the same pixel pass it, as the
    // count goes on over the earlier Check.
    tap(3, 0);
    EXPECT_THAT(Sent("_abuse_add", "reason"), ElementsAre("8"));
}

using Transition = StageTest;

TEST_F(Transition, CallsBackOnceByItsAnimationOrItsTime) {
    // With 1 second the animation ends first and makes the call; with 3 the transition's own time
    // has made it already, and the late end of the animation must not add another.
    for (const double animation : {1.0, 3.0}) {
        int calls = 0;
        const auto transition = Node::Create("Transition")->Add<PlanetTransition>();
        transition->SetTransition([&] { ++calls; });
        Loop::Run(animation);
        // The comparison yields 0 or 1, which is the number of calls expected so far.
        EXPECT_EQ(calls, animation > 2.5);
        transition->OnCompleteAnimation();
        Loop::Run(3);
        EXPECT_EQ(calls, 1);
        // After its call the transition is gone, and the reference tests as empty.
        EXPECT_FALSE(transition);
    }
}

}  // namespace
