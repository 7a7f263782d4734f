#pragma once

#include "engine/base/NamedEnum.h"
#include "engine/widgets/Slider.h"

// How a template of the older form gives the way of a swipe bar; `Upgraded` leaves that to `flow`.
NAMED_ENUM(SwipeDirection, Horizontal, Vertical, Upgraded);

// A slider whose value is the length of a swipe, wherever on the bar that began.
class UISwipe : public Slider {
    COMPONENT(UISwipe, Slider)
    using Direction = SwipeDirection;

    // The way from where the background was pressed to a screen point, as a share of the foreground.
    float GetValue(Vec2 point) const;
    float sliderValue() const { return Value(); }
    void SetSliderValue(float value) { SetValue(value); }
    bool inverted() const { return IsInverted(); }
    bool isColliderEnabled() const { return OwnNode().touchable; }

    void OnPress(bool down) override;
    void OnDrag(Vec2 delta) override;
    void OnKey(Key key) override;

private:
    void OnCreate() override;
    void Upgrade();
    void PressThumb(bool down);
    void Follow(float lead);

    Ref<Sprite> foregroundWidget;
    Ref<Node> backgroundWidget;
    Ref<Sprite> foreground;  // this and the next three: the older form
    float rawValue = 1;
    Direction direction = Direction::Upgraded;
    bool mInverted = false;

    Vec2 _startPosition;
    float offset = 0;  // of the value from the swipe, while the thumb is held
};
