/*
 * Lays children out in two steps that Layout calls in order. MeasureCells deals out the cells,
 * measures the children and finds where columns and rows start; PlaceCells moves the children once
 * the node's own box is final. Reposition runs both through Layout::Refresh, and Follow does so
 * only when a fingerprint of the children differs from the one taken at the last placing.
 */
#include "engine/widgets/Arranger.h"

#include <bit>

DESCRIBE(Arranger) {
    FIELD(flow, line, align);
    METHOD(Reposition);
}

namespace {
// Turns lengths, standing from the second entry on, into starts. Answers the length of all.
float Accumulate(std::vector<float>& starts, float gap) {
    // With a gap of 5, {0, 10, 20} becomes {0, 15, 40}. Each start includes the gap before it, so
    // the end has one too many and the answer is 35.
    for (size_t i = 1; i < starts.size(); ++i) starts[i] += starts[i - 1] + gap;
    return starts.size() > 1 ? starts.back() - gap : 0;
}
}  // namespace

void Arranger::Reposition() {
    Layout::Refresh(*GetNode());
    // A new size here may move the cells of an arranger around this one. That one passes it on in
    // turn, and the climb ends where a fingerprint is unchanged.
    if (const Ref<Node> parent = GetNode()->Parent())
        if (const auto outer = parent->Get<Arranger>()) outer->Follow();
}

void Arranger::Follow() {
    if (IsEnabled() && Fingerprint() != arranged) Reposition();
}

Vec2 Arranger::ScaledSize(const Node& child) {
    return child.size * Vec2(std::abs(child.LocalScale().x), std::abs(child.LocalScale().y));
}

void Arranger::AssignCells() {
    cells.clear();
    for (const Ref<Node>& child : OwnNode().ChildrenView())
        if (child->IsActive()) cells.push_back({child.Get()});
    Sort(cells);

    // Five children with a line of 3 give 3 along and 2 across. The fourth starts the second line:
    // in column 0 when flowing RIGHT, in column 2 when flowing LEFT. Without children both `along`
    // and `across` are 0, and nothing is divided.
    const int count = static_cast<int>(cells.size());
    const int along = line > 0 ? std::min(line, count) : count;
    const int across = count ? (count - 1) / along + 1 : 0;
    for (int i = 0; i < count; ++i) {
        const int step = flow == Flow::LEFT || flow == Flow::UP ? along - 1 - i % along : i % along;
        cells[i].column = FlowsSideways() ? step : i / along;
        cells[i].row = FlowsSideways() ? i / along : step;
    }
    // Entry 0 stays 0 as the first start; the length of column c is gathered in entry c + 1.
    lefts.assign((FlowsSideways() ? along : across) + 1, 0);
    tops.assign((FlowsSideways() ? across : along) + 1, 0);
}

Vec2 Arranger::MeasureCells(Vec2 settled) {
    AssignCells();
    room = RoomOfChildren(settled, static_cast<int>(lefts.size()) - 1, static_cast<int>(tops.size()) - 1);
    // Must come before CellSize, which may read the sizes set here.
    for (const Ref<Node>& child : OwnNode().ChildrenView()) Layout::Measure(*child, room);
    for (const Cell& cell : cells) {
        const Vec2 size = CellSize(*cell.child);
        lefts[cell.column + 1] = std::max(lefts[cell.column + 1], size.x);
        tops[cell.row + 1] = std::max(tops[cell.row + 1], size.y);
    }
    // A written pivot still wins, since Layout sets it after measuring.
    OwnNode().pivot = align.at;
    return block = {Accumulate(lefts, Gap().x), Accumulate(tops, Gap().y)};
}

void Arranger::PlaceCells() {
    const Rect box = OwnNode().Box();
    const Vec2 corner = box.min + (box.Size() - block) * align.at;
    for (const auto& [child, column, row] : cells) {
        // The starts include the gaps, so one gap comes off to leave the bare cell.
        const Vec2 cellSize = Vec2(lefts[column + 1] - lefts[column], tops[row + 1] - tops[row]) - Gap();
        // Rows count from the top while y points up, hence the way down from block.y.
        const Vec2 cellCorner = corner + Vec2(lefts[column], block.y - tops[row] - cellSize.y);
        const Vec2 size = ScaledSize(*child);
        // A node's position is that of its pivot, so the pivot's share of the size is added to the
        // corner.
        Layout::SetRestPosition(*child, cellCorner + (cellSize - size) * PlaceInCell().at + size * child->pivot);
    }
    cells.clear();
    arranged = Fingerprint();
}

size_t Arranger::Fingerprint() const {
    size_t print = 0;
    // The mixing depends on the order, so children that swap places change the print. Their
    // positions are not in it: moving a child starts no new layout.
    const auto add = [&](size_t value) { print = (print ^ value) * 0x9E3779B97F4A7C15 + (print >> 29); };
    for (const Ref<Node>& child : OwnNode().ChildrenView()) {
        if (!child->IsActive()) continue;
        add(reinterpret_cast<size_t>(child.Identity()));
        add(std::bit_cast<uint64_t>(CellSize(*child)));
    }
    return print;
}
