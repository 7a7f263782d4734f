#pragma once

#include <vector>

#include "tables/rows/CChangeableBox.h"

// The account's unopened boxes as the inventory sorts them.
namespace Boxes {

enum class Kind { NORMAL, PET, LOCKED, UNKNOWN };

Kind KindOf(int boxId);
// The ids of which at least one is held, in the order in which they are shown.
std::vector<int> Held(Kind kind);
int Count(Kind kind);
// How many sealed boxes of the row the player can unseal now.
int Unsealable(const TBL::Data::CChangeableBox& row);
bool CanUnseal();

}  // namespace Boxes
