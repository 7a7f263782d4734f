/*
 * Lists the character's own JSON fields and copies growth between records.
 */
#include "net/records/Character.h"

namespace App::Net {

FIELDS_OF(Character, passive, standby, weapon, equipHolyWeapon, param, equipPetId, petSlotUnlockCount, magicDust);

// Equipment, param, pet and dust fields keep their values.
void Character::Set(const Character& other) {
    grade = other.grade;
    level = other.level;
    active = other.active;
    passive = other.passive;
    standby = other.standby;
    SetTag(nullptr);
}

}  // namespace App::Net
