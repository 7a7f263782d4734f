#pragma once

#include <vector>

// The account's unopened boxes as the inventory sorts them.
namespace Boxes {

enum class Kind { NORMAL, PET, LOCKED, UNKNOWN };

Kind KindOf(int boxId);
// The ids of which at least one is held, in the order in which they are shown.
std::vector<int> Held(Kind kind);
int Count(Kind kind);

}  // namespace Boxes
