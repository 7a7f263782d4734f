/*
 * Checks a scrolling list that shows many entries with few rows by moving rows that leave the view
 * to the other end and filling them again. The fixture builds a view and a list, and its fill
 * callback names each row after its entry. Seen reads those names back by position, and StepFull
 * uses it to check the view frame by frame while it moves. The tests fling, drag, focus and
 * shorten the list on top of that.
 */
#include <gmock/gmock.h>

#include "engine/base/Numbers.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Bounds.h"
#include "tests/engine/widgets/WidgetTest.h"
#include "ui/widgets/ZYUIWrapContent.h"

namespace {

// A view of six rows, each 100 high, on a list of 300 entries that has ten rows; or the same sideways.
class WrapContentTest : public WidgetTest {
protected:
    // Builds a new view and list and shows 300 entries. The list is pinned to the side where the
    // flow starts: left, bottom or top. A test that calls this again destroys the old view first,
    // as both would stand in the same place.
    void Make(Flow flow, int perLine = 1) {
        Placement place{.size = Vec2(100, 100)};
        (flow == Flow::RIGHT ? place.left : flow == Flow::UP ? place.bottom : place.top) = 0;
        view = Box("View", {.size = Vec2(600, 600)})->Add<ScrollView>();
        view->flow = flow;
        list = Box("List", place, view->GetNode())->Add<ZYUIWrapContent>();
        list->cellWidth = list->cellHeight = 100;
        list->maxPerLine = perLine;
        Show(300);
        Loop::Step();
    }

    void Show(int entries) {
        count = entries;
        list->Show<Sprite>(Template::Find("UI/Kit/Panel"), 10 * list->maxPerLine, count,
                           [this](Sprite& row, int index) {
                               // At 90 in a cell of 100 the rows do not touch, so one that has
                               // just left the view does not count as seen.
                               Layout::SetSize(*row.GetNode(), {90, 90});
                               row.GetNode()->SetName(std::to_string(index));
                               ++fills;
                           });
    }

    // The entries in view, from the top or the left. Each must stand in its own place.
    std::vector<int> Seen() {
        std::map<float, int> seen;
        const Rect window = view->Panel()->VisibleBox();
        for (const Ref<Node>& row : list->GetNode()->Children()) {
            const Rect box = Bounds::OfBox(*row, *view->GetNode());
            if (!row->IsActive() || box.Intersection(window).IsEmpty()) continue;
            const int index = ParseInt(row->Name());
            EXPECT_EQ(index, list->GetRealindex(row));
            // The map sorts by this key, so it has to follow reading order. Higher rows come first
            // through the minus sign, and x / 1000 orders the entries of one line: 100 to the
            // right adds 0.1, far less than the 100 between lines.
            seen[view->IsHorizontal() ? box.min.x : -box.max.y + box.min.x / 1000] = index;
        }
        std::vector<int> entries;
        for (const auto& [place, index] : seen) entries.push_back(index);
        return entries;
    }

    // In each frame the entries in view follow each other without a gap; only past an end is there room without any.
    void StepFull(int frames) {
        // Stops at the first failure, so one broken frame is not reported again for each one after
        // it.
        for (int frame = 0; frame < frames && !HasFailure(); ++frame) {
            Loop::Step();
            std::vector<int> seen = Seen();
            // Seen reads from the top, but an upward list starts at the bottom.
            if (view->flow == Flow::UP) std::ranges::reverse(seen);
            const bool isPastAnEnd = view->Amount() == 0 || view->Amount() == 1;
            EXPECT_TRUE(isPastAnEnd || std::ssize(seen) >= 6 * list->maxPerLine);
            for (size_t i = 1; i < seen.size(); ++i) EXPECT_EQ(seen[i], seen[i - 1] + 1);
        }
    }

    Ref<ScrollView> view;
    Ref<ZYUIWrapContent> list;
    int count = 0, fills = 0;
};

TEST_F(WrapContentTest, AFlingToTheEndAndBackShowsEveryEntryInItsPlace) {
    for (const auto& [flow, perLine, toEnd] :
         {std::tuple{Flow::DOWN, 1, 1.0f}, {Flow::DOWN, 3, 1.0f}, {Flow::UP, 1, -1.0f}, {Flow::RIGHT, 1, 1.0f}}) {
        SCOPED_TRACE(static_cast<int>(flow) * 10 + perLine);
        Make(flow, perLine);
        // The same nodes in the same order are expected after the way back, so scrolling may
        // neither create nor drop a row.
        const std::vector<Ref<Node>> rows = list->GetNode()->Children();
        const std::vector<int> start = Seen();
        for (const float way : {toEnd, -toEnd}) {
            MoveTo({});
            Input::TurnWheel(-400 * way);
            StepFull(300);
            EXPECT_FALSE(view->IsMoving());
            const std::vector<int> seen = Seen();
            // At the far end the last entry is 299. Back at the start six lines are in view, so
            // with 3 per line the highest is 17.
            EXPECT_EQ(*std::ranges::max_element(seen), way == toEnd ? 299 : 6 * perLine - 1);
        }
        EXPECT_EQ(Seen(), start);
        EXPECT_EQ(list->GetNode()->Children(), rows);
        view->GetNode()->DestroyNow();
    }
}

TEST_F(WrapContentTest, ADragMovesOneRowForEachThatLeaves) {
    Make(Flow::DOWN);
    // Make has already filled the rows, so the count starts afresh. A drag of 500 pushes at most
    // five rows of 100 out of the view, and each may be filled once.
    fills = 0;
    Drag({0, -250}, {0, 500});
    Loop::Run(0.3);
    Release();
    EXPECT_THAT(Seen(), testing::Contains(8));
    EXPECT_LE(fills, 5);
}

TEST_F(WrapContentTest, SpringsToAnEntryAndFillsTheRowsOnTheWay) {
    Make(Flow::DOWN, 3);
    list->SetFocus(120);
    StepFull(120);
    EXPECT_EQ(Seen().front(), 120);
    const Ref<Node> last = list->GetNode()->FindChild("127");
    EXPECT_EQ(list->GetIndex(last), 126);
    list->SetSpace(last);
    StepFull(120);
    EXPECT_EQ(Seen().front(), 126);
    list->SetFocus(299);
    StepFull(120);
    // Entry 299 cannot come to the top, as nothing follows it. The list stops at its end with six
    // full lines, 282 to 299.
    EXPECT_EQ(Seen().back(), 299);
    EXPECT_EQ(Seen().size(), 18u);
    list->ResetClipping(true);
    StepFull(120);
    EXPECT_EQ(Seen().front(), 0);
}

TEST_F(WrapContentTest, AShorterListHidesTheOtherRowsAndStandsStill) {
    Make(Flow::DOWN);
    // The list is at its far end when it shrinks, so Show has to bring it back to where the four
    // entries are.
    view->SetAmount(1);
    Show(4);
    Loop::Run(2);
    EXPECT_THAT(Seen(), testing::ElementsAre(0, 1, 2, 3));
    fills = 0;
    // Four rows take 400 of the 600 in view. There is nothing to scroll to, so the drag must end
    // where it began without filling a row.
    Drag({0, 200}, {0, -400});
    Release();
    Loop::Run(2);
    EXPECT_EQ(fills, 0);
    EXPECT_THAT(Seen(), testing::ElementsAre(0, 1, 2, 3));
    Show(0);
    EXPECT_THAT(Seen(), testing::IsEmpty());
}

// As a tower's screen opens at a floor and a box deals out its prizes.
TEST_F(WrapContentTest, BringsAnEntryToTheMiddle) {
    Make(Flow::DOWN);
    bool arrived = false;
    list->mSpaceIdex = 1;
    list->SetFocusToCenter(250, 8, [&] { arrived = true; });
    Loop::Run(3);
    EXPECT_TRUE(arrived);
    // Here 250 does not end up at the top: entry 49 does, which is 300 - 250 - 1 and fits a count
    // from the far end.
    EXPECT_EQ(Seen().front(), 49);
    view->GetNode()->DestroyNow();

    Make(Flow::RIGHT);
    list->mSpaceIdex = 3;
    list->mGridMaxIndex = 4;
    list->mRiviPos = 0;
    // Entry 0 can reach the middle only if the list moves past its own start, as its centre lies
    // 50 from the edge and the middle of the view 300.
    for (const int prize : {0, 3, 9}) {
        list->SetFocusToCenter(prize, 8);
        Loop::Run(3);
        const Ref<Node> row = list->GetNode()->FindChild(std::to_string(prize));
        EXPECT_NEAR(root->ToLocal(row->WorldPosition()).x, 0, 0.2) << prize;
    }
}

}  // namespace
