#pragma once

#include <string>

namespace Util {

// What a row of CaveBuffInfo does; a booster's text names its strength.
std::string GetCaveBuffText(int idx);
std::string GetCaveBoosterStrength(int idx);

}  // namespace Util
