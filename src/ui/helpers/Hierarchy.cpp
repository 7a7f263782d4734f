/*
 * Hangs nodes into screens and indexes them by name. GetAllChild walks the tree depth first and
 * fills one map, so of two nodes with the same name the one met first is kept. The other helpers
 * attach a child, change layers or reach a node's click handlers.
 */
#include "ui/helpers/Hierarchy.h"

#include "engine/base/Text.h"
#include "engine/widgets/Button.h"

namespace Util {

namespace {

bool IsAddressed(std::string_view name) {
    return Text::Contains(name, "LB") || Text::Contains(name, "GO") || Text::Contains(name, "SP");
}

void CollectChildren(const Node& parent, App::UI::NodeMap& map) {
    for (const Ref<Node>& child : parent.ChildrenView()) {
        if (IsAddressed(child->Name())) {
            // Leaves before the recursion below, so the children of a repeated name are not
            // visited either.
            if (map.Contains(child->Name())) continue;
            map.Add(child->Name(), App::UI::VantorNode(child));
        }
        // Also reached for a node whose name does not qualify: it gets no entry, but its children
        // may.
        CollectChildren(*child, map);
    }
}

}  // namespace

Ref<Node> SetChild(const Ref<Node>& parent, const Ref<Node>& child, std::optional<Layer> layer) {
    if (!parent || !child) return child;
    child->SetParent(parent);
    child->ResetLocal();
    child->SetLayer(layer);
    // Off and then on, so the child goes through activation again and ends up active even if it
    // came in switched off.
    child->SetActive(false);
    child->SetActive(true);
    return child;
}

App::UI::NodeMap GetAllChild(const Ref<Node>& root) {
    App::UI::NodeMap map;
    CollectChildren(*root, map);
    return map;
}

void ChangeLayersRecursively(const Ref<Node>& root, std::string_view layerName) {
    root->SetLayer(layerName);
    for (const Ref<Node>& node : root->Descendants()) node->SetLayer(layerName);
}

ClickList& Clicks(const Ref<Node>& node) {
    return node->GetOrAdd<Button>()->onClick;
}

}  // namespace Util
