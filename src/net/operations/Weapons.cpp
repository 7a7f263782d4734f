/*
 * Lists the fields of the weapon, deck and magic dust records, and turns a deck request into a
 * Deck.
 */
#include "net/operations/Weapons.h"

namespace App::Net {

FIELDS_OF(WeaponLevelUp::Req, idx, level, stone, count);
FIELDS_OF(WeaponLevelUp::Ack, weapon, stone, remainKaramPiece);
FIELDS_OF(DeckSave::Req, idx, name, items, battlePets);
FIELDS_OF(WeaponTransGet::Req, reset, bTicket);
FIELDS_OF(WeaponTransGet::Ack, trans, remain);
FIELDS_OF(WeaponTransRefresh::Ack, trans, remain);
FIELDS_OF(WeaponTransBuy::Req, idx);
FIELDS_OF(WeaponTransBuy::Ack, trans, weapon, remain);
FIELDS_OF(ObtainMagicDust::Req, weaponIdx, weaponCount, characterIdx);
FIELDS_OF(ObtainMagicDust::Ack, characterIdx, remainDust, weapon);
FIELDS_OF(ObtainMagicDustAll::Req, weaponGrades, characterIdx);
FIELDS_OF(ObtainMagicDustAll::Ack, characterIdx, remainDust, weapons);
FIELDS_OF(ObtainMythWeapon::Req, obtainCount, characterIdx);
FIELDS_OF(ObtainMythWeapon::Ack, characterIdx, remainDust, rewardList, remainKarma, remainKarmaPiece);

// The slot in `idx` is not carried over, so the caller has to remember where the deck belongs.
Ref<Deck> DeckSave::Req::ToDeck() const {
    const auto deck = Make<Deck>();
    deck->name = name;
    // This copies the map of Refs, not the records they point to, so the deck and the request
    // share them.
    deck->items = items;
    deck->battlePets = battlePets;
    return deck;
}

}  // namespace App::Net
