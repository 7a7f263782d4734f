#pragma once

#include "core/json/Record.h"
#include "net/protocol/StringMap.h"
#include "net/records/Unit.h"

namespace App::Net {

// Part slot (1 to 4) to weapon id.
using BattleWeapons = StringMap<int>;

// A battle pet with the weapons on its parts.
struct BattlePet : Unit {
    BattleWeapons weapons;
    HAS_FIELDS;

    // Takes over the other's weapons and lets go of the model object.
    void Set(const BattlePet& other);
};

using BattlePetMap = StringMap<Ref<BattlePet>>;

}  // namespace App::Net
