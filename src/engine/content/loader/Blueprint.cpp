/*
 * Makes node trees from a compiled plan, which building leaves unchanged, so one plan serves many
 * copies. Build works in three passes: nodes, then components, then the links between them. Plans
 * name each other by index, so the made lists must keep the order of the plans. Build wakes
 * nothing; that is left to its callers.
 */
#include "engine/content/loader/Blueprint.h"

#include "engine/base/Text.h"
#include "engine/content/loader/Fields.h"

namespace {

Ref<Node> MakeNode(const Blueprint::NodePlan& plan, const Ref<Node>& parent) {
    Ref<Node> made = Node::Create(plan.name, parent);
    Node& node = *made;
    node.placement = plan.placement;
    node.pivot = plan.pivot;
    node.alpha = plan.alpha;
    node.depth = plan.depth;
    node.touchable = plan.touchable;
    node.touchSize = plan.touchSize;
    node.SetLayer(plan.layer);
    node.SetLocalPosition({0, 0, plan.z});
    node.SetLocalRotation(plan.turn);
    node.SetLocalScale(plan.scale);
    node.SetActive(plan.active);
    return made;
}

// Copies only the fields in the plan's written list, so the others keep what the class itself
// gives them.
Ref<Component> MakeComponent(const Blueprint::ComponentPlan& plan) {
    Component& prototype = *plan.prototype;
    Ref<Component> made = prototype.Type().make();
    for (const auto [listedBy, field] : plan.written)
        Fields::Copy(*field->type, field->In(listedBy->address(*made)), field->In(listedBy->address(prototype)));
    return made;
}

void ListFlaws(Component& component, const std::string& place, std::vector<std::string>& flaws) {
    const std::string& name = component.Type().name;
    for (const std::string& field : Fields::Unbound(component))
        flaws.push_back(Text::Format("{0}: nothing is bound to {1}.{2}", place, name, field));
}

}  // namespace

const FieldType& Blueprint::Slot::Type() const {
    const FieldType& type = *steps.back().field->type;
    return type.kind == FieldType::LIST ? *type.element : type;
}

void* Blueprint::Slot::In(Component& owner) const {
    void* at = listedBy->address(owner);
    // For the steps (rows, 2) and (icon, 0), with rows a list of records, this goes to rows, on to
    // its entry 2, opens that record and finds icon in it. The entry number counts for lists
    // alone.
    for (const auto [field, entry] : steps) {
        const FieldType* type = field->type;
        at = field->In(at);
        if (type->kind == FieldType::LIST) at = type->entry(at, entry);
        if (type->kind == FieldType::LIST) type = type->element;
        if (type->kind == FieldType::RECORD_OF_FIELDS) at = type->open(at, true);
    }
    return at;
}

Ref<Node> Blueprint::Build(const Ref<Node>& parent, std::vector<std::string>* flaws) const {
    std::vector<Ref<Node>> madeNodes;
    madeNodes.reserve(nodes.size());
    for (const NodePlan& plan : nodes) {
        // Only nodes made so far can be looked up, so a plan's parent must stand before it, and
        // the node its placement refers to no later than itself.
        madeNodes.push_back(MakeNode(plan, plan.parent < 0 ? parent : madeNodes[plan.parent]));
        if (plan.of >= 0) madeNodes.back()->placement.of = madeNodes[plan.of];
    }

    std::vector<Ref<Component>> madeComponents;
    madeComponents.reserve(components.size());
    for (const ComponentPlan& plan : components) {
        madeComponents.push_back(MakeComponent(plan));
        madeNodes[plan.node]->Attach(madeComponents.back());
    }

    // Links wait until all components are attached, as a target may sit on a later node. When none
    // fits, the field stays as it was.
    for (const auto& [slot, node, place] : links)
        if (Object* target = slot.Type().find(*madeNodes[node]))
            slot.Type().relink(slot.In(*madeComponents[slot.component]), target);
        else if (flaws)
            flaws->push_back(Text::Format("{0}: \"{1}\" has no component of the type that {2}.{3} wants", place,
                                          nodes[node].name, slot.listedBy->name, slot.steps.back().field->name));

    if (flaws) {
        flaws->insert(flaws->end(), doubleIds.begin(), doubleIds.end());
        // Comes after linking, so that fields bound by a link are not listed as unbound.
        for (size_t i = 0; i < components.size(); ++i) ListFlaws(*madeComponents[i], components[i].place, *flaws);
    }
    return madeNodes.front();
}
