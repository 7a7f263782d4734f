#pragma once

#include <any>
#include <initializer_list>
#include <string>
#include <vector>

#include "engine/base/Event.h"

// One loosely typed argument. Integers of every width and enumerators read as each other and as floats; a Ref reads as
// any class or interface that its object is; a lambda without parameters is an Action; nullptr is "present, but empty".
class Arg {
public:
    Arg() = default;
    Arg(std::nullptr_t) {}
    template <class T>
    requires(!std::same_as<T, Arg>) Arg(T from) {
        if constexpr (std::same_as<T, bool>)
            value = from;
        else if constexpr (std::integral<T> || std::is_enum_v<T>)
            value = static_cast<int64_t>(from);
        else if constexpr (std::floating_point<T>)
            value = static_cast<double>(from);
        else if constexpr (std::same_as<T, const char*> || std::same_as<T, std::string_view>)
            value = std::string(from);
        else if constexpr (std::convertible_to<T, const Object*>)
            Hold(const_cast<Object*>(static_cast<const Object*>(from)));
        else if constexpr (requires { from.Identity(); })
            Hold(from.Identity());
        else if constexpr (IS_ACTION<T>)
            value = Action(std::move(from));
        else
            value = std::move(from);
    }

    bool IsEmpty() const { return !value.has_value(); }

    template <class T>
    bool Is() const {
        return Try<T>().has_value();
    }

    // An empty argument reads as T(); one of another type throws.
    template <class T>
    T As() const {
        if constexpr (std::default_initializable<T>)
            if (IsEmpty()) return T();
        if (auto read = Try<T>()) return *std::move(read);
        ThrowWrongType(typeid(T));
    }

private:
    template <class T>
    static constexpr bool IS_ACTION = requires(T call) {
        { call() } -> std::same_as<void>;
    }
    || requires(T bound) { (bound.owner->*bound.method)(); };

    template <class T>
    std::optional<T> Try() const {
        if constexpr (!std::same_as<T, bool> && (std::is_arithmetic_v<T> || std::is_enum_v<T>)) {
            if (const auto* integer = std::any_cast<int64_t>(&value)) return static_cast<T>(*integer);
            if constexpr (std::floating_point<T>)
                if (const auto* real = std::any_cast<double>(&value)) return static_cast<T>(*real);
        } else if constexpr (requires(T ref) { ref.Identity(); }) {
            if (const auto* object = std::any_cast<Ref<Object>>(&value))
                if (T ref = object->As<std::remove_pointer_t<decltype(T().Get())>>(); ref || !*object) return ref;
        } else if (const auto* same = std::any_cast<T>(&value)) {
            return *same;
        }
        return std::nullopt;
    }

    void Hold(Object* object) {
        if (object) value = Ref<Object>::Of(object);
    }
    [[noreturn]] void ThrowWrongType(const std::type_info& wanted) const;

    std::any value;
};

// The arguments of a screen, an event or a call by name: Args{5, "text", record, [] { ... }}.
class Args {
public:
    Args() = default;
    Args(std::initializer_list<Arg> arguments) : list(arguments) {}

    void Add(Arg argument) { list.push_back(std::move(argument)); }
    size_t Size() const { return list.size(); }

    // There is an argument at that place, and it is not empty.
    bool Has(size_t index) const { return index < list.size() && !list[index].IsEmpty(); }

    // Throws when absent.
    const Arg& operator[](size_t index) const;

    template <class T>
    T Get(size_t index) const {
        return (*this)[index].As<T>();
    }

    // The fallback when absent; T() when present but empty.
    template <class T>
    T Get(size_t index, std::type_identity_t<T> fallback) const {
        return index < list.size() ? list[index].As<T>() : std::move(fallback);
    }

    template <class T>
    bool Is(size_t index) const {
        return index < list.size() && list[index].Is<T>();
    }

private:
    std::vector<Arg> list;
};
