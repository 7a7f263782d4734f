/*
 * Tracks which components get which callback and holds destroyed nodes and components until they
 * can be finished. Enlist enters a component in the lists; Call then starts the newcomers, tidies
 * the list of that callback and runs it. What is buried stays referenced until FinishBuried, and
 * Clear takes the whole world down through the same steps.
 */
#include "engine/scene/World.h"

void World::Enlist(Component& component) {
    if (!component.started) newcomers.emplace_back(&component);
    for (int callback = 0; callback < Component::CALLBACK_COUNT; ++callback) {
        // Skips lists that the component is still on. With callbacks 0110 and listed 0010, just
        // list 2 gains an entry; Tidy clears the bit when it drops one.
        if (!((component.callbacks & ~component.listed) >> callback & 1)) continue;
        lists[callback].components.emplace_back(&component);
        lists[callback].sorted = false;
    }
    component.listed = component.callbacks;
}

void World::StartNewcomers() {
    // The size is read anew each time, so components enlisted by an OnStart start in this pass
    // too. The Ref is a copy because the vector may move its elements.
    for (size_t i = 0; i < newcomers.size(); ++i) {
        const Ref<Component> component = newcomers[i];
        // The flag is set before the call, so a component listed twice starts once. One that is
        // not live is passed over and enters again with its next Enlist.
        if (component && component->live && !std::exchange(component->started, true))
            Guard(component->Type().name, [&] { component->OnStart(); });
    }
    newcomers.clear();
}

// Drops those that are no longer live and puts the rest in order.
void World::Tidy(Component::Callback callback) {
    CallbackList& list = lists[callback];
    std::erase_if(list.components, [&](const Ref<Component>& ref) {
        Component& component = *ref.GetEvenDestroyed();
        if (!component.IsLive()) component.listed &= ~(1 << callback);
        return !component.IsLive();
    });
    // Dropping entries keeps the order, so sorting is needed just after an addition. Age settles
    // equal CallbackOrder values.
    if (std::exchange(list.sorted, true)) return;
    std::ranges::sort(list.components, {}, [](const Ref<Component>& component) {
        return std::pair(component->CallbackOrder(), component->age);
    });
}

void World::Call(Component::Callback callback) {
    // Indexed by the callback's number, so the order must match Component::Callback.
    static constexpr void (Component::*METHODS[])() = {&Component::OnPhysics, &Component::OnFrame,
                                                       &Component::OnAnimate, &Component::OnLateFrame};
    StartNewcomers();
    Tidy(callback);
    const std::vector<Ref<Component>>& components = lists[callback].components;
    // Components enlisted during the pass are appended behind count and get their first call next
    // time.
    for (size_t i = 0, count = components.size(); i < count; ++i) {
        Component& component = *components[i].GetEvenDestroyed();
        // An earlier callback in this pass may have switched this one off.
        if (!component.IsLive()) continue;
        try {
            (component.*METHODS[callback])();
        } catch (const std::exception& error) {
            ReportException(component.Type().name, error);
        }
    }
}

void World::CallAll(const std::function<void(Component&)>& call) {
    // Gathered before the first call, since a call may change the tree; each is checked again when
    // its turn comes.
    std::vector<Ref<Component>> all;
    for (const Ref<Node>& root : roots)
        for (Ref<Component>& component : root->GetAllBelow<Component>(Node::SHOWN_ONLY))
            all.push_back(std::move(component));
    for (const Ref<Component>& component : all)
        if (component && component->live) Guard(component->Type().name, [&] { call(*component); });
}

void World::Bury(Node& node) {
    buriedNodes.push_back({&node, node.parent});
}

void World::Bury(Component& component) {
    buriedComponents.emplace_back(&component);
}

void World::FinishBuried() {
    // Finish may bury more, so rounds go on until both lists are empty, components ahead of nodes
    // in each.
    while (!buriedNodes.empty() || !buriedComponents.empty()) {
        for (const Ref<Component>& component : std::exchange(buriedComponents, {}))
            component.GetEvenDestroyed()->Finish();
        for (const BuriedNode& buried : std::exchange(buriedNodes, {})) buried.node.GetEvenDestroyed()->Finish();
    }
}

void World::Clear() {
    // Finishing and stopping routines run code that may create new roots, so everything repeats
    // until none are left.
    do {
        // As in a change of scene: what is about to end is switched off while the persistent nodes still work.
        for (const bool persistent : {false, true})
            for (const Ref<Node>& root : std::vector(roots))
                if (root && root->persistent == persistent) root->SetActive(false);
        while (!roots.empty()) roots.back()->Destroy();
        FinishBuried();
        routines.StopAll();
    } while (!roots.empty());
    lists = {};
    newcomers.clear();
}

std::vector<Ref<Component>> World::BorrowList() {
    if (spareLists.empty()) return {};
    std::vector<Ref<Component>> list = std::move(spareLists.back());
    spareLists.pop_back();
    return list;
}

void World::ReturnList(std::vector<Ref<Component>> list) {
    // Lets go of the components but keeps the memory for the next BorrowList.
    list.clear();
    spareLists.push_back(std::move(list));
}
