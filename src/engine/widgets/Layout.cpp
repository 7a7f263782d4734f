/*
 * Gives nodes their sizes and positions from their written placement. Apply enrols a tree and lays
 * it out; from then on a follower visits all that is shown before each drawing and refits a node
 * whose frame differs from the one it was measured in. Visits go from parent to child, since a
 * child's frame comes from its parent's finished box. Grids and tables turn this around: they
 * measure their children first, then place them in cells. Refresh and Settle do the same work at
 * once for callers who cannot wait.
 */
#include "engine/widgets/Layout.h"

#include "engine/base/Numbers.h"
#include "engine/base/Service.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Loop.h"
#include "engine/widgets/Arranger.h"
#include "engine/widgets/Bounds.h"

namespace {
using Layout::Room;

constexpr float WIDEST_NOTCH = 60;

// Which nodes a pass lays out anew.
enum class Pass { ALL, CHANGED, CHANGED_AND_SHOWN };

// The written distances on one axis: left and right, or bottom and top.
struct Edges {
    Edges(const Placement& placement, int axis)
        : low(axis ? placement.bottom : placement.left), high(axis ? placement.top : placement.right) {}

    // Unwritten edges count as 0. Edges wider than the room, such as 60 and 70 in 100, leave 0
    // rather than a negative length.
    float LengthIn(float room) const { return std::max(0.0f, room - low.value_or(0) - high.value_or(0)); }

    std::optional<float> low, high;
};

bool AsksToFill(const Node& node) {
    return std::ranges::any_of(node.Components(), [](const Ref<Component>& part) { return part->FillsParent(); });
}

std::optional<Vec2> ContentSize(const Node& node, Vec2 settled) {
    for (const Ref<Component>& component : node.Components())
        if (const auto size = component->NaturalSize(settled)) return size;
    // This also fills the arranger's cells, so whoever calls TakeSize must call PlaceCells
    // afterwards.
    if (const auto arranger = node.Get<Arranger>()) return arranger->MeasureCells(settled);
    return std::nullopt;
}

// Sets size and pivot. True when the node takes its parent's box for want of a written size.
bool TakeSize(Node& node, const Room& room) {
    const Placement& placement = node.placement;
    const bool stretches = !placement.size && AsksToFill(node);
    Vec2 size = placement.size.value_or(Vec2());
    // A 0 on an axis means that it is still open. The written size goes first, then two edges or
    // filling, then the content, and last the room that is left. A size of (0, 40) with left 10
    // and right 20 in a room 200 wide becomes 170 by 40.
    for (int axis : {0, 1}) {
        const Edges edges(placement, axis);
        if (!size[axis] && room[axis] && (stretches || (edges.low && edges.high)))
            size[axis] = edges.LengthIn(*room[axis]);
    }

    // Asked even when both axes are settled, because an arranger has to measure its children in
    // any case. It gets the settled lengths, so that a height can depend on a width.
    const std::optional<Vec2> content = ContentSize(node, size);
    for (int axis : {0, 1}) {
        if (size[axis]) continue;
        if (content)
            size[axis] = (*content)[axis];
        else if (room[axis])
            size[axis] = Edges(placement, axis).LengthIn(*room[axis]);
    }
    node.size = size;
    // Comes after the content, since measuring an arranger sets the pivot too.
    if (placement.pivot) node.pivot = placement.pivot->at;
    return stretches || (!content && !placement.size);
}

// What the children of a node stand in. A bare group made by code has no box to offer: the screen stands in for it.
Rect InnerBox(const Node* parent) {
    // An enrolled parent counts even with a size of 0.
    const bool hasBox = parent && (parent->placement.laidOut || parent->size != Vec2());
    return hasBox ? parent->Box() : Rect::Around({}, Screen::Units());
}

// The box that a node's edges count from.
Rect FrameOf(const Node& node, Rect frame) {
    if (const Node* other = node.placement.of.Get()) {
        // Nodes with different parents meet through world space. For siblings, the rest position
        // keeps the other node's scrolling out of the frame.
        if (node.Parent() && other->Parent() != node.Parent()) return Bounds::OfBox(*other, *node.Parent());
        const Vec2 at = Layout::RestPosition(*other);
        return {other->Box().min + at, other->Box().max + at};
    }
    if (node.placement.safe) {
        // Half of what the screen has beyond the design width, within limits: 100 units more take
        // 50 from each side, 200 more take 60, a narrower screen takes nothing.
        const float notch = Clamp((Screen::Units().x - Screen::DESIGN_SIZE.x) / 2, 0, WIDEST_NOTCH);
        frame.min.x += notch;
        frame.max.x -= notch;
    }
    return frame;
}

// A picture as long as the screen reaches over both its ends.
Rect WithSpare(const Node& node, Rect frame) {
    if (!AsksToFill(node)) return frame;
    const Vec2 written = node.placement.size.value_or(Vec2()), length = frame.Size(), screen = Screen::Units();
    for (int axis : {0, 1}) {
        const Edges edges(node.placement, axis);
        // Applies only to an axis with no written length or distance and a frame within one unit
        // of the screen's length. Both ends grow alike, so the centre stays.
        if (written[axis] || edges.low.value_or(0) || edges.high.value_or(0) ||
            std::abs(length[axis] - screen[axis]) > 1)
            continue;
        frame.min[axis] -= Layout::SPARE;
        frame.max[axis] += Layout::SPARE;
    }
    return frame;
}

float PositionOnAxis(const Node& node, const Rect& frame, int axis, bool fills) {
    const Edges edges(node.placement, axis);
    // Box() is counted from the pivot, so taking off its edge turns an edge into a position. With
    // a frame from 0, a distance of 10 and a box from -50 to 50, the pivot goes to 60.
    const float fromLow = frame.min[axis] + edges.low.value_or(0) - node.Box().min[axis];
    const float fromHigh = frame.max[axis] - edges.high.value_or(0) - node.Box().max[axis];
    // When the size does not match the two distances, the left and the top edge are the ones kept.
    if (edges.low && edges.high) return axis ? fromHigh : fromLow;
    if (edges.high) return fromHigh;
    if (edges.low || fills) return fromLow;
    // Without edges the pivot itself stands at the centre, moved by the written x or y.
    return frame.Centre()[axis] + (axis ? node.placement.y : node.placement.x).value_or(0);
}

void Place(Node& node, const Rect& room, bool first) {
    Placement& placement = node.placement;
    const Rect frame = WithSpare(node, room);
    // Must come before the positions, which read the size and pivot set here.
    const bool fills = TakeSize(node, {frame.Size().x, frame.Size().y});
    const Vec2 given{PositionOnAxis(node, frame, 0, fills), PositionOnAxis(node, frame, 1, fills)};

    Vec2 position = Layout::RestPosition(node);
    for (int axis : {0, 1}) {
        const Edges edges(placement, axis);
        // A written edge rules its axis at each placing. Otherwise only the change in the computed
        // position is added, so a move made by code survives: when the computed place goes from
        // 100 to 120, a node moved to 130 goes to 150.
        if (first || edges.low || edges.high)
            position[axis] = given[axis];
        else if (placement.given)
            position[axis] += given[axis] - (*placement.given)[axis];
    }
    Layout::SetRestPosition(node, position);
    placement.given = given;
    // Keeps the room without the spare, since Visit compares it with a frame that has none.
    placement.measuredIn = room;
}

// Stands in `measuredIn` of a node that has never been placed.
constexpr Rect NOWHERE{{1, 1}, {0, 0}};

void Enrol(Node& node) {
    // An enrolled node ends the walk, so its earlier placing is not taken for a first one. A child
    // that joined it later is not reached from here.
    if (std::exchange(node.placement.laidOut, true)) return;
    node.placement.measuredIn = NOWHERE;
    for (const Ref<Node>& child : node.ChildrenView()) Enrol(*child);
}

// Gives the node its box; a grid's or table's child only its size, since its cell is its parent's business.
void Fit(Node& node, const Rect& frame, const Arranger* around) {
    if (around) {
        TakeSize(node, around->ChildRoom());
        // Noted although the cell decides the place; otherwise each visit would find a difference
        // and measure the child again.
        node.placement.measuredIn = frame;
    } else {
        Place(node, frame, node.placement.measuredIn == NOWHERE);
    }
    // Waits until the node's size and pivot are final, since the cells are aligned within its box.
    if (const auto arranger = node.Get<Arranger>()) arranger->PlaceCells();
}

void Visit(Node& node, const Node* parent, const Rect& inner, Pass pass) {
    // Skips the whole branch. Once shown again, it catches up through the comparison of frames.
    if (pass == Pass::CHANGED_AND_SHOWN && !node.IsActive()) return;
    if (node.placement.laidOut) {
        const Rect frame = FrameOf(node, inner);
        if (pass == Pass::ALL || frame != node.placement.measuredIn)
            Fit(node, frame, parent ? parent->Get<Arranger>().Get() : nullptr);
    }
    if (node.ChildCount() == 0) return;
    // Read after Fit, so the children see the new size in the same pass.
    const Rect box = InnerBox(&node);
    for (const Ref<Node>& child : node.ChildrenView()) Visit(*child, &node, box, pass);
}

void Visit(Node& node, Pass pass) {
    const Node* parent = node.Parent().Get();
    Visit(node, parent, InnerBox(parent), pass);
}

// Lets all that is shown follow its parent's box, before each drawing.
struct Follower {
    Follower() {
        Loop::At(Loop::Phase::LAYOUT).Add([] {
            for (const Ref<Node>& root : Node::Roots()) Visit(*root, Pass::CHANGED_AND_SHOWN);
        });
    }
};

Vec2 Scrolled(const Node& node) {
    const auto panel = node.Get<DrawPanel>();
    // The offset is in the node's own units, while positions are in its parent's; the scale
    // converts it.
    return panel ? panel->ClipOffset() * node.LocalScale().XY() : Vec2();
}

void SetSide(Node& node, int axis, float length) {
    // Writing any size ends the filling, so a filling node first keeps its present length on the
    // other axis. For other nodes a 0 leaves that axis open.
    Vec2 size = node.placement.size.value_or(AsksToFill(node) ? node.size : Vec2());
    size[axis] = length;
    Layout::SetSize(node, size);
}
}  // namespace

void Layout::Apply(Node& node) {
    // Brings the follower into being, which hooks itself into the loop.
    Service<Follower>();
    Enrol(node);
    Visit(node, Pass::ALL);
}

void Layout::Refresh(Node& node) {
    if (node.placement.laidOut) {
        const Node* parent = node.Parent().Get();
        Fit(node, FrameOf(node, InnerBox(parent)), parent ? parent->Get<Arranger>().Get() : nullptr);
    } else {
        // Without enrolment there is no room to measure in, and the node stays where it is.
        TakeSize(node, {});
        if (const auto arranger = node.Get<Arranger>()) arranger->PlaceCells();
    }
    // The node itself is redone in any case, its descendants only where their frame has changed,
    // hidden ones included.
    for (const Ref<Node>& child : node.ChildrenView()) Visit(*child, &node, InnerBox(&node), Pass::CHANGED);
}

void Layout::SetSize(Node& node, Vec2 size) {
    node.placement.size = size;
    Refresh(node);
}

void Layout::SetWidth(Node& node, float width) {
    SetSide(node, 0, width);
}

void Layout::SetHeight(Node& node, float height) {
    SetSide(node, 1, height);
}

void Layout::Settle(Node& node) {
    Visit(node, Pass::CHANGED);
    const auto arrangers = node.GetAllBelow<Arranger>();
    // Goes from the end of the list so that inner arrangers have their size before the ones around
    // them compare it.
    for (auto inner = arrangers.rbegin(); inner != arrangers.rend(); ++inner) (*inner)->Follow();
}

void Layout::Measure(Node& node, Room room) {
    // Sets no position, as that is left to the arranger that measures; a node outside the layout
    // keeps its size.
    if (!node.placement.laidOut) return;
    TakeSize(node, room);
    if (const auto arranger = node.Get<Arranger>()) arranger->PlaceCells();
}

Vec2 Layout::RestPosition(const Node& node) {
    return node.LocalPosition().XY() + Scrolled(node);
}

void Layout::SetRestPosition(Node& node, Vec2 position) {
    // Takes off the scrolling that RestPosition adds, so a panel stays scrolled when it is placed
    // anew.
    const Vec3 to(position - Scrolled(node), node.LocalPosition().z);
    // A node already in place is left untouched.
    if (to != node.LocalPosition()) node.SetLocalPosition(to);
}
