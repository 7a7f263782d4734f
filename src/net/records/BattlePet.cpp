#include "net/records/BattlePet.h"

namespace App::Net {

void BattlePet::Set(const BattlePet& other) {
    weapons = other.weapons;
    SetTag(nullptr);
}

}  // namespace App::Net
