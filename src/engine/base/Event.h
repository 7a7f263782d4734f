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

// Something to call: On(owner, method), or any lambda. Calling an empty one does nothing. A lambda equals nothing.
template <class... A>
class Handler {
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
        : call(std::move(function)), owner(owner), method(method), owned(true) {}

    explicit operator bool() const { return call && (!owned || owner.InAnyLife()); }

    void operator()(A... arguments) const {
        if (!*this) return;
        // The handler may replace itself or drop its owner while it runs.
        const Ref<Object> keep = Ref<Object>::Of(owner.InAnyLife());
        const auto running = call;
        running(arguments...);
    }

    bool operator==(const Handler& other) const {
        return method && method == other.method && owner.InAnyLife() == other.owner.InAnyLife();
    }
    bool IsOwnedBy(const Object* object) const { return owned && owner.InAnyLife() == object; }

private:
    template <class...>
    friend class Event;

    std::function<void(A...)> call;
    LeaseBase owner;
    MethodId method;
    bool owned = false;
};

using Action = Handler<>;

// Names one subscription; removing an unknown or empty token does nothing.
struct EventToken {
    uint64_t id = 0;

    static EventToken Next();
    bool operator==(const EventToken&) const = default;
};

// A list of handlers, raised in the order of subscription. A raise walks the list as it stood at its start, so handlers
// may add, remove, clear, or destroy the sender.
template <class... A>
class Event {
public:
    // An equal handler is not added twice.
    EventToken Add(Handler<A...> handler) {
        if (!handler) return {};
        RemoveIf([](const Entry& entry) { return !entry.handler; });
        for (const Entry& entry : *entries)
            if (entry.handler == handler) return entry.token;
        entries->push_back({std::move(handler), EventToken::Next()});
        return entries->back().token;
    }
    EventToken Add(const Object* owner, std::function<void(A...)> function) {
        return Add(Handler<A...>(owner, std::move(function)));
    }

    // Makes this the only handler.
    void Set(Handler<A...> handler) {
        Clear();
        Add(std::move(handler));
    }

    void Remove(EventToken token) {
        RemoveIf([&](const Entry& entry) { return entry.token == token; });
    }
    void Remove(const Handler<A...>& handler) {
        RemoveIf([&](const Entry& entry) { return entry.handler == handler; });
    }
    void RemoveOwnedBy(const Object* owner) {
        RemoveIf([&](const Entry& entry) { return entry.handler.IsOwnedBy(owner); });
    }
    void Clear() { entries.reset(); }

    size_t Count() const { return entries ? entries->size() : 0; }
    bool IsEmpty() const { return Count() == 0; }

    // An exception of a handler ends the raise and goes to the caller.
    void operator()(A... arguments) const {
        if (const auto walked = entries)
            for (const Entry& entry : *walked) Call(entry.handler, arguments...);
    }

    // An exception of a handler is logged, and the others still hear.
    void RaiseGuarded(std::string_view where, A... arguments) const {
        if (const auto walked = entries)
            for (const Entry& entry : *walked) Guard(where, [&] { Call(entry.handler, arguments...); });
    }

private:
    struct Entry {
        Handler<A...> handler;
        EventToken token;
    };

    static void Call(const Handler<A...>& handler, A... arguments) {
        if (!handler) return;
        const Ref<Object> keep = Ref<Object>::Of(handler.owner.InAnyLife());
        handler.call(arguments...);
    }

    // Also leaves this event with a list that no running raise shares.
    template <class Test>
    void RemoveIf(Test test) {
        if (!entries)
            entries = std::make_shared<std::vector<Entry>>();
        else if (entries.use_count() > 1)
            entries = std::make_shared<std::vector<Entry>>(*entries);
        std::erase_if(*entries, test);
    }

    std::shared_ptr<std::vector<Entry>> entries;
};
