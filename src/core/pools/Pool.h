#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/pools/PooledObject.h"
#include "engine/base/Service.h"

namespace Core {

// The part of Pool that does not depend on the class.
class PoolBase {
public:
    PoolBase(const PoolBase&) = delete;
    PoolBase& operator=(const PoolBase&) = delete;

    // Forgets every object, without CleanUp.
    void Clear();
    void PrintInfo() const;
    std::string Type() const;
    size_t InUseCount() const { return inUse.size(); }
    size_t FreeCount() const { return available.size(); }

protected:
    PoolBase(const std::type_info& type, Ref<PooledObject> (*make)()) : type(type), make(make) {}
    ~PoolBase() { Clear(); }

    Ref<PooledObject> Take(std::optional<int> tag);
    void Return(Ref<PooledObject> object);

private:
    void LeaveInUse(PooledObject& object);

    const std::type_info& type;
    Ref<PooledObject> (*make)();
    std::vector<Ref<PooledObject>> available;  // oldest first
    std::vector<Ref<PooledObject>> inUse;
};

// Reusable objects of one class. A floor offers one as
//     namespace Global::Pool { inline Core::Pool<App::Buff>& Buff() { return Service<Core::Pool<App::Buff>>(); } }
template <class T>
class Pool : public PoolBase {
public:
    Pool() : PoolBase(typeid(T), []() -> Ref<PooledObject> { return Make<T>(); }) {}

    // The oldest free object, with a tag the oldest of that tag; a new one when there is none.
    Ref<T> GetObject(std::optional<int> tag = {}) { return Ref<T>::Of(Take(tag).Identity()); }

    // Calls CleanUp and ends the object's leases. A second release, or one after Clear, is logged and does nothing.
    void ReleaseObject(const Ref<T>& object) { Return(object); }
};

}  // namespace Core
