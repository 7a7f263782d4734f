#pragma once

#include "core/pools/Pool.h"

namespace App::Data {

// Returns an object to its pool once and forgets it. Fit for destructors: the pool may have ended before its user.
template <class T>
void GiveBack(Ref<T>& held) {
    const Ref<T> object = std::exchange(held, nullptr);
    if (auto* pool = ServiceIfMade<Core::Pool<T>>(); pool && object) pool->ReleaseObject(object);
}

}  // namespace App::Data
