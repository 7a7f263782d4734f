/*
 * Gives every new object, copies included, its own id, counted from 1.
 */
#include "core/pools/PooledObject.h"

#include "engine/base/Service.h"

namespace Core {
namespace {
struct Ids {
    int64_t next = 1;
};
}  // namespace

PooledObject::PooledObject() : createdAt(LocalTime::DeviceNow()), gid(Service<Ids>().next++) {}

}  // namespace Core
