#pragma once

#include <string>

#include "core/enums/STATS.h"
#include "core/numbers/BigInteger.h"

namespace HeroStats {

// A hero's own stat as text. Walking speed and attack delay end at what the hero can reach, and then say so.
std::string Text(int hero, App::Enum::STATS stat, const BigInteger& value);

}  // namespace HeroStats
