/*
 * Starts a PvP field from inside a scene component and follows it to two ends: the stage scene
 * takes over, or the start itself throws. The fixture brings the client up to the title and loads
 * the Field scene; its Begin then adds Duel to a node and lets the loop run it, and the tests look
 * at the field that the battle manager holds.
 */
#include "app/scenes/ModeScene.h"
#include "battle/managers/Battle.h"
#include "battle/mode/Field.h"
#include "engine/content/Scenes.h"
#include "engine/journey/NodePath.h"
#include "engine/widgets/Button.h"
#include "model/units/PC.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

using App::Enum::UI_PANEL;
using App::Game::Field;

namespace {

struct Duel : ModeScene {
    COMPONENT(Duel, ModeScene)

    void Begin() override {
        // Play comes before the load and the throw, so a start that fails has already made this
        // field the current one, and the test can still look at it.
        const auto field = Play(Make<Field>(App::Enum::GAME_MODE::PVP));
        field->party = {Field::NewCharacter(1001)};
        field->monsters = {{2011}};
        field->Load();
        if (fails) throw GameError("__not_exist_match");
    }
    bool fails = false;
};
DESCRIBE(Duel) {}

// The whole client, in a scene that has no host yet.
class ModeScenes : public OfflineServerTest {
protected:
    ModeScenes() {
        stepsConnection = false;
        Scenes::Load("Logo");
        EXPECT_TRUE(StepUntil([] { return !NodePath("goStart").Shown().empty(); }));
        Settle();
        Global::UI::Panel().LoadScene("Field", true);
        Loop::Run(0.1);
    }

    static Ref<Field> Begin(bool fails) {
        // The flag is set after Add, so Duel's Begin must run in the loop below and not within
        // Add.
        Node::Create("Game")->Add<Duel>()->fails = fails;
        Loop::Run(1);
        return Global::Manager::Battle().Now().As<Field>();
    }
};

TEST_F(ModeScenes, AModeIsSteppedUntilItsSceneIsLeft) {
    const Ref<Field> field = Begin(false);
    EXPECT_EQ(field->State(), App::Enum::STAGE_STATE::BATTLE);
    EXPECT_TRUE(field->GetUnit(1001));
    Global::UI::Panel().LoadStageScene(false);
    ASSERT_TRUE(StepUntil([] { return Global::UI::Panel().IsStageScene(); }));
    EXPECT_TRUE(field->Ctrls().All().empty());
}

TEST_F(ModeScenes, AStartThatThrowsLeadsHomeWithAWord) {
    const Ref<Field> field = Begin(true);
    EXPECT_FALSE(TakeErrors().empty());
    EXPECT_TRUE(field->Ctrls().All().empty());
    ASSERT_TRUE(Global::UI::Panel().IsOpen(UI_PANEL::POPUP_PANEL));
    // Confirming the alert comes first; only then is the stage scene awaited.
    NodePath("GOAlertBtn").Single()->Get<Button>()->OnClick();
    EXPECT_TRUE(StepUntil([] { return Global::UI::Panel().IsStageScene(); }));
}

}  // namespace
