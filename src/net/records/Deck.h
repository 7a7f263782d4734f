#pragma once

#include <string>

#include "core/json/Record.h"
#include "net/protocol/StringMap.h"

namespace App::Net {

// A saved choice of weapons for the whole party.
struct Deck : Core::Record {
    struct EquipInfo : Core::Record {
        int weaponIdx = 0;
        int holyWeaponIdx = 0;
        HAS_FIELDS;
    };

    struct EquipBattlePetInfo : Core::Record {
        StringMap<int> weapons;  // by part slot
        HAS_FIELDS;

        EquipBattlePetInfo() = default;
        EquipBattlePetInfo(int idx, int weapon) { weapons.Add(idx, weapon); }
    };

    std::string name;
    StringMap<Ref<EquipInfo>> items;  // by character
    StringMap<Ref<EquipBattlePetInfo>> battlePets;
    HAS_FIELDS;
};

}  // namespace App::Net
