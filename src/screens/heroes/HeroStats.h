#pragma once

#include <string>

#include "core/enums/STATS.h"
#include "core/numbers/BigInteger.h"

namespace HeroStats {

// A hero's own stat as text. Walking and attack speed end at what the hero can reach, and then say so.
std::string Text(int hero, App::Enum::STATS stat, const BigInteger& value);
// Players read a speed, which grows as the pause between two blows gets shorter.
std::string AttackSpeed(const BigInteger& pause);

}  // namespace HeroStats
