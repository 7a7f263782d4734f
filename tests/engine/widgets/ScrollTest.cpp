/*
 * Drives a ScrollView with a simulated finger, wheel and springs and reads the result from the
 * offset of its panel's clip. The twenty rows are 2000 high, so a view of 300 scrolls from 0 to
 * 1700; past an end it gives way and springs back. Time passes only in Loop::Step and Loop::Run,
 * which makes the waits between touches part of each case.
 */
#include "engine/draw/DrawPanel.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Spring.h"
#include "tests/engine/widgets/WidgetTest.h"

namespace {
// A view of three rows on a list of twenty, each 100 high.
class ScrollTest : public WidgetTest {
protected:
    // The members below are ready before this body runs, in the order of their declaration; rows
    // needs list as its parent.
    ScrollTest() {
        const Ref<Grid> grid = rows->Add<Grid>();
        grid->flow = Flow::DOWN;
        grid->cell = {400, 100};
        for (int i = 0; i < 20; ++i)
            Listener::Of(Box(std::to_string(i), {}, rows))->onClick = [this](const Ref<Node>& row) {
                clicked += row->Name() + " ";
            };
        grid->Reposition();
    }

    float Scrolled() const { return -view->Panel()->ClipOffset().y; }
    void KeepRows(int count) {
        for (int i = count; i < rows->ChildCount(); ++i) rows->ChildAt(i)->SetActive(false);
    }

    // The top edge is at 360 - 210 = 150, which centres the list on the screen. Rows 0, 1 and 2
    // start out at y 100, 0 and -100.
    Ref<Node> list = Box("List", {.size = Vec2(400, 300), .top = 210});
    Ref<ScrollView> view = list->Add<ScrollView>();
    Ref<Node> rows = Box("Rows", {.top = 0}, list);
    std::string clicked;
};

TEST_F(ScrollTest, ADragOnARowScrollsAndWhatIsClippedTakesNoTouch) {
    Drag({0, -100}, {0, 200});
    // Holding still before the release takes the speed out of the drag; let go at once, it would
    // glide on as in the next test.
    Loop::Run(0.3);
    Release();
    Loop::Run(1);
    EXPECT_NEAR(Scrolled(), 200, 0.5);
    // After 200 units row 2 is at y 100. Row 1 is at 200, beyond the clip's edge at 150, so the
    // second tap must not reach it.
    Tap({0, 100});
    Tap({0, 200});
    EXPECT_EQ(clicked, "2 ");
}

TEST_F(ScrollTest, AFlickGlidesUntilATouchStopsIt) {
    Drag({0, -100}, {0, 200});
    Release();
    Loop::Run(0.2);
    Press({});
    const float caught = Scrolled();
    EXPECT_GT(caught, 300);
    Release();
    Loop::Run(1);
    EXPECT_EQ(Scrolled(), caught);
}

TEST_F(ScrollTest, ItGivesAtItsEndsAndComesBack) {
    Drag({0, 100}, {0, -200});
    EXPECT_LT(Scrolled(), -50);
    EXPECT_GT(Scrolled(), -120);
    // Drag leaves the finger down, and here the lost focus ends the hold and lets the list spring
    // back.
    Loop::SetFocus(false);
    Loop::Run(1);
    EXPECT_NEAR(Scrolled(), 0, 0.01);

    MoveTo({});
    Input::TurnWheel(-100);
    Loop::Run(3);
    EXPECT_NEAR(Scrolled(), 1700, 0.01);
    EXPECT_FALSE(view->IsMoving());
}

TEST_F(ScrollTest, OnlyAnEndWithMoreBehindItRunsOut) {
    view->Panel()->soft = {0, 8};
    const auto runsOut = [&](float amount) {
        view->SetAmount(amount);
        Loop::Run(0.1);
        return std::pair(view->Panel()->runsOut.top, view->Panel()->runsOut.bottom);
    };
    EXPECT_EQ(runsOut(0), std::pair(false, true));
    EXPECT_EQ(runsOut(0.5), std::pair(true, true));
    EXPECT_EQ(runsOut(1), std::pair(true, false));
}

TEST_F(ScrollTest, AWindowThatGrowsShowsNoEmptyStripBelowTheLastRow) {
    list->placement.top = list->placement.bottom = 0;
    Layout::SetHeight(*list, 0);
    view->SetAmount(1);
    // The end is 2000 - 720 = 1280 now and 2000 - 1000 = 1000 in the higher window. Staying at
    // 1280 would show 280 empty units.
    EXPECT_NEAR(Scrolled(), 1280, 0.5);
    Screen::SetSize(1280, 1000);
    Loop::Run(1);
    EXPECT_NEAR(Scrolled(), 1000, 0.5);
}

TEST_F(ScrollTest, ARowThatHandlesDragsKeepsThem) {
    Vec2 way;
    Listener::Of(rows->ChildAt(1))->onDrag = [&](const Ref<Node>&, Vec2 delta) { way += delta; };
    // Two pixels to a unit: a drag told in pixels would add up to 200.
    Screen::SetSize(2560, 1440);
    Drag({}, {0, 100});
    EXPECT_NEAR(way.y, 100, 0.01);
    EXPECT_EQ(Scrolled(), 0);
}

TEST_F(ScrollTest, AResetUsesTheRowsOfThisFrameAlsoWhileHidden) {
    view->SetAmount(1);
    list->SetActive(false);
    KeepRows(2);
    view->contentPivot = Anchor::CENTRE;
    view->ResetPosition();
    // Two rows fill 200 of 300. Centred, they leave 50 above them, which reads as -50.
    EXPECT_NEAR(Scrolled(), -50, 0.01);
    list->SetActive(true);
    EXPECT_FALSE(view->CanDrag());
}

TEST_F(ScrollTest, TheViewKeepsItsPlaceAndItsScrollOverAResize) {
    view->SetAmount(0.5f);
    Screen::SetSize(1280, 960);
    Loop::Step();
    EXPECT_NEAR(Scrolled(), 850, 0.01);
    EXPECT_NEAR(root->ToLocal(view->Panel()->WorldCorners()[1]).y, 480 - 210, 0.01);
}

TEST_F(ScrollTest, ASpringWaitsWhileHiddenMovesTheClipAndEndsOnce) {
    int moves = 0, ends = 0;
    view->Panel()->onClipMove.Add([&] { ++moves; });
    list->SetActive(false);
    Spring::Begin(list, {0, 500}, 8)->onFinished = [&] { ++ends; };
    Loop::Run(1);
    list->SetActive(true);
    Loop::Run(2);
    EXPECT_NEAR(Scrolled(), 500, 0.01);
    EXPECT_GT(moves, 10);

    Spring::Begin(list, {}, 8)->onFinished = [&] { ++ends; };
    // The touch stops the second spring on its way back, so its onFinished is not called and ends
    // stays at 1.
    Tap({});
    Loop::Run(2);
    EXPECT_GT(Scrolled(), 100);
    EXPECT_EQ(ends, 1);
}

TEST_F(ScrollTest, ARowMayGoWhileItIsDragged) {
    Drag({}, {0, 60});
    rows->DestroyChildren();
    MoveTo({0, 120});
    Release();
    Loop::Run(2);
    EXPECT_NEAR(Scrolled(), 0, 0.01);
}
}  // namespace
