/*
 * Turns touches into slider values in two ways. A press on the background notes the start
 * position, and the value is then the way from there to the finger. A press on the thumb notes how
 * far the value is from that reading, and dragging keeps the distance. Both ways end in Follow,
 * which sets nothing while the slider is disabled.
 */
#include "ui/widgets/UISwipe.h"

#include "engine/draw/Sprite.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/Touch.h"

DESCRIBE(UISwipe) {
    OPTIONAL_FIELD(foregroundWidget, backgroundWidget, foreground);
    FIELD(rawValue, direction, mInverted);
}

void UISwipe::OnCreate() {
    Slider::OnCreate();
    // Has to come before SetForeground, as it may replace foregroundWidget.
    if (direction != Direction::Upgraded) Upgrade();
    if (foregroundWidget) SetForeground(foregroundWidget);

    if (backgroundWidget && backgroundWidget->touchable && backgroundWidget != GetNode()) {
        const Ref<Listener> background = Listener::Of(backgroundWidget);
        background->onPress = {this, [this](const Ref<Node>&, bool down) { OnPress(down); }};
        background->onDrag = {this, [this](const Ref<Node>&, Vec2 delta) { OnDrag(delta); }};
    }
    // A thumb that is the foreground's own node gets no handlers here.
    if (Thumb() && Thumb()->touchable && !(Foreground() && Foreground()->GetNode() == Thumb())) {
        const Ref<Listener> handle = Listener::Of(Thumb());
        handle->onPress = {this, [this](const Ref<Node>&, bool down) { PressThumb(down); }};
        handle->onDrag = {this, [this](const Ref<Node>&, Vec2) { Follow(offset); }};
    }
}

void UISwipe::Upgrade() {
    if (direction == Direction::Horizontal)
        flow = mInverted ? Flow::LEFT : Flow::RIGHT;
    else
        flow = mInverted ? Flow::DOWN : Flow::UP;
    if (foreground) foregroundWidget = foreground;
    direction = Direction::Upgraded;
    SetValue(rawValue);
}

// Measured in the bar's own units, so that the thumb stays under the finger on any screen.
float UISwipe::GetValue(Vec2 point) const {
    const Node& gauge = Foreground() ? *Foreground()->GetNode() : OwnNode();
    const std::optional<Vec2> from = Touch::ToLocal(gauge, _startPosition), to = Touch::ToLocal(gauge, point);
    const float length = gauge.size[Axis()];
    // On a bar 200 long, a swipe from 50 to 100 gives 0.25, or 0.75 when inverted. A point that
    // can't be converted, or a bar without length, counts as no way at all.
    const float share = from && to && length > 0 ? (*to - *from)[Axis()] / length : 0;
    return IsInverted() ? 1 - share : share;
}

void UISwipe::Follow(float lead) {
    if (IsEnabled()) SetValue(lead + GetValue(Touch::Position()));
}

void UISwipe::OnPress(bool down) {
    if (down) _startPosition = Touch::Position();
    Follow(0);
    if (!down && IsEnabled()) onDragFinished();
}

void UISwipe::OnDrag(Vec2) {
    Follow(0);
}

void UISwipe::PressThumb(bool down) {
    // With the value at 0.6 and a reading of 0.1 the offset is 0.5, so a later reading of 0.3 sets
    // 0.8. The start position is in both readings and cancels out.
    if (down)
        offset = Value() - GetValue(Touch::Position());
    else if (IsEnabled())
        onDragFinished();
}

void UISwipe::OnKey(Key key) {
    if (IsEnabled() && isColliderEnabled()) Slider::OnKey(key);
}
