#pragma once

#include "engine/scene/Node.h"

// The handlers of a click. Each may take the clicked node or nothing.
class ClickList : public Event<const Ref<Node>&> {
public:
    using Event::Add;
    using Event::Set;

    template <std::invocable F>
    EventToken Add(F function) {
        return Add([function](const Ref<Node>&) mutable { function(); });
    }
    template <std::invocable F>
    EventToken Add(const Object* owner, F function) {
        return Add(owner, [function](const Ref<Node>&) mutable { function(); });
    }
    template <std::invocable F>
    void Set(F function) {
        Clear();
        Add(std::move(function));
    }
};
