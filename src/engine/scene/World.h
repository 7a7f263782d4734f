#pragma once

#include "engine/base/Service.h"
#include "engine/scene/DelayedCalls.h"
#include "engine/scene/Node.h"
#include "engine/scene/RoutineRunner.h"

// The engine's own bookkeeping behind nodes and the loop: the roots, who gets which callback, what waits to be freed.
class World {
public:
    static World& Get() { return Service<World>(); }
    ~World() { Clear(); }

    // Puts a component that came alive on the lists of its callbacks.
    void Enlist(Component& component);
    uint64_t NextAge() { return ++lastAge; }

    // OnStart for those that still need it, then the callback for all that have it.
    void Call(Component::Callback callback);

    // For the rare callbacks: every live component, in the order of the tree.
    void CallAll(const std::function<void(Component&)>& call);

    void Bury(Node& node);
    void Bury(Component& component);
    void FinishBuried();

    // Destroys every node, persistent or not.
    void Clear();

    // Scratch lists that keep their memory, so that showing and hiding allocates nothing.
    std::vector<Ref<Component>> BorrowList();
    void ReturnList(std::vector<Ref<Component>> list);

    std::vector<Ref<Node>> roots;
    RoutineRunner routines;
    DelayedCalls calls;

private:
    struct CallbackList {
        std::vector<Ref<Component>> components;
        bool sorted = true;
    };
    struct BuriedNode {
        Ref<Node> node;
        Ref<Node> parent;  // children that move out still need their place in the world
    };

    void StartNewcomers();
    void Tidy(Component::Callback callback);

    std::array<CallbackList, Component::CALLBACK_COUNT> lists;
    std::vector<Ref<Component>> newcomers;
    std::vector<BuriedNode> buriedNodes;
    std::vector<Ref<Component>> buriedComponents;
    std::vector<std::vector<Ref<Component>>> spareLists;
    uint64_t lastAge = 0;
};
