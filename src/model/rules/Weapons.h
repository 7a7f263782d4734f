#pragma once

#include "net/operations/Weapons.h"

namespace TBL::Data {
class CArms;
}

namespace App::Data {

// The hero or helper that a weapon is made for, or the first battle pet; 0 for nobody.
int OwnerOf(const TBL::Data::CArms& weapon);

void Take(const Net::WeaponLevelUp::Ack& ack);

}  // namespace App::Data
