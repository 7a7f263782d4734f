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

constexpr float DRAG_BEGINS_AFTER = 12, SAME_SPOT = 60;  // units
constexpr double DOUBLE_CLICK_WITHIN = 0.35, SLOW_DOUBLE_CLICK = 0.5;
constexpr double SEEN_AFTER = 0.7;  // also by who taps on and on
constexpr double REST = 0.5;
constexpr double PAUSE = 1;  // of whoever taps on
constexpr double TOOLTIP_AFTER = 1;

// From a press to its release.
struct Stroke {
    Ref<Node> node;
    std::vector<Lease<Node>> lives;  // of the node and all around it
    Vec2 start;
    std::vector<DrawList::Target> open;  // what could have been pressed instead
    bool dragging = false;
    std::vector<Ref<ScrollView>> held;  // those around the node, the innermost first
    Ref<ScrollView> scrolled;
    Ref<Node> over;

    // A row that went back to its pool meanwhile may show something else: its button is released, but not clicked.
    bool IsAsPressed() const {
        return std::ranges::all_of(lives, [](const Lease<Node>& life) { return static_cast<bool>(life); });
    }
};

// The last one that was answered, for those that follow at once.
struct Tap {
    // Whoever moves on to another spot does so on purpose, and sooner.
    bool IsFresh(Vec2 point) const {
        const double now = Time::Real();
        const bool isSameSpot = (point - place).Length() < SAME_SPOT * Screen::PixelsPerUnit();
        return now - repeatedAt <= (isSameSpot ? SLOW_DOUBLE_CLICK : DOUBLE_CLICK_WITHIN) &&
               now - endedAt <= SEEN_AFTER;
    }

    // Whether a press there would have reached that node, which may have moved since.
    bool CouldReach(const Ref<Node>& other, Vec2 point) const {
        if (other) {
            const auto then = std::ranges::find_if(open, [&](const auto& target) { return target.node == other; });
            const std::optional<Vec2> place = then == open.end() ? std::nullopt : Touch::ToLocal(*other, point);
            if (!place) return false;
            point = then->toScreen * *place;
            if (!Rect{{}, Screen::Size()}.Contains(point)) return false;  // it has slid in since
        }
        const auto front = std::ranges::find_if(open, [=](const auto& target) { return target.Holds(point); });
        return front == open.end() ? !other : other && front->node == other;
    }

    Lease<Node> node;
    bool onScene = false;  // no node took it
    std::vector<DrawList::Target> open;
    double endedAt = 0;     // or when something opened since
    double repeatedAt = 0;  // by a tap that went nowhere
    Vec2 place;
};

struct TouchState {
    Vec2 position;
    std::optional<Stroke> stroke;
    std::optional<Tap> tap;
    bool isTaken = false;
    Lease<Node> selected, hovered, tooltip, lastClicked;
    double lastClickAt = 0;
    Lease<Node> button;  // the last that was clicked; the busy sign is none
    Lease<Node> tired;   // rests, with all below it
    double restsUntil = 0;
    double pause = 0;  // that it waits for
    double pressedAt = 0;
    Vec2 aim;  // of whoever was tapping as it came up
    std::optional<double> restingSince;
};

TouchState& State() {
    return Service<TouchState>();
}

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
    std::erase_if(views, [](const Ref<ScrollView>& view) { return !view || !view->CanDrag(); });
    for (const Ref<ScrollView>& view : views)
        if (view->IsHorizontal() == (std::abs(way.x) > std::abs(way.y))) return view;
    return views.empty() ? nullptr : views.front();
}

void HideTooltip() {
    State().restingSince.reset();
    Send(std::exchange(State().tooltip, nullptr), "OnTooltip", {false});
}

void Hover(const Ref<Node>& node) {
    if (State().hovered == node) return;
    HideTooltip();
    Send(std::exchange(State().hovered, node), "OnHover", {false});
    Send(node, "OnHover", {true});
}

void BeginDrag(Vec2 point) {
    Stroke& stroke = *State().stroke;
    stroke.dragging = true;
    if (stroke.node && !Handles(*stroke.node, "OnDrag"))
        stroke.scrolled = ViewToDrag(stroke.held, point - stroke.start);
    const Ref<Node> node = stroke.node;
    HideTooltip();
    Send(node, "OnDragStart");
    if (State().stroke) Send(State().stroke->over = node, "OnDragOver");
}

void Drag(Vec2 from, Vec2 to) {
    const Stroke before = *State().stroke;
    const Ref<Node> over = State().stroke->over = Touch::At(to);
    if (before.scrolled) Guard("scrolling", [&] { before.scrolled->Drag(from, to); });
    Send(before.node, "OnDrag", {(to - from) / Screen::PixelsPerUnit()});
    if (over == before.over) return;
    Send(before.over, "OnDragOut");
    Send(over, "OnDragOver");
}

std::optional<Stroke> EndStroke() {
    std::optional<Stroke> stroke = std::exchange(State().stroke, std::nullopt);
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
    const std::vector<Ref<Node>> hits = Touch::AllAt(State().position);
    return std::ranges::find(hits, node) == hits.end() || hits.front() == node;
}

bool Rests(const Ref<Node>& node) {
    return node && State().tired && Time::Real() < State().restsUntil && node->IsBelow(*State().tired);
}

void Click(const Ref<Node>& node) {
    TouchState& state = State();
    const bool twice = state.lastClicked == node && Time::Real() - state.lastClickAt < DOUBLE_CLICK_WITHIN;
    state.lastClicked = twice ? nullptr : node;
    state.lastClickAt = Time::Real();
    if (Handles(*node, "OnClick")) state.button = node;
    Send(node, "OnClick");
    if (twice) Send(node, "OnDoubleClick");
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
    return State().position;
}

bool Touch::IsMeant(const Ref<Node>& node, Vec2 point) {
    if (Rests(node)) return false;
    const std::optional<Tap>& tap = State().tap;
    if (!tap || !tap->IsFresh(point)) return true;
    return (node ? tap->node == node : tap->onScene) || tap->CouldReach(node, point);
}

void Touch::KeepAim() {
    std::optional<Tap>& tap = State().tap;
    const Vec2 place = State().position;
    if (!tap || !tap->IsFresh(place)) tap = {.node = tap ? tap->node : nullptr, .open = DrawList::Targets()};
    tap->endedAt = tap->repeatedAt = Time::Real();
    tap->place = place;
}

void Touch::Rest() {
    KeepAim();
    State().tired = State().button;
    State().restsUntil = Time::Real() + REST;
    State().pause = 0;
}

void Touch::RestUntilSeen(const Ref<Node>& node) {
    TouchState& state = State();
    state.tired = node;
    state.aim = state.position;
    state.restsUntil = state.pressedAt + PAUSE;
    state.pause = PAUSE;
}

bool Touch::IsTaken() {
    return State().isTaken;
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
    return State().stroke ? State().stroke->node : nullptr;
}

Ref<Node> Touch::Selected() {
    return State().selected;
}

void Touch::Select(const Ref<Node>& node) {
    if (State().selected == node) return;
    Deliver(std::exchange(State().selected, node), "OnSelect", {false}, true);
    Send(node, "OnSelect", {true});
}

void Touch::Send(const Ref<Node>& node, std::string_view message, const Args& arguments) {
    Deliver(node, message, arguments, false);
}

void Touch::PointerMoved(Vec2 point) {
    TouchState& state = State();
    Vec2 from = std::exchange(state.position, point);
    if (!state.stroke) {
        Hover(At(point));
        state.restingSince = Time::Real();
        return;
    }
    if (!state.stroke->dragging) {
        from = state.stroke->start;
        if ((point - from).Length() < DRAG_BEGINS_AFTER * Screen::PixelsPerUnit()) return;
        BeginDrag(point);
    }
    if (state.stroke) Drag(from, point);
}

void Touch::PointerPressed() {
    TouchState& state = State();
    state.pressedAt = Time::Real();
    const bool goesOn = (state.position - state.aim).Length() < SAME_SPOT * Screen::PixelsPerUnit();
    if (goesOn && state.pressedAt < state.restsUntil)
        state.restsUntil = std::max(state.restsUntil, state.pressedAt + state.pause);
    const Ref<Node> node = At(state.position);
    const bool isMeant = IsMeant(node, state.position);
    state.isTaken = !isMeant || IsCovered(state.position);
    if (!isMeant) {
        if (state.tap) state.tap->repeatedAt = Time::Real();
        return;
    }
    Hover(node);
    HideTooltip();
    state.restingSince = Time::Real();
    state.stroke = Stroke{.node = node,
                          .lives = LivesOf(node),
                          .start = state.position,
                          .open = DrawList::Targets(),
                          .held = ScrollViewsAround(node)};
    for (const Ref<ScrollView>& view : state.stroke->held) view->Hold(true);
    Select(node);
    Send(node, "OnPress", {true});
}

void Touch::PointerReleased() {
    if (!State().stroke) return;
    const Stroke& held = *State().stroke;
    const bool clicks = !held.dragging && held.IsAsPressed() && IsStillUnderFinger(held.node) && !Rests(held.node);
    Stroke stroke = *EndStroke();
    State().tap.reset();
    const double now = Time::Real();
    if (!stroke.dragging) State().tap = {stroke.node, !stroke.node, std::move(stroke.open), now, now, State().position};
    if (stroke.dragging && stroke.node && stroke.over != stroke.node) Send(stroke.over, "OnDrop", {stroke.node});
    if (clicks && stroke.IsAsPressed() && stroke.node->IsActiveInHierarchy()) Click(stroke.node);
}

void Touch::Cancel() {
    EndStroke();
    Hover(nullptr);
}

void Touch::WheelTurned(float steps) {
    const Ref<Node> node = At(State().position);
    if (node && Handles(*node, "OnScroll")) return Send(node, "OnScroll", {steps});
    if (const auto view = ViewToDrag(ScrollViewsAround(node), {0, 1})) view->Scroll(steps);
}

void Touch::KeyPressed(Key key) {
    const Ref<Node> node = Selected();
    if (!node || !node->IsActiveInHierarchy()) return;
    Send(node, "OnKey", {key});
    if (key == Key::ENTER) Send(node, "OnSubmit");
}

void Touch::Step() {
    TouchState& state = State();
    if (!state.restingSince || Time::Real() - *state.restingSince < TOOLTIP_AFTER) return;
    state.restingSince.reset();
    if (state.tooltip) return;
    state.tooltip = state.hovered;
    Send(state.tooltip, "OnTooltip", {true});
}
