/*
 * Finds the touch box right beneath a given one at the pointer and sends it a message by name. The
 * event methods call this after their own slot has run.
 */
#include "ui/widgets/UIEventListenerExtend.h"

#include "engine/widgets/Touch.h"

DESCRIBE(UIEventListenerExtend) {
    FIELD(passThrough);
    METHOD(OnClick, OnDoubleClick, OnSubmit, OnPress, OnSelect, OnTooltip, OnDragStart, OnDragEnd, OnDragOver,
           OnDragOut, OnDrag, OnDrop, OnScroll, OnKey);
}

Ref<Node> UIEventListenerExtend::NextWidget(const Ref<Node>& currentWidget) {
    const std::vector<Ref<Node>> hits = Touch::AllAt(Touch::Position());
    const auto current = std::ranges::find(hits, currentWidget);
    // Needs the given node to be among the hits; if the pointer is not over it, or nothing lies
    // beneath, there is no next one.
    return current == hits.end() || current + 1 == hits.end() ? nullptr : current[1];
}

Ref<Node> UIEventListenerExtend::SendMsgToNextWidget(const Ref<Node>& currentWidget, std::string_view message,
                                                     const Args& arguments) {
    const Ref<Node> next = NextWidget(currentWidget);
    Touch::Send(next, message, arguments);
    return next;
}
