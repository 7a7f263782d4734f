#pragma once

#include <string>

namespace Util {

// The sprite name of a face, with open or closed eyes; empty when the table has no such row.
std::string GetCharacterIconOnly(int idx, bool closed = false);
std::string GetHelperIconOnly(int idx, bool closed = false);

}  // namespace Util
