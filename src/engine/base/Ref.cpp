/*
 * Keeps the witness, a counted record shared by an object and its leases; whichever lets go last
 * deletes it.
 */
#include "engine/base/Ref.h"

#include "engine/base/Text.h"

Object::~Object() {
    if (!witness) return;
    witness->object = nullptr;
    if (--witness->count == 0) delete witness;
}

LeaseBase::LeaseBase(const Object* leased) {
    if (!leased) return;
    auto* object = const_cast<Object*>(leased);
    // Made at the first lease; the count of 1 is the object's own share.
    if (!object->witness) object->witness = new Object::Witness{object, 1};
    witness = object->witness;
    ++witness->count;
    life = object->life;
}

void ThrowNullError(const std::type_info& reference, bool destroyed) {
    throw NullError(Text::TypeName(reference) + (destroyed ? " was destroyed" : " is empty"));
}
