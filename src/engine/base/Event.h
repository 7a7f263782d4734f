#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Ref.h"

// Tells one method from another, so that an equal handler is not added twice.
struct MethodId {
    MethodId() = default;
    template <class Method>
    explicit MethodId(Method method) {
        static_assert(sizeof method == sizeof words);
        std::memcpy(words.data(), &method, sizeof method);
    }
    explicit operator bool() const { return words[0] != 0; }
    bool operator==(const MethodId&) const = default;

    std::array<uintptr_t, 2> words{};
};

template <class Owner, class Method>
struct BoundMethod {
    Owner* owner;
    Method method;
};

// A handler made of an owner and a method. It does not keep the owner alive and is silent once the owner is destroyed.
// The method may take all of the handler's arguments or none.
template <std::derived_from<Object> Owner, class Method>
BoundMethod<Owner, Method> On(Owner* owner, Method method) {
    return {owner, method};
}
template <class Owner, class Method>
BoundMethod<Owner, Method> On(const Ref<Owner>& owner, Method method) {
    return {&*owner, method};
}

// What a handler is besides its call: whose it is, and which method.
class HandlerBase {
public:
    bool IsOwnedBy(const Object* object) const { return owned && owner.InAnyLife() == object; }

protected:
    friend class EventBase;

    HandlerBase() = default;
    HandlerBase(const Object* owner, MethodId method) : owner(owner), method(method), owned(true) {}

    bool IsSilent() const { return owned && !owner.InAnyLife(); }
    bool IsSame(const HandlerBase& other) const {
        return method && method == other.method && owner.InAnyLife() == other.owner.InAnyLife();
    }

    LeaseBase owner;
    MethodId method;
    bool owned = false;
};

// Something to call: On(owner, method), or any lambda. Calling an empty one does nothing. A lambda equals nothing.
template <class... A>
class Handler : public HandlerBase {
public:
    Handler() = default;
    Handler(std::nullptr_t) {}
    template <class F>
    requires(!std::same_as<std::decay_t<F>, Handler> && std::invocable<F&, A...>) Handler(F function)
        : call(std::move(function)) {}
    template <class Owner, class Method>
    Handler(BoundMethod<Owner, Method> bound)
        : Handler(
              bound.owner,
              [bound]([[maybe_unused]] A... arguments) {
                  if constexpr (std::invocable<Method, Owner*, A...>)
                      (bound.owner->*bound.method)(arguments...);
                  else
                      (bound.owner->*bound.method)();
              },
              MethodId(bound.method)) {}

    // A lambda with an owner: it may capture `this`, since it is silent once the owner is destroyed.
    Handler(const Object* owner, std::function<void(A...)> function, MethodId method = {})
        : HandlerBase(owner, method), call(std::move(function)) {}

    explicit operator bool() const { return call && !IsSilent(); }

    void operator()(A... arguments) const {
        if (!*this) return;
        // The handler may replace itself or drop its owner while it runs.
        const Ref<Object> keep = Ref<Object>::Of(owner.InAnyLife());
        const auto running = call;
        running(arguments...);
    }

    bool operator==(const Handler& other) const { return IsSame(other); }

private:
    template <class...>
    friend class Event;

    std::function<void(A...)> call;
};

using Action = Handler<>;

// Names one subscription; removing an unknown or empty token does nothing.
struct EventToken {
    uint64_t id = 0;

    static EventToken Next();
    bool operator==(const EventToken&) const = default;
};

// The part of Event that does not depend on the arguments.
class EventBase {
public:
    void Remove(EventToken token);
    void RemoveOwnedBy(const Object* owner);
    void Clear() { entries.reset(); }

    size_t Count() const { return entries ? entries->size() : 0; }
    bool IsEmpty() const { return Count() == 0; }

protected:
    struct Entry {
        std::shared_ptr<const HandlerBase> handler;
        EventToken token;

        // Keeps the owner while its handler runs; false when it is gone.
        bool Hold(Ref<Object>& owner) const;
    };
    using Entries = std::vector<Entry>;

    EventToken AddEntry(std::shared_ptr<const HandlerBase> handler);
    void RemoveSame(const HandlerBase& handler);

    std::shared_ptr<Entries> entries;  // also held by each running raise, and copied before it changes meanwhile

private:
    template <class Test>
    void RemoveIf(Test test);
};

// A list of handlers, raised in the order of subscription. A raise walks the list as it stood at its start, so handlers
// may add, remove, clear, or destroy the sender.
template <class... A>
class Event : public EventBase {
public:
    // An equal handler is not added twice.
    EventToken Add(Handler<A...> handler) {
        return handler ? AddEntry(std::make_shared<const Handler<A...>>(std::move(handler))) : EventToken();
    }
    EventToken Add(const Object* owner, std::function<void(A...)> function) {
        return Add(Handler<A...>(owner, std::move(function)));
    }

    // Makes this the only handler.
    void Set(Handler<A...> handler) {
        Clear();
        Add(std::move(handler));
    }

    using EventBase::Remove;
    void Remove(const Handler<A...>& handler) { RemoveSame(handler); }

    // An exception of a handler ends the raise and goes to the caller.
    void operator()(A... arguments) const {
        if (const auto walked = entries)
            for (const Entry& entry : *walked) Call(entry, arguments...);
    }

    // An exception of a handler is logged, and the others still hear.
    void RaiseGuarded(std::string_view where, A... arguments) const {
        if (const auto walked = entries)
            for (const Entry& entry : *walked) Guard(where, [&] { Call(entry, arguments...); });
    }

private:
    static void Call(const Entry& entry, A... arguments) {
        Ref<Object> owner;
        if (entry.Hold(owner)) static_cast<const Handler<A...>&>(*entry.handler).call(arguments...);
    }
};
