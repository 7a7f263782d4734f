/*
 * Makes a live copy of a node tree with its components. The first pass makes the objects and notes
 * in `copies` which one stands for which original; the second fills the components' fields and
 * leads links inside the tree to the copies. Instantiate wakes the result last, when its fields
 * are filled and its parent is set.
 */
#include <unordered_map>

#include "engine/content/Template.h"
#include "engine/content/loader/Fields.h"

namespace {

// Copies a tree in two passes, so that links can lead to nodes that come later.
class LiveCopy {
public:
    Ref<Node> CopyTree(const Node& original) {
        const Ref<Node> copy = CopyNode(original, nullptr);
        const Fields::LinkMap links = [this](Object* target) {
            const auto found = copies.find(target);
            // A target outside the tree has no copy, so the original and the copy share it.
            return found == copies.end() ? target : found->second;
        };
        for (const auto& [from, to] : components)
            for (const TypeInfo* type = &from->Type(); type; type = type->base)
                for (const FieldInfo& field : type->fields)
                    Fields::Copy(*field.type, field.In(type->address(*to)), field.In(type->address(*from)), &links);
        return copy;
    }

private:
    Ref<Node> CopyNode(const Node& original, const Ref<Node>& parent) {
        const Ref<Node> copy = Node::Create(original.Name(), parent);
        // Noted before the children are visited, so that they can already find this node.
        copies[&original] = copy.Get();
        copy->SetActive(original.IsActive());
        copy->SetLayer(original.OwnLayer());
        copy->SetLocalPosition(original.LocalPosition());
        copy->SetLocalRotation(original.LocalRotation());
        copy->SetLocalScale(original.LocalScale());
        copy->placement = original.placement;
        // The second pass covers components alone, so this link of the node is redirected here,
        // among the objects copied so far.
        if (const auto sibling = copies.find(original.placement.of.Get()); sibling != copies.end())
            copy->placement.of = static_cast<Node*>(sibling->second);
        copy->size = original.size;
        copy->pivot = original.pivot;
        copy->alpha = original.alpha;
        copy->depth = original.depth;
        copy->touchable = original.touchable;
        copy->touchSize = original.touchSize;

        for (const Ref<Component>& component : original.Components()) {
            // A component whose type has no `make` is left out, and links to it keep leading to
            // the original.
            if (!component->Type().make) continue;
            const Ref<Component> made = component->Type().make();
            copy->Attach(made);
            copies[component.Get()] = made.Get();
            components.emplace_back(component, made);
        }
        for (const Ref<Node>& child : original.ChildrenView()) CopyNode(*child, copy);
        return copy;
    }

    // Nodes and components share this map. Its pointers own nothing; the tree being built keeps
    // the copies alive.
    std::unordered_map<const Object*, Object*> copies;
    std::vector<std::pair<Ref<Component>, Ref<Component>>> components;
};

}  // namespace

Ref<Node> Instantiate(const Ref<Node>& original, const Ref<Node>& parent) {
    const Ref<Node> copy = LiveCopy().CopyTree(*original);
    copy->SetParent(parent);
    copy->Wake();
    return copy;
}
