/*
 * Drives the scrolling lists, the grid and the listener sheet with simulated drags and taps, and
 * checks which entries exist, where they stand and who hears a click. Make builds a list with two
 * samples and hooks that record clicks and centring; a test then calls Show and moves the list by
 * hand or by code. Glides and springs need Loop::Run before their end position can be read.
 * Positions are measured from the middle of the view, with y pointing up.
 */
#include <gmock/gmock.h>

#include "engine/widgets/ScrollView.h"
#include "tests/engine/widgets/WidgetTest.h"
#include "ui/helpers/SpSource.h"
#include "ui/widgets/DDDScrollView.h"
#include "ui/widgets/UIEventListenerExtend.h"
#include "ui/widgets/UIList.h"

namespace {

using testing::ElementsAre;
using TQUI::UIList;
using TQUI::UIListCircle;

// Of samples that are 50 and 100 high, in a view of 300.
class ListsTest : public WidgetTest {
protected:
    template <class List = UIList>
    Ref<List> Make() {
        const auto list = Box("List", {.size = Vec2(200, 300)})->template Add<List>();
        // The samples must be children of the list before Init, and their order gives the kind
        // number used in Show: 0 is 50 high, 1 is 100 high.
        for (const float height : {50.0f, 100.0f}) {
            const Ref<Node> sample = Box("Sample", {.size = Vec2(100, height)}, list->GetNode());
            Listener::Of(sample);
        }
        list->OnItemChanged = [this](int index, const Ref<Node>& item) {
            ++filled;
            // Entries are reused as the list moves, so the handler is replaced on each filling and
            // holds the index of that moment.
            Listener::Of(item)->onClick = [this, index](const Ref<Node>&) { clicked.push_back(index); };
        };
        list->OnItemCenter = [this](int index, const Ref<Node>&) { centred.push_back(index); };
        list->Init();
        return list;
    }
    static std::vector<int> Shown(const UIList& list) {
        std::vector<int> indexes;
        for (const auto& [index, item] : list.GetItems()) indexes.push_back(index);
        return indexes;
    }

    int filled = 0;
    std::vector<int> clicked, centred;
};

TEST_F(ListsTest, AListOfTwoKindsMakesOnlyWhatIsSeen) {
    const auto list = Make();
    // Ranges are first, end (not included) and kind. This one leaves out index 3 and the next
    // names a third kind, so both are refused.
    EXPECT_FALSE(list->Show({{0, 3, 0}, {4, 6, 1}}));
    EXPECT_FALSE(list->Show({{0, 3, 2}}));
    ASSERT_TRUE(list->Show({{0, 4, 0}, {4, 104, 1}}));
    EXPECT_THAT(Shown(*list), ElementsAre(0, 1, 2, 3, 4, 5));
    // The top of the view is 150; four entries of 50 lie above, and half of this entry's 100 leads
    // to its middle at -100.
    EXPECT_EQ(list->GetItem(4)->LocalPosition().y, 150 - 200 - 50);

    const int nodes = list->GetNode()->ChildCount();
    // The content is 4 * 50 + 100 * 100 = 10200 high, so 9900 is the furthest place that still
    // fills the view. Going there may add at most four nodes, which shows that entries are reused.
    for (float place = 0; place <= 9900; place += 130) EXPECT_TRUE(list->Move(place));
    EXPECT_LE(list->GetNode()->ChildCount(), nodes + 4);
    EXPECT_FALSE(list->Move(10'300));
    list->SetCenterItem(50, true);
    EXPECT_EQ(list->GetItem(50)->LocalPosition().y, 0);
    EXPECT_THAT(centred, ElementsAre(50));

    list->Show(0);
    EXPECT_THAT(Shown(*list), ElementsAre());
    // Dragging an empty list must do no harm.
    Drag({}, {0, 100});
    Release();
}

TEST_F(ListsTest, AFlungListGlidesAndSpringsBackFromItsEnds) {
    const auto list = Make();
    list->Show(40);
    Drag({}, {0, 100});
    EXPECT_FLOAT_EQ(list->Offset(), 100);
    Release();
    Loop::Run(0.5);
    EXPECT_FLOAT_EQ(list->Offset(), 150);
    Drag({}, {0, -250});
    EXPECT_LT(list->Offset(), 0);
    // The pause before release lets the pull past the start come to rest, so the list springs back
    // to 0.
    Loop::Run(0.1);
    Release();
    Loop::Run(0.5);
    EXPECT_FLOAT_EQ(list->Offset(), 0);
    EXPECT_THAT(clicked, ElementsAre());

    list->overMove = false;
    // Three entries are 150 high and fit the view, so with overMove off there is nowhere to go.
    list->Show(3);
    Drag({}, {0, 100});
    EXPECT_EQ(list->Offset(), 0);
    Release();
}

TEST_F(ListsTest, ATapReachesTheEntryUnderTheSheetOnce) {
    const auto list = Make();
    list->Show(40);
    Tap({0, 110});
    EXPECT_THAT(clicked, ElementsAre(0));
    list->childMoveCenterOnClick = true;
    // Entry 5 covers y from -100 to -150. The tap must both report the click and glide that entry
    // to the middle.
    Tap({0, -110});
    Loop::Run(0.5);
    EXPECT_THAT(clicked, ElementsAre(0, 5));
    EXPECT_THAT(centred, ElementsAre(5));
    EXPECT_NEAR(list->GetItem(5)->LocalPosition().y, 0, 0.01);
    list->EnableDrag(false);
    Drag({}, {0, 100});
    Release();
    EXPECT_NEAR(list->GetItem(5)->LocalPosition().y, 0, 0.01);
}

TEST_F(ListsTest, ACircleBendsTheList) {
    const auto list = Make<UIListCircle>();
    list->align = UIList::Align::left;
    list->radius = 150;
    list->Show(40);
    list->SetCenterItem(10, true);
    EXPECT_FLOAT_EQ(list->GetItem(10)->LocalPosition().x, 150 - 100);
    EXPECT_LT(list->GetItem(12)->LocalPosition().x, list->GetItem(11)->LocalPosition().x);
}

TEST_F(ListsTest, AClearSheetPassesOnWhatItHearsExceptHovering) {
    std::string heard;
    const auto note = [&](Listener& listener) {
        const std::string name = listener.GetNode()->Name();
        listener.onClick = [&heard, name](const Ref<Node>&) { heard += name + " click "; };
        listener.onHover = [&heard, name](const Ref<Node>&, bool on) { heard += name + (on ? " in " : " out "); };
    };
    note(*Listener::Of(Box("lowest", {.size = Vec2(100, 100)})));
    note(*Listener::Of(Box("below", {.size = Vec2(100, 100)})));
    const auto sheet = Box("sheet", {.size = Vec2(100, 100)})->Add<UIEventListenerExtend>();
    note(*sheet);
    Tap({});
    // The sheet passes the click to the nearest node below and no further, and keeps the hover to
    // itself. Emptying the record here separates the two taps; the pointer has not left, so the
    // second brings no new hover.
    EXPECT_EQ(std::exchange(heard, {}), "sheet in sheet click below click ");
    sheet->passThrough = false;
    Tap({});
    EXPECT_EQ(heard, "sheet click ");
}

TEST_F(ListsTest, AGridOfCopiesFillsItsViewAndIsReused) {
    DDDScrollView grid;
    grid.m_ItemList = Box("View", {.size = Vec2(200, 300)});
    grid.m_ItemList->Add<ScrollView>();
    grid.m_Item = Box("Item", {.size = Vec2(90, 90)});
    grid.m_ItemPadding = {10, 10};
    int count = 100;
    grid.OnGetItemCount = [&] { return count; };
    grid.OnUpdateItem = [&](int, const Ref<Node>&) { ++filled; };
    grid.Init();
    const std::vector<Ref<Node>> copies = grid.GetList();
    // Cells are 90 + 10 = 100 wide and high, so two columns and three rows fill the view, and ten
    // copies leave two rows to spare.
    ASSERT_EQ(copies.size(), 10u);
    EXPECT_LT((root->ToLocal(grid.GetItem(0)->WorldPosition()).XY() - Vec2(-50, 100)).Length(), 0.01f);
    EXPECT_TRUE(grid.GetItem(9) && !grid.GetItem(10));

    grid.SetFocus(98);
    Loop::Run(2);
    // Item 99 shares the last row with 98, and at the end of the scroll that row is the lowest of
    // the three in view.
    EXPECT_NEAR(root->ToLocal(grid.GetItem(99)->WorldPosition()).y, -100, 0.2);
    count = 3;
    grid.Reset();
    // The count is read again on Reset. Three items need two rows, less than the view, so dragging
    // stops, while the surplus copies are kept for later use.
    EXPECT_FALSE(grid.GetItem(3));
    EXPECT_FALSE(grid.GetScrollView()->CanDrag());
    EXPECT_EQ(grid.GetList().size(), copies.size());
}

TEST(SpSources, AreWholeAndNeverDivideByZero) {
    EXPECT_EQ(SpHelper::Divide(1, 0), 0);
    EXPECT_EQ(SpHelper::Divide(1, 4), 0.25f);
    EXPECT_TRUE(SpSource().Dirty && SpSource().Flag == SpSource::SpFlag::JustCreated);
}

}  // namespace
