#pragma once

#include "engine/widgets/Listener.h"

// A listener that does not swallow what it hears: each event also goes to the touch box right beneath it. For a clear
// sheet over other things, which takes the finger's way and leaves them their taps.
class UIEventListenerExtend : public Listener {
    COMPONENT(UIEventListenerExtend, Listener)

    // What lies beneath a node at the pointer, or none.
    static Ref<Node> NextWidget(const Ref<Node>& currentWidget);

    // Answers who got it.
    static Ref<Node> SendMsgToNextWidget(const Ref<Node>& currentWidget, std::string_view message,
                                         const Args& arguments = {});

    bool passThrough = true;

private:
    template <class... A>
    void Tell(const Slot<A...>& slot, std::string_view message, A... arguments) {
        slot(GetNode(), arguments...);
        if (passThrough) SendMsgToNextWidget(GetNode(), message, {arguments...});
    }

    void OnClick() { Tell(onClick, "OnClick"); }
    void OnDoubleClick() { Tell(onDoubleClick, "OnDoubleClick"); }
    void OnSubmit() { Tell(onSubmit, "OnSubmit"); }
    void OnPress(bool down) { Tell(onPress, "OnPress", down); }
    void OnSelect(bool selected) { Tell(onSelect, "OnSelect", selected); }
    void OnTooltip(bool show) { Tell(onTooltip, "OnTooltip", show); }
    void OnDragStart() { Tell(onDragStart, "OnDragStart"); }
    void OnDragEnd() { Tell(onDragEnd, "OnDragEnd"); }
    void OnDragOver() { Tell(onDragOver, "OnDragOver"); }
    void OnDragOut() { Tell(onDragOut, "OnDragOut"); }
    void OnDrag(Vec2 delta) { Tell(onDrag, "OnDrag", delta); }
    void OnDrop(Ref<Node> dropped) { Tell<const Ref<Node>&>(onDrop, "OnDrop", dropped); }
    void OnScroll(float steps) { Tell(onScroll, "OnScroll", steps); }
    void OnKey(Key key) { Tell(onKey, "OnKey", key); }
};
