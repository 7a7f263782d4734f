#pragma once

#include <cstdint>
#include <vector>

#include "core/json/Record.h"
#include "net/protocol/StringMap.h"
#include "net/records/Unit.h"

namespace App::Net {

// One rolled effect of a pet.
struct PetPassive : Core::Record {
    int id = 0;  // a PetsPassive row
    float value = 0;
    bool baseSkill = false;  // built in, so it cannot be rolled again
    HAS_FIELDS;
};

// A pet that follows a character.
struct Pet : Unit {
    int64_t petId = 0;
    std::vector<Ref<PetPassive>> passiveList;
    int preferredDealer = 0;  // the character it is put on
    bool equip = false;
    bool leader = false;
    HAS_FIELDS;

    void SetLeader(bool flag) { leader = flag; }
    void SetEquip(bool flag) { equip = flag; }
};

// Keyed by `petId`.
using PetMap = StringMap<Ref<Pet>>;

}  // namespace App::Net
