/*
 * Checks which nodes a touch meets and what the screen shows where panels, clips, cameras and
 * depths compete. Touch tests build named boxes around the middle of the screen and compare the
 * names under a point, topmost first. Drawing tests paint overlapping boxes, take a capture and
 * probe single pixels, at places chosen so that a wrong order or a wrong clip changes the colour.
 */
#include <gmock/gmock.h>

#include "engine/base/Service.h"
#include "engine/draw/Blur.h"
#include "engine/draw/atlas/Atlas.h"
#include "tests/engine/draw/DrawTest.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class DrawListTest : public DrawTest {
protected:
    static Ref<Node> Target(const Ref<Node>& parent, std::string name, Vec2 size = {100, 100}, Vec3 at = {}) {
        const Ref<Node> node = Box(parent, size, at, std::move(name));
        node->touchable = true;
        return node;
    }

    // A size of zero makes a panel that orders its contents without clipping them.
    static Ref<DrawPanel> Panel(const Ref<Node>& parent, int depth = 0, Vec2 size = {}) {
        const Ref<Node> node = Box(parent, size);
        node->depth = depth;
        const Ref<DrawPanel> panel = node->Add<DrawPanel>();
        panel->clip = size != Vec2();
        return panel;
    }

    // Takes a place in units from the middle and turns it into pixels. Up is positive here, as it
    // is for nodes.
    static std::vector<std::string> Hit(Vec2 place = {}) {
        std::vector<std::string> names;
        for (const Ref<Node>& node : DrawList::Hits(Screen::Size() / 2 + place * Screen::PixelsPerUnit()))
            names.push_back(node->Name());
        return names;
    }
};

TEST_F(DrawListTest, TouchesGoByOrderPanelDepthDepthAndPlace) {
    const Ref<DrawPanel> ordered = Panel(root, -5);
    ordered->order = 1;
    Target(ordered->GetNode(), "ordered");
    const Ref<DrawPanel> outer = Panel(root, 10);
    Target(Panel(outer->GetNode(), 1)->GetNode(), "inner");
    Target(outer->GetNode(), "deep")->depth = 99;
    Target(outer->GetNode(), "early");
    Target(Panel(root, 10)->GetNode(), "equal panel");
    Target(root, "ground");
    Target(root, "hidden")->SetActive(false);
    Target(root, "flat")->SetLocalScale({0, 1, 1});
    Target(root, "destroyed")->Destroy();

    // Order beats the panel depth of -5. The inner panel lies above its outer one, even above
    // depth 99. Panels of equal depth share one sequence, so the later "equal panel" covers
    // "early". Hidden, flat and destroyed nodes are missing.
    EXPECT_THAT(Hit(), ElementsAre("ordered", "inner", "deep", "equal panel", "early", "ground"));
    EXPECT_THAT(Hit({60, 0}), IsEmpty());
    // Finding touches must not put pictures into the atlas.
    EXPECT_THAT(Service<Atlas>().Sheets(), IsEmpty());
}

TEST_F(DrawListTest, APanelAddedToARowLiftsItAtOnceAndKeepsTheListsClip) {
    const Ref<Node> list = Panel(root, 0, {200, 200})->GetNode();
    const Ref<Node> row = Target(list, "row", {400, 100});
    Target(list, "next");
    const Ref<DrawPanel> lift = row->Add<DrawPanel>();
    // Without the lift, "next" would be on top, since it was added later.
    lift->SetDepth(1);
    EXPECT_THAT(Hit(), ElementsAre("row", "next"));
    // The row reaches 200 to either side but the list's clip just 100, so 150 lies on the row and
    // outside the clip. The new panel must not free the row from that clip.
    EXPECT_THAT(Hit({150, 0}), IsEmpty());
    EXPECT_NEAR(DrawList::ShownBox(*row)->Size().x, 200, 0.01);
}

TEST_F(DrawListTest, ScrollingMovesTheContentsUnderAClipThatStays) {
    const Ref<DrawPanel> panel = Panel(root, 0, {200, 200});
    const Ref<Node> row = Target(panel->GetNode(), "row", {100, 100}, {0, -300});
    int moves = 0;
    panel->onClipMove.Add([&] { ++moves; });
    const Vec3 corner = panel->WorldCorners()[2];
    // The row covers -350 to -250 and the clip ends at -100, so nothing of it shows until the
    // scroll brings it to the middle.
    EXPECT_FALSE(DrawList::ShownBox(*row));

    panel->ScrollBy({0, 300});
    EXPECT_EQ(moves, 1);
    EXPECT_LT(Distance(panel->WorldCorners()[2], corner), 1e-5);
    EXPECT_THAT(Hit(), ElementsAre("row"));
}

TEST_F(DrawListTest, EachInterfaceCameraServesItsOwnRootAndLayers) {
    Target(root, "main");
    Target(root, "unseen")->SetLayer("Elsewhere");
    const Ref<Node> second = UIRoot::Create();
    Target(second, "sleep");
    // With its camera off, the second root takes no touches although its node lies at the same
    // place.
    second->GetBelow<Camera>()->SetEnabled(false);
    EXPECT_THAT(Hit(), ElementsAre("main"));

    second->GetBelow<Camera>()->SetEnabled(true);
    root->GetBelow<Camera>()->SetEnabled(false);
    EXPECT_THAT(Hit(), ElementsAre("sleep"));
    EXPECT_FALSE(Camera::Drawing(*root->FindChild("main")));
}

TEST_F(DrawListTest, TheRootFitsEveryScreen) {
    const Ref<Node> target = Target(root, "target", {10, 10}, {300, -200});
    // The scale is the smaller of width / 1280 and height / 720. For 960 by 720 that is 0.75,
    // giving 1280 by 960 units; for 2520 by 1080 it is 1.5, giving 1680 by 720.
    const std::pair<Vec2, Vec2> cases[] = {
        {{960, 720}, {1280, 960}}, {{1920, 1080}, {1280, 720}}, {{2520, 1080}, {1680, 720}}};
    for (const auto& [pixels, units] : cases) {
        Screen::SetSize(static_cast<int>(pixels.x), static_cast<int>(pixels.y));
        EXPECT_EQ(root->size, units);
        EXPECT_THAT(Hit({300, -200}), ElementsAre("target"));
    }
}

TEST_F(DrawListTest, TheBattleCameraConvertsPoints) {
    const Ref<Camera> camera = Camera::CreateMain();
    camera->GetNode()->SetLocalPosition({10, 0, -10});
    EXPECT_EQ(Camera::Main(), camera);
    // Screen points run upwards, so this is the top right corner, 5.5 units above the camera.
    // Viewport places run from 0 at the bottom.
    EXPECT_LT(Distance(camera->ScreenToWorld({1280, 720}), {10 + camera->HalfWidth(), 5.5f}), 1e-3);
    EXPECT_LT(Distance(camera->WorldToViewport({10, -5.5f}), {0.5f, 0}), 1e-3);
    camera->GetNode()->Destroy();
    EXPECT_FALSE(Camera::Main());
}

TEST_F(DrawListTest, TheBattleSortsByOrderThenZAndLiesBelowTheInterface) {
    Camera::CreateMain();
    // Red lies furthest back at z 5, but its order puts it on top of the battle; between the
    // others the smaller z wins. The interface covers them even with order -10.
    Paint(Box(nullptr, {1, 1}, {0, 0, 5}), RED)->order = 1;
    Paint(Box(nullptr, {3, 1}, {0, 0, -2}), GREEN);
    Paint(Box(nullptr, {5, 1}, {0, 0, -1}), BLUE);
    Paint(Box(root, {10, 10}), Color())->order = -10;
    Look();
    EXPECT_TRUE(Is({0, 0}, Color()));
    // The battle view is 11 units high, about 65 pixels a unit on 720 lines. Red therefore ends
    // near 33, green near 98 and blue near 164, and the probes fall in between.
    EXPECT_TRUE(Is({20, 0}, RED));
    EXPECT_TRUE(Is({70, 0}, GREEN));
    EXPECT_TRUE(Is({130, 0}, BLUE));
    // The battle and the interface must still go out as a single run.
    EXPECT_EQ(DrawList::Render().batches.runs.size(), 1u);
}

TEST_F(DrawListTest, ClipsCutAndSoftBordersRunOut) {
    Paint(Box(root, {1280, 720}), Color::Black());
    const Ref<DrawPanel> panel = Panel(root, 0, {200, 200});
    panel->soft = {0, 40};
    // Even turned, the box reaches at least 300 from the middle, so it covers the clip's corners
    // at about 141.
    const Ref<Node> turned = Box(panel->GetNode(), {600, 600});
    turned->SetLocalRotation({0, 0, 30});
    Paint(turned, RED);
    Look();
    EXPECT_TRUE(Is({98, 55}, RED));
    EXPECT_TRUE(Is({101, 0}, Color::Black()));
    // The border fades over 40 units up to 100. At 80, 20 units remain and give a half; at 90, 10
    // give a quarter.
    EXPECT_TRUE(Is({0, 80}, {0.5f, 0, 0}));
    EXPECT_TRUE(Is({0, -90}, {0.25f, 0, 0}));
    EXPECT_TRUE(Is({0, 102}, Color::Black()));
}

TEST_F(DrawListTest, ABackdropBlursWhatLiesBelowItWhileABlurIsOn) {
    Show(Box(root, {400, 400}), Halves());
    Paint(Box(root, {1280, 720}), Color::Black().WithAlpha(0.7f))->backdrop = true;
    Paint(Box(root, {20, 20}, {0, 100}), GREEN);
    Look();
    // Without a blur the backdrop is a plain tint: black at 0.7 leaves 0.3 of the red.
    EXPECT_TRUE(Is({-2, 0}, {0.3f, 0, 0}));

    root->Add<Blur>();
    Look();
    // On the seam the blur mixes red and blue by halves, and the tint leaves 0.15 of each. Far
    // from the seam red stays as it was, and the green box above the backdrop keeps its sharp
    // edge.
    EXPECT_TRUE(Is({0, 0}, {0.15f, 0, 0.15f}, 0.06f));
    EXPECT_TRUE(Is({-100, 0}, {0.3f, 0, 0}));
    EXPECT_TRUE(Is({-9, 100}, GREEN));
}

}  // namespace
