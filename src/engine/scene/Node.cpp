/*
 * Keeps the tree of nodes: making, moving, showing, searching and taking it apart. A node is held
 * by its parent's children or by the roots of World, while the pointer back to the parent is bare.
 * Showing and hiding first set the flags of the whole subtree and collect the components
 * concerned, and only then call them, since callbacks may change the tree. Destroy takes a node
 * out of its list and hands it to World; Finish ends the components below it and clears the links.
 */
#include "engine/scene/Node.h"

#include "engine/base/Numbers.h"
#include "engine/scene/World.h"

Ref<Node> Node::Create(std::string name, const Ref<Node>& parent) {
    const Ref<Node> node = Ref<Node>::Adopt(new Node());
    node->name = std::move(name);
    node->parent = parent.Get();
    // Set directly, as a new node is active and has no components to tell.
    node->activeInHierarchy = !parent || parent->activeInHierarchy;
    // Siblings picks the list by `parent`, so that must be set before.
    node->Siblings().push_back(node);
    return node;
}

Ref<Node> Node::FindAnywhere(std::string_view name) {
    for (const Ref<Node>& root : Roots())
        if (const Ref<Node> found = root->name == name ? root : root->FindBelow(name)) return found;
    return nullptr;
}

std::span<const Ref<Node>> Node::Roots() {
    return World::Get().roots;
}

void Node::Destroy() {
    if (IsDestroyed()) return;
    // Comes before the erase below, since the list may hold the last Ref to this node.
    World::Get().Bury(*this);
    MarkDestroyed();
    std::erase(Siblings(), this);
    // All are marked before the first routine is stopped, so whatever runs then finds none of them
    // alive. From here on a plain Ref reads as empty, hence GetEvenDestroyed.
    for (const Ref<Component>& component : components) component->MarkDestroyed();
    for (size_t i = 0; i < components.size(); ++i) components[i].GetEvenDestroyed()->StopRoutines();
}

void Node::DestroyNow() {
    // Does nothing on a node already destroyed, but Finish still runs then. Finish clears the
    // lists it walks, so running it again finds nothing to end.
    Destroy();
    Finish();
}

// Each Destroy erases the child from `children`, which is what lets the loop end.
void Node::DestroyChildren() {
    while (!children.empty()) children.back()->Destroy();
}

void Node::EndLives() {
    EndLife();
    for (const Ref<Component>& component : components) component.GetEvenDestroyed()->EndLife();
}

// Everything is switched off while all of it is still alive, then ended, then taken apart.
void Node::Finish() {
    std::vector<Ref<Component>> ending;
    activeInHierarchy = active = false;
    ending = components;
    // The parent's flag is already off, so this turns off every shown node below and adds its
    // components. Subtrees that were hidden before add nothing.
    for (const Ref<Node>& child : children) child->SpreadActive(ending);
    for (const Ref<Component>& ref : ending) {
        Component& component = *ref.GetEvenDestroyed();
        // An earlier callback may have moved this component's node out of the tree; then it lives
        // on.
        if (!component.OwnNode().IsBelow(*this)) continue;
        component.StopRoutines();
        component.Disable();
    }

    // OnDestroy may still add to what is ending.
    for (bool more = true; std::exchange(more, false);) {
        // Each pass takes the components not yet finished, and the first pass that finds none ends
        // the loop. A component must therefore count as `finished` after its Finish, or it would
        // be collected again and again.
        ending.clear();
        VisitComponents(HIDDEN_TOO, [&](const Ref<Component>& component) {
            if (!component.GetEvenDestroyed()->finished) ending.push_back(component);
            return true;
        });
        for (const Ref<Component>& ref : ending) {
            more = true;
            if (Component& component = *ref.GetEvenDestroyed(); component.OwnNode().IsBelow(*this)) component.Finish();
        }
    }

    // These Refs keep every node alive while the children lists that held them are cleared.
    // Parents are reset because a node still held from outside would otherwise point to a freed
    // one.
    std::vector<Ref<Node>> all{this};
    AppendDescendants(all);
    for (const Ref<Node>& ref : all) {
        Node& node = *ref.GetEvenDestroyed();
        node.MarkDestroyed();
        node.parent = nullptr;
        node.children.clear();
        node.components.clear();
    }
}

std::string Node::Path() const {
    return parent ? parent->Path() + "/" + name : name;
}

void Node::SetActive(bool on) {
    if (std::exchange(active, on) != on) RefreshActive();
}

// All flags are right before the first component hears of it.
void Node::RefreshActive() {
    std::vector<Ref<Component>> touched = World::Get().BorrowList();
    SpreadActive(touched);
    // An earlier Refresh may have destroyed a later component of the list.
    for (const Ref<Component>& component : touched)
        if (component) component->Refresh();
    World::Get().ReturnList(std::move(touched));
}

void Node::SpreadActive(std::vector<Ref<Component>>& touched) {
    const bool shown = active && (!parent || parent->activeInHierarchy);
    // Everything below depends on this flag alone, so where it does not change the walk can stop.
    // Hiding a node with a shown child and an inactive one touches the node and the shown child;
    // the inactive child was off already.
    if (std::exchange(activeInHierarchy, shown) == shown) return;
    touched.insert(touched.end(), components.begin(), components.end());
    for (const Ref<Node>& child : children) child->SpreadActive(touched);
}

Layer Node::GetLayer() const {
    return layer ? *layer : parent ? parent->GetLayer() : Layer();
}

std::vector<Ref<Node>>& Node::Siblings() const {
    return parent ? parent->children : World::Get().roots;
}

void Node::SetParent(const Ref<Node>& newParent, Keep keep) {
    // Given its present parent, the node keeps its place among its siblings.
    if (IsDestroyed() || newParent.Get() == parent) return;
    // A loop in the tree would leave the walks up and down without an end.
    if (newParent && newParent->IsBelow(*this)) throw GameError(name + " cannot hang below itself");

    // Keeps the node alive between leaving the old list and entering the new one.
    const Ref<Node> self(this);
    // Copied before the parent changes, because WorldTransform returns a reference to a cache that
    // is about to be renewed.
    const Affine before = WorldTransform();
    const Vec3 positionBefore = WorldPosition();
    const Vec3 scaleBefore = WorldScale();

    std::erase(Siblings(), this);
    parent = newParent.Get();
    placement.given.reset();
    Siblings().push_back(self);
    MarkMoved();
    if (keep == KEEP_WORLD) KeepWorldPlacement(before, positionBefore, scaleBefore);
    // Comes last, so that callbacks see the node in its new place.
    RefreshActive();
}

bool Node::IsBelow(const Node& other) const {
    return this == &other || (parent && parent->IsBelow(other));
}

Ref<Node> Node::ChildAt(int index) const {
    return index >= 0 && index < ChildCount() ? children[index] : nullptr;
}

std::vector<Ref<Node>> Node::Descendants() const {
    std::vector<Ref<Node>> all;
    AppendDescendants(all);
    return all;
}

void Node::AppendDescendants(std::vector<Ref<Node>>& all) const {
    for (const Ref<Node>& child : children) {
        all.push_back(child);
        child->AppendDescendants(all);
    }
}

Ref<Node> Node::FindChild(std::string_view childName) const {
    for (const Ref<Node>& child : children)
        if (child->name == childName) return child;
    return nullptr;
}

Ref<Node> Node::FindPath(std::string_view path) const {
    const size_t slash = path.find('/');
    const Ref<Node> child = FindChild(path.substr(0, slash));
    // "Shop/List/Row" finds the child "Shop" and goes on there with "List/Row". Only the first
    // child of each name is tried, even if a second one would have the rest of the path.
    return child && slash != path.npos ? child->FindPath(path.substr(slash + 1)) : child;
}

// A child's whole subtree comes before the next child, so a deep match in the first beats the
// second child itself.
Ref<Node> Node::FindBelow(std::string_view descendantName) const {
    for (const Ref<Node>& child : children)
        if (const Ref<Node> found = child->name == descendantName ? child : child->FindBelow(descendantName))
            return found;
    return nullptr;
}

// A node no longer in the list, as after Destroy, gets the length of the list.
int Node::SiblingIndex() const {
    const std::vector<Ref<Node>>& siblings = Siblings();
    return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Node::SetSiblingIndex(int index) {
    const Ref<Node> self(this);
    std::vector<Ref<Node>>& siblings = Siblings();
    // The index counts in the list without this node: in A B C, moving A to 1 gives B A C. A
    // destroyed node is not in the list and is not put back.
    if (std::erase(siblings, this))
        siblings.insert(siblings.begin() + Clamp(index, 0, static_cast<int>(siblings.size())), self);
}

void Node::Attach(const Ref<Component>& component) {
    if (IsDestroyed()) throw NullError(name + " was destroyed");
    component->node = this;
    components.push_back(component);
}

void Node::AddNow(const Ref<Component>& component) {
    Attach(component);
    component->Create();
    // OnCreate may have destroyed the component.
    if (component) component->Refresh();
}

void Node::Wake() {
    const Ref<Node> self(this);
    WakeAll({&self, 1});
}

void Node::WakeAll(std::span<const Ref<Node>> trees) {
    // Collected before anything is called, since OnCreate may change the tree being walked.
    std::vector<Ref<Component>> sleeping = World::Get().BorrowList();
    for (const Ref<Node>& tree : trees)
        tree->VisitComponents(HIDDEN_TOO, [&](const Ref<Component>& component) {
            if (component && !component->created) sleeping.push_back(component);
            return true;
        });
    // What hangs below a node that destroyed itself meanwhile sleeps on.
    const auto stands = [](const Ref<Component>& component) {
        if (!component) return false;
        // Destroy marks only the node itself and its components, so what hangs below still reads
        // as alive and the parents must be asked.
        for (const Node* node = &component->OwnNode(); node; node = node->parent)
            if (node->IsDestroyed()) return false;
        return true;
    };
    for (const Ref<Component>& component : sleeping)
        if (stands(component)) component->Create();
    // A second round, so that every OnCreate of the batch has run before the first OnEnable. The
    // check is repeated because the first round may have destroyed something.
    for (const Ref<Component>& component : sleeping)
        if (stands(component)) component->Refresh();
    World::Get().ReturnList(std::move(sleeping));
}

Component* Node::Find(Test test) const {
    for (const Ref<Component>& component : components)
        if (component && test(component.Get())) return component.Get();
    return nullptr;
}

Component* Node::FindAbove(Test test) const {
    Component* found = Find(test);
    return found || !parent ? found : parent->FindAbove(test);
}

Component* Node::FindBelow(Test test, Search search) const {
    Component* found = nullptr;
    VisitComponents(search, [&](const Ref<Component>& component) {
        if (component && test(component.Get())) found = component.Get();
        return !found;
    });
    return found;
}

// False means stop and is passed all the way up. The lists are walked in place, so `goOn` must not
// add or remove components or children.
bool Node::VisitComponents(Search search, const std::function<bool(const Ref<Component>&)>& goOn) const {
    // A hidden node is skipped with true, so that the search goes on with its siblings.
    if (search == SHOWN_ONLY && !activeInHierarchy) return true;
    for (const Ref<Component>& component : components)
        if (!goOn(component)) return false;
    for (const Ref<Node>& child : children)
        if (!child->VisitComponents(search, goOn)) return false;
    return true;
}

bool Node::Send(std::string_view method, const Args& arguments) {
    bool received = false;
    // Walks a copy, as the called method may add components to this node.
    for (const Ref<Component>& component : std::vector(components))
        if (component && component->CallByName(method, arguments)) received = true;
    return received;
}

Ref<Component> Node::FindReceiver(std::string_view method) const {
    for (const Ref<Component>& component : components)
        if (component && component->Type().FindMethod(method)) return component;
    return parent ? parent->FindReceiver(method) : nullptr;
}
