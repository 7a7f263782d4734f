#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <typeinfo>
#include <utility>

#include "engine/base/Error.h"

// The base of whatever a Ref or Lease points at. Derive from it once and not virtually; make objects with Make.
// An Object may also live on the stack or as a member: references then never delete it and must not outlive it.
class Object {
public:
    Object() = default;
    Object(const Object&) {}  // a copy is somebody else: it has its own references
    Object& operator=(const Object&) { return *this; }
    virtual ~Object();

    bool IsDestroyed() const { return destroyed; }

    // Ends the present life: every Lease taken so far tests false. Pools call it on return, screens on closing.
    void EndLife() { ++life; }

protected:
    // From now on every Ref and Lease to this object tests false; the memory stays until the last Ref goes.
    void MarkDestroyed() { destroyed = true; }

private:
    template <class>
    friend class Ref;
    friend class LeaseBase;

    // Outlives the object, for leases to find out that it is gone.
    struct Witness {
        Object* object;
        uint32_t count;
    };

    uint32_t count = 1;
    uint32_t life = 0;
    Witness* witness = nullptr;
    bool destroyed = false;
};

[[noreturn]] void ThrowNullError(const std::type_info& reference, bool destroyed);

// A counted reference. It tests false when empty or when its object was destroyed, and reading through it then throws
// NullError. T may be only declared where the Ref is a member, and may be an interface that the object implements.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <class U>
    requires std::convertible_to<U*, T*> Ref(U* pointer) : object(const_cast<std::remove_const_t<U>*>(pointer)) {
        Hold();
    }
    Ref(const Ref& other) : object(other.object) { Hold(); }
    Ref(Ref&& other) noexcept : object(std::exchange(other.object, nullptr)) {}
    template <class U>
    requires(!std::same_as<U, T> && std::convertible_to<U*, T*>) Ref(const Ref<U>& other) : object(other.object) {
        Hold();
    }
    ~Ref() {
        if (object && --object->count == 0) delete object;
    }
    Ref& operator=(Ref other) noexcept {
        std::swap(object, other.object);
        return *this;
    }

    explicit operator bool() const { return object && !object->destroyed; }
    T* operator->() const {
        if (!object || object->destroyed) ThrowNullError(typeid(Ref), object != nullptr);
        return GetEvenDestroyed();
    }
    T& operator*() const { return *operator->(); }

    // The object, or nullptr when this tests false.
    T* Get() const { return *this ? GetEvenDestroyed() : nullptr; }

    // For the few who take a destroyed object apart.
    T* GetEvenDestroyed() const {
        if constexpr (std::derived_from<T, Object>)
            return static_cast<T*>(object);
        else
            return dynamic_cast<T*>(object);
    }

    // The same object as a derived class or an interface; empty when it is none.
    template <class U>
    Ref<U> As() const {
        return *this && dynamic_cast<U*>(object) ? Ref<U>::Of(object) : Ref<U>();
    }

    // The address that tells objects apart, whatever type they are seen as.
    Object* Identity() const { return object; }

    template <class U>
    bool operator==(const Ref<U>& other) const {
        return object == other.object;
    }
    bool operator==(const Object* other) const { return object == other; }
    bool operator==(std::nullptr_t) const { return !*this; }

    // A reference to an object that is known to be a T.
    static Ref Of(Object* known) {
        Ref ref = Adopt(known);
        ref.Hold();
        return ref;
    }

    // Takes over the count with which a new object starts.
    static Ref Adopt(Object* made) {
        Ref ref;
        ref.object = made;
        return ref;
    }

private:
    template <class>
    friend class Ref;

    void Hold() {
        if (object) ++object->count;
    }

    Object* object = nullptr;
};

template <class T>
Ref(T*) -> Ref<T>;

template <class T, class... A>
Ref<T> Make(A&&... arguments) {
    return Ref<T>::Adopt(new T(std::forward<A>(arguments)...));
}

template <class T>
struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const { return std::hash<const void*>()(ref.Identity()); }
};

// The part of Lease that does not depend on the type.
class LeaseBase {
public:
    LeaseBase() = default;
    explicit LeaseBase(const Object* object);
    LeaseBase(const LeaseBase& other) : witness(other.witness), life(other.life) {
        if (witness) ++witness->count;
    }
    LeaseBase(LeaseBase&& other) noexcept : witness(std::exchange(other.witness, nullptr)), life(other.life) {}
    LeaseBase& operator=(LeaseBase other) noexcept {
        std::swap(witness, other.witness);
        life = other.life;
        return *this;
    }
    ~LeaseBase() {
        if (witness && --witness->count == 0) delete witness;
    }

    // The object, in whichever life it is now; nullptr once it is destroyed or freed.
    Object* InAnyLife() const {
        return witness && witness->object && !witness->object->destroyed ? witness->object : nullptr;
    }
    Object* InThisLife() const {
        Object* object = InAnyLife();
        return object && object->life == life ? object : nullptr;
    }

private:
    Object::Witness* witness = nullptr;
    uint32_t life = 0;
};

// A reference to one life of an object: it tests false once the object went back to its pool, was closed, destroyed or
// freed. It does not keep the object alive, so it also serves for links back to an owner and never makes a cycle.
template <class T>
class Lease {
public:
    Lease() = default;
    Lease(std::nullptr_t) {}
    template <class U>
    requires std::convertible_to<U*, T*> Lease(U* pointer) : base(pointer) {}
    template <class U>
    requires(std::same_as<U, T> || std::convertible_to<U*, T*>) Lease(const Ref<U>& ref) : base(ref.Identity()) {}
    template <class U>
    requires(!std::same_as<U, T> && std::convertible_to<U*, T*>) Lease(const Lease<U>& other) : base(other.base) {}

    explicit operator bool() const { return base.InThisLife() != nullptr; }

    // A Ref to the object; empty when this tests false.
    Ref<T> Lock() const { return Ref<T>::Of(base.InThisLife()); }
    operator Ref<T>() const { return Lock(); }
    Ref<T> operator->() const { return Lock(); }
    T& operator*() const { return *Lock(); }
    T* Get() const { return Lock().Get(); }

    template <class U>
    Ref<U> As() const {
        return Lock().template As<U>();
    }

    template <class U>
    bool operator==(const Lease<U>& other) const {
        return base.InThisLife() == other.base.InThisLife();
    }
    template <class U>
    bool operator==(const Ref<U>& other) const {
        return base.InThisLife() == other.Identity();
    }
    bool operator==(const Object* other) const { return base.InThisLife() == other; }
    bool operator==(std::nullptr_t) const { return !*this; }

private:
    template <class>
    friend class Lease;

    LeaseBase base;
};

template <class T>
Lease(T*) -> Lease<T>;
template <class T>
Lease(Ref<T>) -> Lease<T>;
