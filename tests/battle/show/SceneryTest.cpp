/*
 * Exercises the scenery of a battle: grounds that scroll and are reused, a cave with a running
 * strip, a drifting cloud layer and speech bubbles. The fixture opens a field, an interface root
 * and a Background on its own node, and Say() puts a bubble over a fresh head node. Results are
 * read from node positions and scales, after a Loop step or a timed run where the value is settled
 * by a frame.
 */
#include "battle/show/Background.h"
#include "battle/show/BackgroundInfo.h"
#include "battle/show/DialogueText.h"
#include "battle/show/ScrollBackground.h"
#include "battle/show/ScrollBackgroundLayer.h"
#include "engine/content/Template.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/UIRoot.h"
#include "tests/support/FieldTest.h"

namespace {

class SceneryTest : public FieldTest {
protected:
    Ref<DialogueText> Say(float x, int speaker = 1001) {
        const Ref<Node> head = Node::Create("Head");
        head->SetWorldPosition({x, 1});
        const Ref<DialogueText> bubble = Instantiate("UI/SpeechBubble", ui)->Get<DialogueText>();
        bubble->ShowMessage("Hello", head, {1, 0.4f, 1}, speaker);
        return bubble;
    }

    // Members are built in the order of their declaration, so Open() has run before the interface
    // root is created and the main camera is asked for.
    Ref<Field> field = Open();
    Ref<Node> ui = UIRoot::Create();
    Ref<Camera> camera = Camera::Main();
    Ref<Background> bg = Node::Create("Owner")->Add<Background>();
};

TEST_F(SceneryTest, APlaceCoversTheRoadIsUsedAgainAndGoesWithItsOwner) {
    bg->BgMove(1);
    bg->Load(1, nullptr);
    const Ref<Node> vale = bg->Current(), front = vale->FindChild("Front"), back = vale->FindChild("Back");
    bg->BgMove(3);
    EXPECT_NEAR(back->WorldPosition().x - front->WorldPosition().x, 2, 1e-4);

    bg->Load(2, nullptr);
    EXPECT_FALSE(vale->IsActive());
    bg->Load(1, nullptr);
    // Loading place 1 again must bring back the same node, which Load(2) only switched off. The
    // checks below show that its scroll of before is undone as well.
    ASSERT_EQ(bg->Current(), vale);
    EXPECT_TRUE(vale->IsActive());
    EXPECT_NEAR(front->LocalScale().x, 85, 1e-3);
    // With a width of 85 the left edge lies 42.5 left of the centre, so this puts that edge 25
    // units beyond HalfWidth() + 1.
    EXPECT_NEAR(front->WorldPosition().x, 42.5f - (camera->HalfWidth() + 1) - 25, 1e-3);
    EXPECT_NEAR(back->WorldPosition().x, front->WorldPosition().x, 1e-4);
    // One repeat of the texture has to span exactly the width of the screen.
    for (const Ref<Renderer>& ground : front->GetAllBelow<Renderer>())
        EXPECT_NEAR(85 / ground->textureScale.x, 2 * camera->HalfWidth(), 0.01);

    bg->Destroy();
    Loop::Step();
    EXPECT_FALSE(Node::FindAnywhere("BGGrp"));
}

TEST_F(SceneryTest, TheCaveRunsByAndItsStripFollowsItsCopy) {
    const Ref<Node> cave = Instantiate("Background/cave");
    const Ref<BackgroundInfo> info = cave->Get<BackgroundInfo>();
    info->layers[0].isChangeColorTint = true;
    info->Init();
    const Ref<Renderer> layer = info->layers[0].go->Get<Renderer>();
    EXPECT_EQ(layer->tint.a, 0.25f);
    info->Loop(20, 1);
    EXPECT_NEAR(layer->textureOffset.x, info->layers[0].speed * 1.4f * 20 / -10, 1e-4);
    // After a run of 20 the strip stands at twice its size less 20, which is behind its copy.
    EXPECT_NEAR(cave->FindChild("ani")->WorldPosition().x, 2 * info->aniSize - 20, 1e-3);
}

TEST_F(SceneryTest, ADriftingLayerRepeats) {
    const Ref<Node> stack = Node::Create("Stack"), node = Node::Create("Clouds", stack);
    stack->Add<ScrollBackground>()->horizontalSpeed = 2;
    node->Add<Sprite>();
    node->size = {2, 1};
    const Ref<ScrollBackgroundLayer> layer = node->Add<ScrollBackgroundLayer>();
    layer->loopHorizontal = true;
    layer->horizontalParallaxFactor = 0.5f;
    RunUntil([] { return false; }, 2.5);
    EXPECT_EQ(node->FindChild("SubLayer0")->LocalPosition().x, 2);
    // Speed 2 times factor 0.5 gives 1 unit a second, so 2.5 units in the run. Taking off one
    // width of 2 leaves 0.5, to the left.
    EXPECT_NEAR(node->LocalPosition().x, -0.5f, 0.05f);
}

TEST_F(SceneryTest, BubblesMakeRoomForEachOtherAndStayOnTheScreen) {
    const Ref<DialogueText> first = Say(0), near = Say(2, 3001), far = Say(-30, 0);
    Loop::Step();
    EXPECT_FLOAT_EQ(first->Position().y, 1.4f);
    // The first bubble stands at head height 1 plus 0.4. This one is too close to it and is lifted
    // by a further 0.9.
    EXPECT_FLOAT_EQ(near->Position().y, 2.3f);
    EXPECT_NEAR(far->Position().x, far->Width() + camera->ViewportToWorld({0, 0}).x, 1e-4);
    EXPECT_EQ(near->widgets[0]->depth, 11);
    EXPECT_TRUE(first->charIcon->GetPicture());
    EXPECT_TRUE(near->charIcon->GetPicture());

    // A hidden bubble no longer takes up room, so a new one in the same place keeps its normal
    // height.
    first->OwnNode().SetActive(false);
    EXPECT_FALSE(Say(0)->IsAdjustHeight());
}

// Places are in units of the interface, from the middle of the screen.
TEST_F(SceneryTest, ABubbleIsShownAboveTheBarsAndClearOfTheButtons) {
    constexpr float BARS = 50, BUTTONS = 550, HALF_A_BUBBLE = 190;
    const Vec3 middle = Say(0)->OwnNode().LocalPosition(), edge = Say(30)->OwnNode().LocalPosition();
    EXPECT_GT(middle.y, BARS);
    EXPECT_LT(edge.x + HALF_A_BUBBLE, BUTTONS);
}

TEST_F(SceneryTest, ABubbleWaitsForACameraAndKeepsItsSpeaker) {
    camera->SetEnabled(false);
    const Ref<DialogueText> bubble = Say(3);
    Loop::Step();
    // Without an enabled camera the bubble stays at 0, and the first step with one takes it to its
    // speaker at 3.
    EXPECT_EQ(bubble->Position().x, 0);
    camera->SetEnabled(true);
    Loop::Step();
    EXPECT_EQ(bubble->Position().x, 3);
    EXPECT_TRUE(bubble->charIcon->OwnNode().IsActive());
}

}  // namespace
