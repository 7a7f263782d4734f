/*
 * Scrolls by changing one number, the clip offset along the axis, and measures it against limits
 * taken from the content's box. Hold and Drag move it directly while OnFrame turns the dragged way
 * into a velocity; on release, or after Scroll, Glide spends that velocity and pulls back what
 * lies beyond an end. Code that sets a place through SetAmount stops such motion first. A Spring
 * on the same node is the other source of motion, and the glide gives way to it.
 */
#include "engine/widgets/ScrollView.h"

#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Screen.h"
#include "engine/widgets/Bounds.h"
#include "engine/widgets/Spring.h"
#include "engine/widgets/Touch.h"

namespace {
constexpr float FRICTION = 3.5f;        // the speed falls by this power of e in a second
constexpr float FRICTION_OUTSIDE = 30;  // the same beyond an end
constexpr float RETURN_STRENGTH = 13;   // of the spring that brings it back from there
constexpr float GIVE_OUTSIDE = 0.4f;    // how much of the finger's way it follows there
constexpr float SPEED_MEMORY = 30;      // the higher, the more the last moment of a drag decides its momentum
constexpr float SLOWEST = 12;           // units a second
constexpr float WHEEL_STEP = 110;       // units
constexpr float NEARLY_NOTHING = 0.5f;  // units
}  // namespace

DESCRIBE(ScrollView) {
    FIELD(flow, free, draggable, contentPivot);
    METHOD(ResetPosition);
}

void ScrollView::OnCreate() {
    OwnNode().touchable = true;
    OwnNode().GetOrAdd<DrawPanel>()->clip = true;
    Screen::Resized().Add(this, [this] { RestrictWithinBounds(false); });
}

void ScrollView::OnDisable() {
    held = false;
    velocity = 0;
}

Ref<DrawPanel> ScrollView::Panel() const {
    return OwnNode().Get<DrawPanel>();
}

std::optional<Rect> ScrollView::ContentBounds() const {
    const std::optional<Rect> shown = Bounds::OfChildren(OwnNode()), whole = wholeContent ? wholeContent() : shown;
    return shown && whole ? shown->Union(*whole) : shown;
}

float ScrollView::Offset() const {
    return Panel()->ClipOffset()[Axis()];
}

void ScrollView::SetOffset(float offset) {
    Vec2 distance;
    // The node moves against the offset: raising the offset by 10 moves the content by -10.
    distance[Axis()] = Offset() - offset;
    if (distance != Vec2()) MoveBy(distance);
}

void ScrollView::MoveBy(Vec2 distance) {
    // The distance is in the node's own units, its position in those of the parent, hence the
    // scale.
    Panel()->ScrollBy(distance * OwnNode().LocalScale().XY());
}

// The place that it was laid out in is always within them, so a margin before the first row stays.
ScrollView::Range ScrollView::Limits() const {
    const std::optional<Rect> content = ContentBounds();
    if (!content) return {0, 0};
    const Rect view = Panel()->ClipRegion();
    const float low = content->min[Axis()] - view.min[Axis()], high = content->max[Axis()] - view.max[Axis()];
    if (contentPivot && low >= high) {
        const float at = Lerp(low, high, contentPivot->at[Axis()]);
        return {at, at};
    }
    return {std::min(low, 0.0f), std::max(high, 0.0f)};
}

// Signed: negative below the low limit, positive above the high one, 0 between them.
float ScrollView::Overshoot() const {
    const Range limits = Limits();
    return Offset() - Clamp(Offset(), limits.low, limits.high);
}

bool ScrollView::ContentFits() const {
    const Range limits = Limits();
    return limits.high - limits.low < NEARLY_NOTHING;
}

bool ScrollView::CanDrag() const {
    return IsLive() && draggable && (free || !ContentFits());
}

void ScrollView::ResetPosition() {
    // The limits come from the children's boxes, so these must be up to date first.
    Layout::Settle(OwnNode());
    const Vec2 start = contentPivot.value_or(Anchor::TOP_LEFT).at;
    // The comparison becomes an amount of 0 or 1; a pivot in the middle gives 0, the start.
    SetAmount(IsHorizontal() ? start.x > 0.5f : start.y < 0.5f);
}

float ScrollView::Amount() const {
    const auto [low, high] = Limits();
    if (high - low < NEARLY_NOTHING) return 0;
    // Vertical scrolling starts at the high limit: with limits of -700 and 0 an offset of -175 is
    // 0.25.
    return Clamp01((IsHorizontal() ? Offset() - low : high - Offset()) / (high - low));
}

void ScrollView::SetAmount(float amount) {
    Stop();
    const auto [low, high] = Limits();
    SetOffset(Lerp(low, high, IsHorizontal() ? amount : 1 - amount));
}

float ScrollView::VisibleShare() const {
    const auto [low, high] = Limits();
    const float view = Panel()->ClipRegion().Size()[Axis()];
    // A view of 300 with a range of 700 shows 0.3. A view without length counts as showing
    // everything, which avoids dividing by zero.
    return view > 0 ? view / (view + high - low) : 1;
}

void ScrollView::Scroll(float steps) {
    if (const auto spring = OwnNode().Get<Spring>()) spring->Stop();
    // A speed v that decays with FRICTION covers v / FRICTION in all, so one step adds 385 units a
    // second and carries nearly 110 units.
    velocity += (IsHorizontal() ? -steps : steps) * WHEEL_STEP * FRICTION;
    gliding = true;
}

void ScrollView::RestrictWithinBounds(bool instant) {
    Layout::Settle(OwnNode());
    if (instant)
        SetOffset(Offset() - Overshoot());
    else
        gliding = true;
}

void ScrollView::Stop() {
    if (const auto spring = OwnNode().Get<Spring>()) spring->Stop();
    gliding = false;
    velocity = dragged = 0;
}

bool ScrollView::IsMoving() const {
    const auto spring = OwnNode().Get<Spring>();
    return gliding || (spring && spring->IsEnabled());
}

void ScrollView::Hold(bool on) {
    if (on && IsLive() && draggable) {
        Stop();
        held = true;
    } else if (std::exchange(held, false)) {
        gliding = true;
    }
}

void ScrollView::Drag(Vec2 from, Vec2 to) {
    // Both points are converted before the node moves, so that they are measured in the same
    // space.
    const auto start = Touch::ToLocal(OwnNode(), from), end = Touch::ToLocal(OwnNode(), to);
    if (!held || !draggable || !start || !end) return;
    float way = (*start - *end)[Axis()];
    // The same sign means that the finger pulls further out; the way back is followed in full.
    if (Overshoot() * way > 0) way *= GIVE_OUTSIDE;
    dragged += way;
    SetOffset(Offset() + way);
}

void ScrollView::OnFrame() {
    const float seconds = Time::Delta();
    // Without time there is no speed to work out; `dragged` is kept for the next frame.
    if (seconds <= 0) return;
    // A finger that rests adds nothing, so the velocity fades: after 0.1 seconds about 5% is left,
    // and a release then gives hardly any momentum.
    if (held) velocity = Spring::Step(velocity, std::exchange(dragged, 0) / seconds, SPEED_MEMORY, seconds);
    if (!gliding) return;

    // A spring that code has started meanwhile takes over.
    if (const auto spring = OwnNode().Get<Spring>(); spring && spring->IsEnabled()) {
        gliding = false;
        velocity = 0;
        return;
    }
    Glide(seconds);
}

void ScrollView::OnLateFrame() {
    const Ref<DrawPanel> panel = Panel();
    if (panel->soft == Vec2()) return;
    const auto [low, high] = Limits();
    const float margin = panel->soft[Axis()];
    // An end is flagged only if more than the soft margin is left to scroll toward it. With limits
    // of -700 and 0 and a margin of 20, the top is flagged below -20.
    const bool hidesBelow = Offset() > low + margin, hidesAbove = Offset() < high - margin;
    auto& [left, right, bottom, top] = panel->runsOut;
    std::tie(left, right, bottom, top) = IsHorizontal() ? std::tuple(hidesBelow, hidesAbove, false, false)
                                                        : std::tuple(false, false, hidesBelow, hidesAbove);
}

void ScrollView::Glide(float seconds) {
    const float overshoot = Overshoot();
    // The strong friction applies only while it moves further out, not on the way back.
    const float friction = overshoot * velocity > 0 ? FRICTION_OUTSIDE : FRICTION;
    const float before = std::exchange(velocity, Spring::Step(velocity, 0.0f, friction, seconds));
    // The exact way under exponential decay, so the distance hardly depends on the frame rate.
    const float way = (before - velocity) / friction;

    gliding = std::abs(velocity) > SLOWEST || std::abs(overshoot) > NEARLY_NOTHING;
    if (gliding) return SetOffset(Offset() + way - Spring::Step(0.0f, overshoot, RETURN_STRENGTH, seconds));
    velocity = 0;
    // At most half a unit is left here, so the jump to the limit is not noticed.
    SetOffset(Offset() - overshoot);
}
