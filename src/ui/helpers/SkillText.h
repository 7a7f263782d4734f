#pragma once

#include <string>

#include "tables/rows/CActive.h"
#include "tables/rows/CPassive.h"
#include "tables/rows/CStandby.h"

namespace App::UI {
class Skill;
}

// A skill's description with its numbers filled in. When a row that it needs is missing, it is the text as stored.
//
// The texts of active skills name what they want: "{:KeyEvent.0}" is the first hit in percent, "{:Apply_Time}" the
// seconds of a buff. Those of passive and stand-by skills have one number, "{0}" or, in percent, "{0:P}".
namespace SkillText {

// As the skill's card says it, at the level that the player has reached. A replaced skill goes by its weapon's level.
std::string Of(const App::UI::Skill& skill);

std::string OfActive(TBL::Data::CActive skill, int level);
std::string OfPassive(TBL::Data::CPassive skill, int level);
std::string OfStandby(TBL::Data::CStandby skill, int level, int mythicIdx = 0);  // what a mythic weapon makes of it

}  // namespace SkillText
