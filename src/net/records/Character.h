#pragma once

#include <cstdint>
#include <string>

#include "core/json/Record.h"
#include "net/protocol/StringMap.h"
#include "net/records/Skill.h"
#include "net/records/Unit.h"

namespace App::Net {

// A character of the player.
struct Character : Unit {
    SkillMap passive;
    SkillMap standby;
    int weapon = 0;
    int equipHolyWeapon = 0;  // 0: none
    std::string param;        // JSON that only the character's own kind understands
    int64_t equipPetId = 0;
    int petSlotUnlockCount = 0;
    int magicDust = 0;
    HAS_FIELDS;
    HAS_HEIRS(Character);

    // Takes over the other's grade, level and skills, and lets go of the model object.
    void Set(const Character& other);
};

using CharacterMap = StringMap<Ref<Character>>;

}  // namespace App::Net
