#pragma once

#include "tables/rows/CMythArmsSkill.h"

// The skills that mythic weapons put in the place of a character's own.
namespace MythicWeaponUtil {

bool IsMythicSkill(int skill_id);  // it exists only as such a replacement

// What that weapon makes of the skill; the empty row when it leaves it. With `is_support` the id is a Standby row's.
TBL::Data::CMythArmsSkill GetMythicSkill(int char_idx, int origin_skill_id, int weapon_idx, bool is_support = false);

}  // namespace MythicWeaponUtil
