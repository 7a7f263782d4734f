#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Placement.h"

// One thing in the tree that is everything on screen: a name, a place, a box, children and components.
// Look-ups find hidden nodes too, never destroyed ones, and answer an empty Ref where there is none.
class Node final : public Object {
public:
    // What a change of parent keeps, and whether a search for components enters hidden nodes.
    enum Keep { KEEP_LOCAL, KEEP_WORLD };
    enum Search { HIDDEN_TOO, SHOWN_ONLY };

    // An empty node, last child of the parent or else a root of the scene.
    static Ref<Node> Create(std::string name, const Ref<Node>& parent = nullptr);

    // The first of that name anywhere, depth first.
    static Ref<Node> FindAnywhere(std::string_view name);

    // The nodes without a parent. A view, like ChildrenView.
    static std::span<const Ref<Node>> Roots();

    // The node and its components read as none at once and leave every look-up. What hangs below lives until the end
    // of the frame, when all that was not moved elsewhere gets OnDisable and OnDestroy.
    void Destroy();

    // The same without waiting; not from a callback of what is destroyed.
    void DestroyNow();
    void DestroyChildren();

    // Ends the leases on this node and its components, as a pool does on taking it back.
    void EndLives();

    const std::string& Name() const { return name; }
    void SetName(std::string value) { name = std::move(value); }

    // "Root/Child/This".
    std::string Path() const;

    bool IsActive() const { return active; }
    bool IsActiveInHierarchy() const { return activeInHierarchy; }
    void SetActive(bool on);

    // The parent's, until the node is given one.
    Layer GetLayer() const;
    void SetLayer(std::optional<Layer> value) { layer = value; }
    void SetLayer(std::string_view layerName) { layer = Layer::Named(layerName); }
    const std::optional<Layer>& OwnLayer() const { return layer; }

    // The tree

    Ref<Node> Parent() const { return parent; }

    // Becomes the last child; an empty parent makes it a root of the scene.
    void SetParent(const Ref<Node>& newParent, Keep keep = KEEP_LOCAL);

    // True for the node itself too.
    bool IsBelow(const Node& other) const;

    int ChildCount() const { return static_cast<int>(children.size()); }
    Ref<Node> ChildAt(int index) const;

    // A snapshot: destroy and move as you walk it.
    std::vector<Ref<Node>> Children() const { return children; }

    // No copy, for walks that change nothing.
    std::span<const Ref<Node>> ChildrenView() const { return children; }

    // All below, depth first.
    std::vector<Ref<Node>> Descendants() const;

    Ref<Node> FindChild(std::string_view childName) const;
    Ref<Node> FindPath(std::string_view path) const;
    Ref<Node> FindBelow(std::string_view descendantName) const;

    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(std::numeric_limits<int>::max()); }

    // The place. Rotation is three angles, drawn flat: a half turn about y mirrors.

    const Vec3& LocalPosition() const { return position; }
    const Vec3& LocalRotation() const { return rotation; }
    const Vec3& LocalScale() const { return scale; }
    void SetLocalPosition(Vec3 value);
    void SetLocalRotation(Vec3 degrees);
    void SetLocalScale(Vec3 value);

    // At the parent's origin, unturned, scale 1.
    void ResetLocal();

    Vec3 WorldPosition() const { return ToWorld({}); }
    void SetWorldPosition(Vec3 value);
    void Translate(Vec3 inWorld) { SetWorldPosition(WorldPosition() + inWorld); }

    // The angles of all parents added up, and their scales multiplied.
    Vec3 WorldRotation() const;
    Vec3 WorldScale() const;
    void SetWorldRotation(Vec3 degrees);

    Vec3 ToWorld(Vec3 local) const;
    Vec3 ToLocal(Vec3 inWorld) const;
    Affine LocalTransform() const;
    const Affine& WorldTransform() const {
        if (moved) UpdateWorld();
        return world;
    }

    // The box in the node's own space, whose origin is the pivot.
    Rect Box() const { return {-(size * pivot), size - size * pivot}; }

    // Components. T may be a base class or an interface.

    // OnCreate and OnEnable run inside this call.
    template <class T, class... A>
    Ref<T> Add(A&&... arguments) {
        const Ref<T> component = Component::Build<T>(std::forward<A>(arguments)...);
        AddNow(component);
        return component;
    }

    // For those who build a whole tree first: what was attached sleeps until Wake gives everything from this node down
    // its OnCreate, and then its OnEnable.
    void Attach(const Ref<Component>& component);
    void Wake();
    static void WakeAll(std::span<const Ref<Node>> trees);

    std::span<const Ref<Component>> Components() const { return components; }

    template <class T>
    Ref<T> Get() const {
        return Ref<T>::Of(Find(&Is<T>));
    }

    template <class T>
    Ref<T> GetOrAdd() {
        const Ref<T> found = Get<T>();
        return found ? found : Add<T>();
    }

    template <class T>
    std::vector<Ref<T>> GetAll() const {
        std::vector<Ref<T>> all;
        for (const Ref<Component>& component : components)
            if (Ref<T> found = component.As<T>()) all.push_back(std::move(found));
        return all;
    }

    // The nearest on this node or above.
    template <class T>
    Ref<T> GetAbove() const {
        return Ref<T>::Of(FindAbove(&Is<T>));
    }

    // On this node or below, depth first.
    template <class T>
    Ref<T> GetBelow(Search search = HIDDEN_TOO) const {
        return Ref<T>::Of(FindBelow(&Is<T>, search));
    }

    template <class T>
    std::vector<Ref<T>> GetAllBelow(Search search = HIDDEN_TOO) const {
        std::vector<Ref<T>> all;
        VisitComponents(search, [&](const Ref<Component>& component) {
            if (Ref<T> found = component.As<T>()) all.push_back(std::move(found));
            return true;
        });
        return all;
    }

    // Calls the listed method of that name on each of the node's components that has it; false when none has.
    bool Send(std::string_view method, const Args& arguments = {});

    // The nearest component on this node or above that lists the method.
    Ref<Component> FindReceiver(std::string_view method) const;

    // What layout, drawing and touch read anew in every frame.

    Placement placement;
    Vec2 size;
    Vec2 pivot{0.5f, 0.5f};
    float alpha = 1;                // fades what is inside too
    int depth = 0;                  // within its panel; of a panel: counted from the panel around it
    bool touchable = false;         // its box takes touches
    std::optional<Vec2> touchSize;  // where that box is not the node's own
    bool persistent = false;        // a root that survives a change of scene

private:
    friend class Component;
    friend class World;
    template <class T>
    friend Object* LinkTarget(Node& node);

    Node() = default;

    // The searches ask this, so that their loops are compiled once and not for every class.
    using Test = bool (*)(const Component*);
    template <class T>
    static bool Is(const Component* component) {
        return dynamic_cast<const T*>(component);
    }
    Component* Find(Test test) const;
    Component* FindAbove(Test test) const;
    Component* FindBelow(Test test, Search search) const;

    std::vector<Ref<Node>>& Siblings() const;
    void AddNow(const Ref<Component>& component);
    void RefreshActive();
    void SpreadActive(std::vector<Ref<Component>>& touched);
    void Finish();
    void MarkMoved();
    void UpdateWorld() const;
    void KeepWorldPlacement(const Affine& before, Vec3 positionBefore, Vec3 scaleBefore);
    void AppendDescendants(std::vector<Ref<Node>>& all) const;
    bool VisitComponents(Search search, const std::function<bool(const Ref<Component>&)>& goOn) const;

    std::string name;
    Node* parent = nullptr;  // holds this node among its children, or is held with it until the end of the frame
    std::vector<Ref<Node>> children;
    std::vector<Ref<Component>> components;
    std::optional<Layer> layer;
    bool active = true;
    bool activeInHierarchy = true;

    Vec3 position;
    Vec3 rotation;
    Vec3 scale = Vec3::One();
    mutable bool moved = true;  // the three below are out of date, and so are those of all children
    mutable Affine world;
    mutable float worldZ = 0;
    mutable float worldScaleZ = 1;
};

template <class T>
Object* LinkTarget(Node& node) {
    if constexpr (std::same_as<T, Node>)
        return &node;
    else
        return node.Find(&Node::Is<T>);
}
