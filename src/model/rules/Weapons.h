#pragma once

#include "net/operations/Weapons.h"

namespace App::Data {

void Take(const Net::WeaponLevelUp::Ack& ack);

}  // namespace App::Data
