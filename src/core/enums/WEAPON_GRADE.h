#pragma once

#include "core/enums/NamedNumbers.h"

namespace App::Enum {

// The rarity of a weapon.
NAMED_NUMBERS(WEAPON_GRADE, Normal = 1, Rare = 2, Epic = 3, Legendary = 4, Artifact = 5, Holy = 6, Treasure = 7,
              Mythic = 8);

// The same for a battle pet's weapon, whose grade the tables write with 90 added.
constexpr int PET_GRADES_ABOVE = 90;
constexpr bool IsPetGrade(int grade) {
    return grade > PET_GRADES_ABOVE;
}
constexpr int PlainGrade(int grade) {
    return IsPetGrade(grade) ? grade - PET_GRADES_ABOVE : grade;
}

}  // namespace App::Enum
