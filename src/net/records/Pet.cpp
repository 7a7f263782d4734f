/*
 * Lists the serialized fields of pets and their effects.
 */
#include "net/records/Pet.h"

namespace App::Net {

FIELDS_OF(PetPassive, id, value, baseSkill);
FIELDS_OF(Pet, petId, passiveList, preferredDealer, equip, leader);

}  // namespace App::Net
