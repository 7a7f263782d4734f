/*
 * Checks placements against sums that can be done by hand. Box creates a node and lays it out at
 * once; later changes to the screen, a parent or a text reach other nodes in Loop::Step, so the
 * tests change something, step and compare, while the grid test calls Reposition itself. Positions
 * count in interface units from the middle of the parent, y upwards.
 */
#include "engine/draw/Label.h"
#include "engine/widgets/Bounds.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/TableLayout.h"
#include "tests/engine/widgets/WidgetTest.h"

namespace {
using LayoutTest = WidgetTest;

TEST_F(LayoutTest, EdgesFollowTheScreenWhileWhatCodeMovedStays) {
    const Ref<Node> bar = Box("Bar", {.size = Vec2(0, 40), .left = 10, .right = 10, .top = 0, .safe = true});
    const Ref<Node> moved = Box("Moved", {.size = Vec2(50, 50), .x = 100});
    const Ref<Node> hidden = Box("Hidden", {.size = Vec2(20, 20), .right = 0}, bar);
    moved->SetLocalPosition({-300, 7});
    hidden->SetActive(false);

    // At 1024 by 768 the interface is 1280 by 960 units: the bar is 1280 - 10 - 10 = 1260 wide and
    // its middle lies at 480 - 40 / 2 = 460. At 1680 by 720 the two margins alone would leave
    // 1660; safe takes off another 120.
    const struct {
        int width, height;
        float barWidth, barY;
    } cases[] = {{1680, 720, 1540, 340}, {1024, 768, 1260, 460}, {1920, 1080, 1260, 340}};
    for (const auto& [width, height, barWidth, barY] : cases) {
        Screen::SetSize(width, height);
        Loop::Step();
        EXPECT_NEAR(bar->size.x, barWidth, 0.01);
        EXPECT_NEAR(bar->LocalPosition().y, barY, 0.01);
        EXPECT_NEAR(hidden->LocalPosition().x, barWidth / 2 - 10, 0.01);
        EXPECT_EQ(moved->LocalPosition(), Vec3(-300, 7));
    }
}

TEST_F(LayoutTest, ANodeFollowsTheEdgesOfOneInAnotherBranch) {
    const Ref<Node> card = Box("Card", {.size = Vec2(300, 300), .x = 100});
    const Ref<Node> frame = Box("Frame", {.size = Vec2(200, 100)}, card);
    // The frame's left edge is at 100 - 200 / 2 = 0, so the button begins at -80 and its middle is
    // at -80 + 50 = -30.
    const Ref<Node> button = Box("Button", {.size = Vec2(100, 100), .left = -80, .y = 16, .of = frame});
    EXPECT_LT(Distance(button->LocalPosition(), {-30, 16}), 0.01);
    card->SetLocalPosition({200, 50});
    Loop::Step();
    EXPECT_LT(Distance(button->LocalPosition(), {70, 66}), 0.01);
}

TEST_F(LayoutTest, ANodeTakesTheBoxOfANewParent) {
    const Ref<Node> cover = Box("Cover", {});
    cover->SetParent(Box("Card", {.size = Vec2(200, 100)}));
    Loop::Step();
    EXPECT_EQ(cover->size, Vec2(200, 100));
}

TEST_F(LayoutTest, TextSetWhileHiddenMovesItsNeighbours) {
    const Ref<Node> table = Box("Price", {.left = 0});
    table->Add<TableLayout>()->gap = {8, 8};
    const Ref<Label> label = Box("Amount", {}, table)->Add<Label>();
    const Ref<Node> icon = Box("Icon", {.size = Vec2(40, 40)}, table);
    table->SetActive(false);
    label->SetText("1,234,567");
    // Read before any step: the label has its new size at once, even under an inactive table.
    const float width = label->GetNode()->size.x;
    EXPECT_GT(width, 40);

    table->SetActive(true);
    Loop::Step();
    EXPECT_EQ(Bounds::OfBox(*icon, *table).min.x - table->Box().min.x, width + 8);
    EXPECT_NEAR(Bounds::OfBox(*table, *root).min.x, -640, 0.01);
}

TEST_F(LayoutTest, AGridLeavesOutHiddenAndDestroyedChildrenAtOnceEvenWhileOff) {
    const Ref<Node> node = Box("Grid", {});
    const Ref<Grid> grid = node->Add<Grid>();
    grid->align = Anchor::LEFT;
    grid->sort = Grid::Sorting::NAME;
    std::vector<Ref<Node>> cells;
    for (const char* name : {"d", "a", "b", "c"}) cells.push_back(Box(name, {}, node));
    grid->SetEnabled(false);
    node->SetActive(false);
    cells[1]->Destroy();
    cells[2]->SetActive(false);

    // Of d, a, b and c, a is destroyed and b hidden. Sorted by name, c and d remain, with their
    // middles at 50 and 150 in cells 100 wide.
    grid->Reposition();
    EXPECT_EQ(cells[3]->LocalPosition().x, 50);
    EXPECT_EQ(cells[0]->LocalPosition().x, 150);
    EXPECT_EQ(cells[0]->size, grid->cell);
    EXPECT_EQ(grid->BlockSize(), Vec2(200, 100));
}
}  // namespace
