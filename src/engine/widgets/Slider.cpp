/*
 * Maps between a value and a place on a track that is the box less the thumb's length. PlaceThumb
 * goes from value to place, ValueAt from a screen point to value. Touches and keys end in
 * SetValue, which clamps, redraws and raises `onChange`.
 */
#include "engine/widgets/Slider.h"

#include "engine/draw/Sprite.h"
#include "engine/widgets/Binding.h"
#include "engine/widgets/Touch.h"

namespace {
constexpr float KEY_STEP = 0.125f;

// By Flow.
constexpr Sprite::FillFrom FILL_FROM[] = {Sprite::FillFrom::LEFT, Sprite::FillFrom::TOP, Sprite::FillFrom::RIGHT,
                                          Sprite::FillFrom::BOTTOM};
}  // namespace

DESCRIBE(Slider) {
    FIELD(thumb, change, flow);
    METHOD(OnPress, OnDrag, OnKey);
}

void Slider::OnCreate() {
    OwnNode().touchable = true;
    // Must be found before Progress::OnCreate, whose Redraw already places the thumb.
    thumbNode = Binding::FindPart(OwnNode(), thumb);
    Progress::OnCreate();
    onChange.Add(Binding::Method<>(*this, change));
}

void Slider::OnDestroy() {
    Progress::OnDestroy();
    onDragFinished.Clear();
    thumbNode = nullptr;
}

void Slider::Redraw() {
    Progress::Redraw();
    // A bar that grows to the right keeps the side set on its sprite. FILL_FROM must follow the
    // order of Flow.
    if (flow != Flow::RIGHT && Foreground()) Foreground()->from = FILL_FROM[static_cast<int>(flow)];
    PlaceThumb();
}

float Slider::ThumbLength() const {
    return thumbNode ? thumbNode->size[Axis()] : 0;
}

void Slider::PlaceThumb() {
    if (!thumbNode) return;
    const Rect box = OwnNode().Box();
    // In a box of 200 a thumb of 20 at 0.25 starts 45 from the low edge, or 135 if inverted.
    const float way = (box.Size()[Axis()] - ThumbLength()) * (IsInverted() ? 1 - Value() : Value());
    Vec2 position = thumbNode->LocalPosition().XY();
    position[Axis()] = box.min[Axis()] + way - thumbNode->Box().min[Axis()];
    Layout::SetRestPosition(*thumbNode, position);
}

float Slider::ValueAt(Vec2 point) const {
    const std::optional<Vec2> local = Touch::ToLocal(OwnNode(), point);
    const Rect box = OwnNode().Box();
    const float track = box.Size()[Axis()] - ThumbLength();
    // Without a point or room to move, the value stays as it is.
    if (!local || track <= 0) return Value();
    // The point stands for the thumb's middle: 55 in the example of PlaceThumb gives 45 / 180 =
    // 0.25. The result may lie outside 0 to 1.
    const float share = ((*local)[Axis()] - box.min[Axis()] - ThumbLength() / 2) / track;
    return IsInverted() ? 1 - share : share;
}

void Slider::OnPress(bool down) {
    if (!IsEnabled()) return;
    if (!down) return onDragFinished();
    const std::optional<Vec2> onThumb = thumbNode ? Touch::ToLocal(*thumbNode, Touch::Position()) : std::nullopt;
    if (onThumb && thumbNode->Box().Contains(*onThumb)) {
        // Keeps the thumb from jumping under the finger: at 0.5, taken where 0.53 would be, the
        // grip is -0.03 and each drag adds it.
        grip = Value() - ValueAt(Touch::Position());
    } else {
        grip = 0;
        SetValue(ValueAt(Touch::Position()));
    }
}

void Slider::OnDrag(Vec2) {
    SetValue(ValueAt(Touch::Position()) + grip);
}

void Slider::OnKey(Key key) {
    const Key more = IsHorizontal() ? Key::RIGHT : Key::UP, less = IsHorizontal() ? Key::LEFT : Key::DOWN;
    // The keys follow the screen, not the value: if it grows downward, UP lowers it.
    if (key == more || key == less) SetValue(Value() + ((key == more) != IsInverted() ? KEY_STEP : -KEY_STEP));
}
