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

// A player with a team for duels has a loadout for them: at first what the team and the battle pets wear now.
void MakeDuelDeck(Net::Account& account);

void Take(const Net::WeaponLevelUp::Ack& ack);

}  // namespace App::Data
