#pragma once

#include "engine/base/Args.h"
#include "engine/base/Event.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/scene/Members.h"
#include "engine/scene/Routine.h"

// Behaviour or looks of a node. A class pays only for the callbacks it overrides; each runs under its own guard.
// Fields in its DESCRIBE list are emptied when it ends; for other links back to an owner use a Lease.
class Component : public Object {
public:
    // The callbacks that come again and again.
    enum Callback { PHYSICS, FRAME, ANIMATE, LATE_FRAME, CALLBACK_COUNT };

    ~Component() override;

    static const TypeInfo& StaticType();
    virtual const TypeInfo& Type() const { return StaticType(); }

    // The node it stands in. Tests false once that was destroyed.
    const Ref<Node>& GetNode() const { return node; }

    // The node without that test, for OnDisable and OnDestroy of a node that is being destroyed.
    Node& OwnNode() const;

    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool on);

    // Enabled, on a node that is active in the hierarchy: its callbacks run.
    bool IsLive() const { return live && !IsDestroyed(); }

    // Reads as none at once; OnDisable and OnDestroy follow at the end of the frame.
    void Destroy();

    // Runs the routine up to its first wait, then with the frames, until it ends or the node is hidden or destroyed.
    // On a hidden node it does not start.
    Routine Start(Routine routine);
    void StopRoutines();

    // Calls a method of the DESCRIBE list after game seconds, also while hidden, unless this life of the component
    // has ended. A repeating call asked for again takes the place of the first.
    void CallLater(std::string_view method, float seconds);
    void CallRepeating(std::string_view method, float first, float every);
    void CancelCall(std::string_view method);
    void CancelCalls();
    bool IsCallPending(std::string_view method) const;

    // Calls a method of the DESCRIBE list now; false when the class has none of that name.
    bool CallByName(std::string_view method, const Args& arguments = {});

    // A handler for such a method, equal to On(this, &Class::Method); empty when there is none.
    template <class... A>
    Handler<A...> HandlerByName(std::string_view name) {
        const MethodInfo* method = Type().FindMethod(name);
        if (!method) return {};
        return {this, [this, method](A... arguments) { method->call(*this, Args{Arg(arguments)...}); }, method->id};
    }

    // Inside the call that makes it, also on a hidden node, when the whole copy stands and its fields are filled.
    virtual void OnCreate() {}
    // Each time its node comes into view, enabled or not; before OnEnable.
    virtual void OnShow() {}
    virtual void OnEnable() {}
    // Once, before the first of the four below.
    virtual void OnStart() {}
    virtual void OnPhysics() {}
    virtual void OnFrame() {}
    // After all OnFrame and before the routines: skeletons, effects' lives, tweens.
    virtual void OnAnimate() {}
    virtual void OnLateFrame() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    // Its own `enabled` flag was changed; also on a hidden node.
    virtual void OnSwitched() {}
    virtual void OnFocus(bool /*gained*/) {}
    virtual void OnPause(bool /*paused*/) {}
    virtual void OnQuit() {}

    // Lower ones get each callback first; equal ones by age.
    virtual int CallbackOrder() const { return 0; }

    // For layout: the size that its content asks for, given the sides already settled (0: open). None: no say.
    virtual std::optional<Vec2> NaturalSize(Vec2 /*settled*/) const { return std::nullopt; }
    // Without a written size it takes its parent's box all the same, as stretchable and tiled pictures do.
    virtual bool FillsParent() const { return false; }

    // A component that stands in no node yet; Node::Add and templates use it.
    template <class T, class... A>
    static Ref<T> Build(A&&... arguments) {
        Ref<T> made = Make<T>(std::forward<A>(arguments)...);
        // An override that is not public cannot be named from here, and so counts too.
        using Inherited = void (Component::*)();
        // clang-format off
        static_cast<Component&>(*made).callbacks =
            !requires { { &T::OnPhysics } -> std::same_as<Inherited>; } << PHYSICS |
            !requires { { &T::OnFrame } -> std::same_as<Inherited>; } << FRAME |
            !requires { { &T::OnAnimate } -> std::same_as<Inherited>; } << ANIMATE |
            !requires { { &T::OnLateFrame } -> std::same_as<Inherited>; } << LATE_FRAME;
        // clang-format on
        return made;
    }

private:
    friend class Node;
    friend class World;

    void Create();
    void Refresh();
    void Disable();
    void Finish();

    Ref<Node> node;
    uint64_t age = 0;
    uint8_t callbacks = 0;  // a bit for each that the class has
    uint8_t listed = 0;     // a bit for each of the loop's lists that holds it
    bool enabled = true;
    bool created = false;
    bool wasShown = false;
    bool live = false;
    bool started = false;
    bool finished = false;
    bool hasRoutines = false;
};
