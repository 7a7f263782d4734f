/*
 * Turns events on a node into calls of handlers. On creation the four described names are bound as
 * methods to their slots, the other slots are left to code, and Clear empties the whole set.
 */
#include "engine/widgets/Listener.h"

#include "engine/widgets/Binding.h"

DESCRIBE(Listener) {
    FIELD(click, press, drag, hover);
    METHOD(OnClick, OnDoubleClick, OnSubmit, OnPress, OnHover, OnSelect, OnTooltip, OnDragStart, OnDragEnd, OnDragOver,
           OnDragOut, OnDrag, OnDrop, OnScroll, OnKey);
}

void Listener::OnCreate() {
    using Sender = const Ref<Node>&;
    OwnNode().touchable = true;
    // These four assignments replace any handler set earlier.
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
