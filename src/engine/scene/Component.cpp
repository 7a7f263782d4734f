/*
 * Carries a component through its life: creation, showing, enabling, and the end. The flags say
 * what is wanted, and Refresh compares them with what was last reported, so that callbacks come in
 * pairs and in order. Destroy only marks and buries the component; Finish later makes the closing
 * callbacks. Routines and delayed calls are handed to the world, which runs them.
 */
#include "engine/scene/Component.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Node.h"
#include "engine/scene/World.h"

Component::~Component() = default;

const TypeInfo& Component::StaticType() {
    static const TypeInfo type = [] {
        TypeInfo root("Component");
        root.address = [](Component& component) -> void* { return &component; };
        // Registers the flag by its byte offset, taking the member pointer to be stored as just
        // that.
        root.fields.push_back(
            {"enabled", &FieldTypeOf<bool>::TYPE, std::bit_cast<ptrdiff_t>(&Component::enabled), true});
        return root;
    }();
    return type;
}

Node& Component::OwnNode() const {
    if (!node.Identity()) throw NullError(Type().name + " stands in no node");
    return *node.GetEvenDestroyed();
}

void Component::SetEnabled(bool on) {
    const bool switched = std::exchange(enabled, on) != on;
    // Comes before OnSwitched, so OnEnable or OnDisable has already run when the class hears of
    // the switch.
    Refresh();
    if (switched && created && !IsDestroyed()) OnSwitched();
}

void Component::Destroy() {
    if (IsDestroyed()) return;
    World::Get().Bury(*this);
    MarkDestroyed();
    StopRoutines();
    if (node) std::erase(node->components, this);
}

Routine Component::Start(Routine routine) {
    if (IsDestroyed() || !node || !node->IsActiveInHierarchy()) {
        Log::Warning(Text::Format("{0} starts no routine while its node is hidden", Type().name));
        routine.Stop();
        return routine;
    }
    // Set before the start, because the routine runs at once up to its first wait and may hide its
    // own node; StopRoutines does nothing without this flag.
    hasRoutines = true;
    World::Get().routines.Start(*this, routine);
    return routine;
}

void Component::StopRoutines() {
    if (std::exchange(hasRoutines, false)) World::Get().routines.StopAllOf(*this);
}

void Component::CallLater(std::string_view method, float seconds) {
    World::Get().calls.Add(*this, method, seconds, std::nullopt);
}

void Component::CallRepeating(std::string_view method, float first, float every) {
    // This also drops a single call of the same method that is still waiting.
    CancelCall(method);
    World::Get().calls.Add(*this, method, first, every);
}

void Component::CancelCall(std::string_view method) {
    World::Get().calls.Cancel(*this, method);
}

void Component::CancelCalls() {
    World::Get().calls.Cancel(*this, std::nullopt);
}

bool Component::IsCallPending(std::string_view method) const {
    return World::Get().calls.IsPending(*this, method);
}

bool Component::CallByName(std::string_view method, const Args& arguments) {
    const MethodInfo* found = Type().FindMethod(method);
    if (found) found->call(*Ref(this), arguments);
    return found;
}

void Component::Create() {
    // The flag is set before OnCreate runs, so a nested call cannot create twice.
    if (IsDestroyed() || std::exchange(created, true)) return;
    age = World::Get().NextAge();
    Guard(Type().name, [this] {
        for (const TypeInfo* type = &Type(); type; type = type->base) type->BindClicks(*this);
        OnCreate();
    });
}

// Brings `live` into line with the flags, and tells the class.
void Component::Refresh() {
    if (!created || IsDestroyed()) return;
    const bool shown = node && node->IsActiveInHierarchy();
    if (!std::exchange(wasShown, shown) && shown) {
        Guard(Type().name, [this] { OnShow(); });
        // OnShow may have switched or hidden the component, so everything is judged afresh;
        // wasShown keeps OnShow from repeating.
        return Refresh();
    }
    // Hiding stops the routines, while merely disabling lets them go on.
    if (!shown) StopRoutines();
    if (!enabled || !shown) return Disable();
    // Set before OnEnable, so that a Refresh from inside it does not enable again.
    if (std::exchange(live, true)) return;
    World::Get().Enlist(*this);
    Guard(Type().name, [this] { OnEnable(); });
}

void Component::Disable() {
    if (std::exchange(live, false)) Guard(Type().name, [this] { OnDisable(); });
}

void Component::Finish() {
    if (std::exchange(finished, true)) return;
    Disable();
    if (created) Guard(Type().name, [this] { OnDestroy(); });
    StopRoutines();
    MarkDestroyed();
    // Comes after the callbacks, which may still need the linked fields. Each class in the chain
    // clears its own.
    for (const TypeInfo* type = &Type(); type; type = type->base) type->Unlink(type->address(*this));
}
