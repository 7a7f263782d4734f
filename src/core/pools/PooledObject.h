#pragma once
#include <cstdint>
#include <optional>

#include "core/time/LocalTime.h"
#include "engine/base/Ref.h"

namespace Core {

class PoolBase;

// The base of whatever a Pool hands out. It comes back as somebody else, so others hold it by Lease.
class PooledObject : public Object {
public:
    PooledObject();
    PooledObject(const PooledObject&) : PooledObject() {}
    PooledObject& operator=(const PooledObject&) { return *this; }

    // Runs when the object goes back to its pool.
    virtual void CleanUp() {}

    int UseCount() const { return used; }  // how often a pool handed it out
    int64_t GID() const { return gid; }
    LocalTime CreatedAt() const { return createdAt; }
    std::optional<int> Tag() const { return tag; }
    void SetTag(std::optional<int> value) { tag = value; }

private:
    friend class PoolBase;

    enum class State : uint8_t { UNPOOLED, IN_USE, RELEASING, FREE, FORGOTTEN };

    LocalTime createdAt;
    int64_t gid;
    int used = 0;
    std::optional<int> tag;
    State state = State::UNPOOLED;
    PoolBase* pool = nullptr;  // while in use
    size_t place = 0;          // in that pool's list
};

}  // namespace Core
