#include "engine/widgets/Listener.h"

#include "engine/widgets/Binding.h"

DESCRIBE(Listener) {
    FIELD(click);
    FIELD(press);
    FIELD(drag);
    FIELD(hover);
    METHOD(OnClick);
    METHOD(OnDoubleClick);
    METHOD(OnSubmit);
    METHOD(OnPress);
    METHOD(OnHover);
    METHOD(OnSelect);
    METHOD(OnTooltip);
    METHOD(OnDragStart);
    METHOD(OnDragEnd);
    METHOD(OnDragOver);
    METHOD(OnDragOut);
    METHOD(OnDrag);
    METHOD(OnDrop);
    METHOD(OnScroll);
    METHOD(OnKey);
}

void Listener::OnCreate() {
    using Sender = const Ref<Node>&;
    OwnNode().touchable = true;
    onClick = Binding::Method<Sender>(*this, click);
    onPress = Binding::Method<Sender, bool>(*this, press);
    onDrag = Binding::Method<Sender, Vec2>(*this, drag);
    onHover = Binding::Method<Sender, bool>(*this, hover);
}

void Listener::Clear() {
    onClick = onDoubleClick = onSubmit = onDragStart = onDragEnd = onDragOver = onDragOut = nullptr;
    onPress = onHover = onSelect = onTooltip = nullptr;
    onDrag = nullptr;
    onDrop = nullptr;
    onScroll = nullptr;
    onKey = nullptr;
}
