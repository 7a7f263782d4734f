/*
 * Turns touch messages into calls of the click handlers and into the button's look. Presses,
 * drags, switching and disabling all end in ShowPressed, which first undoes the last sinking and
 * then builds the new state, so these calls may come in any order or repeat.
 */
#include "engine/widgets/Button.h"

#include "engine/base/Service.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Binding.h"

namespace {
constexpr float SINK = 4;

struct ClickEvent {
    Event<const Button&> raised;
};
}  // namespace

DESCRIBE(Button) {
    FIELD(click, sound);
    METHOD(OnClick, OnPress, OnDragStart);
}

void BindClick(const Ref<Node>& node, Handler<const Ref<Node>&> handler) {
    if (node) node->GetOrAdd<Button>()->onClick.Add(std::move(handler));
}

void Button::OnCreate() {
    OwnNode().touchable = true;
    if (!IsEnabled()) ShowPressed(false);

    // A method of the message's own name, on this node, hears the click anyway.
    const Ref<Component> hears = click == "OnClick" ? Binding::FindReceiver(OwnNode(), click) : nullptr;
    // Binding that method here as well would call it twice for one click.
    if (!hears || hears->GetNode() != GetNode()) onClick.Add(Binding::Method<const Ref<Node>&>(*this, click));
}

Event<const Button&>& Button::AnyClick() {
    return Service<ClickEvent>().raised;
}

void Button::OnClick() {
    // A disabled button still takes the touch, so the click ends here unheard.
    if (!IsEnabled()) return;
    // Comes before the button's own handlers, which may change the button.
    AnyClick().RaiseGuarded("click sound", *this);
    onClick.RaiseGuarded("click", Ref(GetNode()));
}

void Button::OnPress(bool down) {
    ShowPressed(down && IsLive());
}

void Button::ShowPressed(bool pressed) {
    if (const auto sprite = OwnNode().Get<Sprite>()) sprite->SetVariant(!IsEnabled() ? "_off" : pressed ? "_down" : "");

    // A child that was given another place meanwhile stays there.
    for (const auto& [child, from] : sunk)
        if (child && child->LocalPosition().y == from - SINK)
            child->SetLocalPosition(child->LocalPosition().WithY(from));
    sunk.clear();
    if (!pressed) return;

    // The sunk children were lifted above, so a second press without a release brings a child at
    // 100 to 96 again, not to 92.
    for (const Ref<Node>& child : OwnNode().ChildrenView()) {
        sunk.push_back({child, child->LocalPosition().y});
        child->SetLocalPosition(child->LocalPosition() - Vec3(0, SINK));
    }
}
