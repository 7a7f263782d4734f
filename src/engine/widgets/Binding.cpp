/*
 * Looks up names against the living tree: plain ones below the node, "@" paths and methods from
 * the node upward, the nearest match first. Without a match the answer is null.
 */
#include "engine/widgets/Binding.h"

#include "engine/widgets/Button.h"
#include "engine/widgets/Listener.h"

Ref<Node> Binding::FindPart(Node& node, std::string_view name) {
    if (!name.starts_with('@')) return node.FindBelow(name);
    name.remove_prefix(1);
    for (Ref<Node> above = &node; above; above = above->Parent())
        if (const Ref<Node> found = above->FindPath(name)) return found;
    return nullptr;
}

// Button lists OnClick itself; if it counted, a button whose click names "OnClick" would find
// itself and raise its own click without end.
Ref<Component> Binding::FindReceiver(Node& node, std::string_view method) {
    for (Ref<Node> above = &node; above; above = above->Parent())
        for (const Ref<Component>& component : above->Components())
            if (component->Type().FindMethod(method) && !component.As<Button>() && !component.As<Listener>())
                return component;
    return nullptr;
}
