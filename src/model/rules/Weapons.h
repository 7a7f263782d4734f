#pragma once

#include "net/operations/Weapons.h"

namespace App::Net {
struct Account;
}
namespace TBL::Data {
class CArms;
}

namespace App::Data {

// The hero or helper that a weapon is made for, or the first battle pet; 0 for nobody.
int OwnerOf(const TBL::Data::CArms& weapon);

// The daily draw may offer it: a further step of transcendence is left.
bool CanTranscend(const Net::WeaponItem& weapon);

// Whoever has a team for duels has a loadout for them. Until the player saves one it is empty: everybody fights with
// what they wear. That of an older version, which held what they wore on the first day, is emptied.
void MakeDuelDeck(Net::Account& account);

// What the party's gear adds to the karma of a return: that of the loadout for returns, or what is worn if it is
// better.
float ReturnBonus();

void Take(const Net::WeaponLevelUp::Ack& ack);

}  // namespace App::Data
