/*
 * Keeps one shared state: the pointer's place, the stroke from a press to its release, the last
 * tap, and the nodes selected, hovered or showing a tooltip. A press opens a stroke on the
 * front-most node, moves turn it into a drag once they have gone far enough, and the release
 * closes it and decides whether it was a click. Receivers may call back in here and end the
 * stroke, so the code changes the state before it sends and looks at the stroke again afterwards.
 * Step must run regularly, since a resting pointer brings no event that could show the tooltip.
 */
#include "engine/widgets/Touch.h"

#include "engine/base/Service.h"
#include "engine/base/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/ScrollView.h"

namespace {
using Touch::Send;

constexpr float DRAG_BEGINS_AFTER = 12;  // units
constexpr double TOOLTIP_AFTER = 1;

// From a press to its release.
struct Stroke {
    Ref<Node> node;
    // Taken at the press; one lapsed lease is enough to deny the click. A press on the scene has
    // none and passes that test, so the node itself is checked elsewhere.
    std::vector<Lease<Node>> lives;  // of the node and all around it
    Vec2 start;
    bool dragging = false;
    std::vector<Ref<ScrollView>> held;  // those around the node, the innermost first
    Ref<ScrollView> scrolled;
    Ref<Node> over;

    // A row that went back to its pool meanwhile may show something else: its button is released, but not clicked.
    bool IsAsPressed() const {
        return std::ranges::all_of(lives, [](const Lease<Node>& life) { return static_cast<bool>(life); });
    }
};

// The last tap. Whoever taps there again within half a second means the same thing.
class Aim {
public:
    Aim() = default;
    Aim(Ref<Node> node, Vec2 place) : node(std::move(node)), place(place), at(Time::Real()) {}

    bool IsRecent() const { return Time::Real() - at < QUICK; }
    bool IsAt(const Ref<Node>& other) const { return other == node; }
    // After a tap at x = 100 with 2 pixels to a unit, another node is refused up to 100 pixels
    // away, so until x = 200. The tapped node itself is refused only once it has paid.
    bool Allows(const Ref<Node>& other, Vec2 point) const {
        if (!IsRecent()) return true;
        return IsAt(other) ? !hasPaid : (point - place).Length() > SAME_SPOT * Screen::PixelsPerUnit();
    }
    // Keeps node and place, so the half second starts anew for the same button.
    void Rest() {
        at = Time::Real();
        hasPaid = true;
    }

private:
    static constexpr double QUICK = 0.5;
    static constexpr float SAME_SPOT = 50;  // units

    Ref<Node> node;  // none: the scene
    Vec2 place;
    // Lets an empty aim count as old even when the clock still reads 0.
    double at = -QUICK;
    bool hasPaid = false;
};

struct TouchState {
    Vec2 position;
    std::optional<Stroke> stroke;
    Aim aim;
    bool isTaken = false;
    Lease<Node> selected, hovered, tooltip;
    std::optional<double> restingSince;
};

TouchState& Hand() {
    return Service<TouchState>();
}

// A Listener is judged by the callbacks that are set, other components by their methods. For a
// Listener every name but OnClick and OnDrag is answered as OnScroll, so ask for no others.
bool Handles(const Node& node, std::string_view message) {
    return std::ranges::any_of(node.Components(), [&](const Ref<Component>& component) {
        if (!component->IsEnabled()) return false;
        if (const auto listener = component.As<Listener>()) {
            if (message == "OnClick") return static_cast<bool>(listener->onClick);
            return message == "OnDrag" ? static_cast<bool>(listener->onDrag) : static_cast<bool>(listener->onScroll);
        }
        return component->Type().FindMethod(message) != nullptr;
    });
}

void Deliver(const Ref<Node>& node, std::string_view message, const Args& arguments, bool toDisabledToo) {
    if (!node) return;
    // A copy, because a receiver may add or remove components. Whether one is enabled is asked
    // just before its turn, so an earlier receiver can still switch off a later one.
    const std::vector<Ref<Component>> receivers(node->Components().begin(), node->Components().end());
    for (const Ref<Component>& receiver : receivers)
        if (receiver && (toDisabledToo || receiver->IsEnabled()))
            Guard(message, [&] { receiver->CallByName(message, arguments); });
}

std::vector<Lease<Node>> LivesOf(Ref<Node> node) {
    std::vector<Lease<Node>> lives;
    for (; node; node = node->Parent()) lives.emplace_back(node);
    return lives;
}

std::vector<Ref<ScrollView>> ScrollViewsAround(Ref<Node> node) {
    std::vector<Ref<ScrollView>> views;
    for (; node; node = node->Parent())
        if (const auto view = node->Get<ScrollView>()) views.push_back(view);
    return views;
}

// Of nested views the nearest that moves the way the finger goes, else the nearest that moves at all.
Ref<ScrollView> ViewToDrag(std::vector<Ref<ScrollView>> views, Vec2 way) {
    // The views were gathered at the press, so some may be gone by now.
    std::erase_if(views, [](const Ref<ScrollView>& view) { return !view || !view->CanDrag(); });
    // A way of (3, -10) looks for a vertical view, and so does an exact diagonal. If none fits,
    // the innermost that can move is taken.
    for (const Ref<ScrollView>& view : views)
        if (view->IsHorizontal() == (std::abs(way.x) > std::abs(way.y))) return view;
    return views.empty() ? nullptr : views.front();
}

// Also stops the wait for a tooltip that has not appeared yet.
void HideTooltip() {
    Hand().restingSince.reset();
    Send(std::exchange(Hand().tooltip, nullptr), "OnTooltip", {false});
}

void Hover(const Ref<Node>& node) {
    if (Hand().hovered == node) return;
    HideTooltip();
    Send(std::exchange(Hand().hovered, node), "OnHover", {false});
    Send(node, "OnHover", {true});
}

// Needs a stroke. The scroll view is chosen once, here, and stays the same for the whole drag.
void BeginDrag(Vec2 point) {
    Stroke& stroke = *Hand().stroke;
    stroke.dragging = true;
    if (stroke.node && !Handles(*stroke.node, "OnDrag"))
        stroke.scrolled = ViewToDrag(stroke.held, point - stroke.start);
    // OnDragStart may end the stroke and leave the reference above dangling, hence the copy and
    // the second look at the stroke.
    const Ref<Node> node = stroke.node;
    HideTooltip();
    Send(node, "OnDragStart");
    if (Hand().stroke) Send(Hand().stroke->over = node, "OnDragOver");
}

void Drag(Vec2 from, Vec2 to) {
    // A copy, since the messages below may end the stroke. It also remembers what lay under the
    // finger before this move.
    const Stroke before = *Hand().stroke;
    const Ref<Node> over = Hand().stroke->over = Touch::At(to);
    if (before.scrolled) Guard("scrolling", [&] { before.scrolled->Drag(from, to); });
    Send(before.node, "OnDrag", {(to - from) / Screen::PixelsPerUnit()});
    if (over == before.over) return;
    Send(before.over, "OnDragOut");
    Send(over, "OnDragOver");
}

// Takes the stroke out first, so that a receiver that cancels in turn finds none and nobody is
// told twice.
std::optional<Stroke> EndStroke() {
    std::optional<Stroke> stroke = std::exchange(Hand().stroke, std::nullopt);
    if (!stroke) return stroke;
    HideTooltip();
    for (const Ref<ScrollView>& view : stroke->held)
        if (view) view->Hold(false);
    if (stroke->dragging) {
        Send(stroke->over, "OnDragOut");
        Send(stroke->node, "OnDragEnd");
    }
    Deliver(stroke->node, "OnPress", {false}, true);
    return stroke;
}

// A node that shrank or moved from under the resting finger still counts; one that something covered does not.
bool IsStillUnderFinger(const Ref<Node>& node) {
    if (!node || !node->IsActiveInHierarchy() || !node->touchable) return false;
    const std::vector<Ref<Node>> hits = Touch::AllAt(Hand().position);
    // With hits {A, node} something covers the node, so it does not count; with {A} alone the node
    // has slipped away and still does.
    return std::ranges::find(hits, node) == hits.end() || hits.front() == node;
}

}  // namespace

std::vector<Ref<Node>> Touch::AllAt(Vec2 point) {
    return DrawList::Hits(point);
}

Ref<Node> Touch::At(Vec2 point) {
    const std::vector<Ref<Node>> hits = AllAt(point);
    return hits.empty() ? nullptr : hits.front();
}

Vec2 Touch::Position() {
    return Hand().position;
}

bool Touch::IsMeant(const Ref<Node>& node, Vec2 point) {
    return Hand().aim.Allows(node, point);
}

void Touch::Rest() {
    Hand().aim.Rest();
}

bool Touch::IsTaken() {
    return Hand().isTaken;
}

// A scroll view takes drags; a tap beside its rows is meant for what lies behind it.
bool Touch::IsCovered(Vec2 point) {
    return std::ranges::any_of(AllAt(point), [](const Ref<Node>& node) { return !node->Get<ScrollView>(); });
}

std::optional<Vec2> Touch::ToLocal(const Node& node, Vec2 point) {
    const Ref<Camera> camera = Camera::Drawing(node);
    return camera ? std::optional(node.ToLocal(camera->ScreenToWorld(point)).XY()) : std::nullopt;
}

std::optional<Vec2> Touch::ToScreen(const Node& node, Vec2 local) {
    const Ref<Camera> camera = Camera::Drawing(node);
    return camera ? std::optional(camera->WorldToScreen(node.ToWorld(local))) : std::nullopt;
}

Ref<Node> Touch::Pressed() {
    return Hand().stroke ? Hand().stroke->node : nullptr;
}

Ref<Node> Touch::Selected() {
    return Hand().selected;
}

// The new selection already stands when the old node hears of its loss, which reaches its disabled
// components too.
void Touch::Select(const Ref<Node>& node) {
    if (Hand().selected == node) return;
    Deliver(std::exchange(Hand().selected, node), "OnSelect", {false}, true);
    Send(node, "OnSelect", {true});
}

void Touch::Send(const Ref<Node>& node, std::string_view message, const Args& arguments) {
    Deliver(node, message, arguments, false);
}

void Touch::PointerMoved(Vec2 point) {
    TouchState& state = Hand();
    Vec2 from = std::exchange(state.position, point);
    if (!state.stroke) {
        Hover(At(point));
        // Set after Hover, which clears it when the node changes. Each move restarts the wait.
        state.restingSince = Time::Real();
        return;
    }
    if (!state.stroke->dragging) {
        // The first drag starts from the press, so the way to the threshold is not lost: pressed
        // at 100, moved to 105 and then 113 at one pixel to a unit, it goes from 100 to 113.
        from = state.stroke->start;
        if ((point - from).Length() < DRAG_BEGINS_AFTER * Screen::PixelsPerUnit()) return;
        BeginDrag(point);
    }
    if (state.stroke) Drag(from, point);
}

void Touch::PointerPressed() {
    TouchState& state = Hand();
    const Ref<Node> node = At(state.position);
    const bool isMeant = IsMeant(node, state.position);
    state.isTaken = !isMeant || IsCovered(state.position);
    // Without a stroke the release that follows does nothing either.
    if (!isMeant) return;
    Hover(node);
    HideTooltip();
    // A press held still therefore brings the tooltip as well, until a drag begins.
    state.restingSince = Time::Real();
    state.stroke =
        Stroke{.node = node, .lives = LivesOf(node), .start = state.position, .held = ScrollViewsAround(node)};
    for (const Ref<ScrollView>& view : state.stroke->held) view->Hold(true);
    Select(node);
    Send(node, "OnPress", {true});
}

void Touch::PointerReleased() {
    if (!Hand().stroke) return;
    const Stroke& held = *Hand().stroke;
    const bool isMeant = IsMeant(held.node, Hand().position);  // a button may have paid since it was pressed
    // Judged before EndStroke, whose messages may move or hide the node.
    const bool clicks = isMeant && !held.dragging && held.IsAsPressed() && IsStillUnderFinger(held.node);
    const Stroke stroke = *EndStroke();
    // The double click is measured against the tap before this one, which the next line replaces.
    const Aim before = Hand().aim;
    // Set before OnClick is sent, so that a receiver calling Rest marks this very tap. After a
    // drag nothing is held back.
    if (isMeant) Hand().aim = stroke.dragging ? Aim() : Aim(stroke.node, Hand().position);
    if (stroke.dragging && stroke.node && stroke.over != stroke.node) Send(stroke.over, "OnDrop", {stroke.node});
    // The release messages may have hidden the node or sent it back to its pool.
    if (!clicks || !stroke.IsAsPressed() || !stroke.node->IsActiveInHierarchy()) return;
    Send(stroke.node, "OnClick");
    // Taps released at 0.0 and 0.3 seconds bring a double click with the second; at 0.0 and 0.6
    // they do not.
    if (before.IsRecent() && before.IsAt(stroke.node)) Send(stroke.node, "OnDoubleClick");
}

// The pressed node still gets its release, but no click or drop. The selection stays.
void Touch::Cancel() {
    EndStroke();
    Hover(nullptr);
}

void Touch::WheelTurned(float steps) {
    const Ref<Node> node = At(Hand().position);
    if (node && Handles(*node, "OnScroll")) return Send(node, "OnScroll", {steps});
    // An upright way prefers vertical views, yet the wheel also moves a horizontal one if no other
    // is there.
    if (const auto view = ViewToDrag(ScrollViewsAround(node), {0, 1})) view->Scroll(steps);
}

void Touch::KeyPressed(Key key) {
    const Ref<Node> node = Selected();
    if (!node || !node->IsActiveInHierarchy()) return;
    Send(node, "OnKey", {key});
    if (key == Key::ENTER) Send(node, "OnSubmit");
}

void Touch::Step() {
    TouchState& state = Hand();
    if (!state.restingSince || Time::Real() - *state.restingSince < TOOLTIP_AFTER) return;
    // One rest shows the tooltip at most once; the next move or press starts a new wait.
    state.restingSince.reset();
    if (state.tooltip) return;
    state.tooltip = state.hovered;
    Send(state.tooltip, "OnTooltip", {true});
}
