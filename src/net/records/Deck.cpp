/*
 * Lists the JSON fields of a deck and its equipment entries.
 */
#include "net/records/Deck.h"

namespace App::Net {

FIELDS_OF(Deck::EquipInfo, weaponIdx, holyWeaponIdx);
FIELDS_OF(Deck::EquipBattlePetInfo, weapons);
FIELDS_OF(Deck, name, items, battlePets);

}  // namespace App::Net
