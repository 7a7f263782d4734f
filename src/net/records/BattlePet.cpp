/*
 * Lists a pet's weapons for JSON and replaces them in place.
 */
#include "net/records/BattlePet.h"

namespace App::Net {

FIELDS_OF(BattlePet, weapons);

void BattlePet::Set(const BattlePet& other) {
    weapons = other.weapons;
    SetTag(nullptr);
}

}  // namespace App::Net
