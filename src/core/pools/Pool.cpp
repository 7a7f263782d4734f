/*
 * Lends out reusable objects and takes them back. Take moves an object from the free list to the
 * list in use, or makes one, and Return cleans it and moves it back. An object's state tells
 * Return whether a release is valid, and its `place` must match its index in the list in use.
 */
#include "core/pools/Pool.h"

#include "core/log/AppLogger.h"

namespace Core {

Ref<PooledObject> PoolBase::Take(std::optional<int> tag) {
    const auto fits = [&](const Ref<PooledObject>& free) { return free && (!tag || free->tag == tag); };
    Ref<PooledObject> object;
    if (const auto found = std::ranges::find_if(available, fits); found != available.end()) {
        object = std::move(*found);
        available.erase(found);
    } else {
        object = make();
        object->tag = tag;
    }

    ++object->used;
    object->state = PooledObject::State::IN_USE;
    object->pool = this;
    object->place = inUse.size();
    inUse.push_back(object);
    return object;
}

void PoolBase::Return(Ref<PooledObject> object) {
    using State = PooledObject::State;
    PooledObject& returned = *object;
    if (returned.state == State::FORGOTTEN) return AppLogger::Debug("Pool.{0}. released after Clear", Type());
    if (returned.state == State::RELEASING || returned.state == State::FREE)
        return AppLogger::Warn("Pool.{0}. released twice", Type());

    // Set before CleanUp, so that a release from within it counts as a second one.
    const State before = std::exchange(returned.state, State::RELEASING);
    try {
        returned.CleanUp();
    } catch (...) {
        // A Clear during CleanUp has already made the object FORGOTTEN, and that must stay.
        if (returned.state == State::RELEASING) returned.state = before;
        throw;
    }
    returned.EndLife();
    // The pool was cleared meanwhile, so its lists no longer hold the object.
    if (returned.state == State::FORGOTTEN) return;

    if (returned.pool) returned.pool->LeaveInUse(returned);
    returned.state = State::FREE;
    available.push_back(std::move(object));
}

// The last object in use takes its place.
void PoolBase::LeaveInUse(PooledObject& object) {
    // Removes without moving the others. The place is handed over before the swap, while
    // object.place still marks the gap.
    inUse.back().GetEvenDestroyed()->place = object.place;
    std::swap(inUse[object.place], inUse.back());
    inUse.pop_back();
    object.pool = nullptr;
}

void PoolBase::Clear() {
    // The list is moved out first: the destructor of one object may release another.
    const auto wereFree = std::exchange(available, {});
    const auto wereInUse = std::exchange(inUse, {});
    for (const Ref<PooledObject>& object : wereInUse) {
        object.GetEvenDestroyed()->state = PooledObject::State::FORGOTTEN;
        object.GetEvenDestroyed()->pool = nullptr;
    }
}

std::string PoolBase::Type() const {
    const std::string name = Text::TypeName(type);
    // Without a colon rfind gives npos, and npos + 1 is 0, which keeps the whole name.
    return name.substr(name.rfind(':') + 1);
}

void PoolBase::PrintInfo() const {
    AppLogger::Debug("Pool.{0}. _inUse:{1}, _available:{2}", Type(), inUse.size(), available.size());
}

}  // namespace Core
