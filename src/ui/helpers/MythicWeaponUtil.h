#pragma once

#include <string>

#include "tables/rows/CArmsMythGain.h"
#include "tables/rows/CMythArmsSkill.h"

// The skills that mythic weapons put in the place of a character's own, and the dust that weapons leave. Each look-up
// takes the first row that fits; none gives the empty row.
namespace MythicWeaponUtil {

// A character's index is so much above the type of its weapons.
inline constexpr int HEROES_FROM = 1000;

bool IsExsistMythicWeaponData(int char_idx);  // there is a mythic weapon for the character
bool IsMythicSkill(int skill_id);             // it exists only as such a replacement

// Under which number the character holds the skill that a replacement stands for; 0 for any other skill.
int GetOriginSkillSeq(int char_idx, int seqNo);

// What that weapon makes of the skill; the empty row when it leaves it. With `is_support` the id is a Standby row's.
TBL::Data::CMythArmsSkill GetMythicSkill(int char_idx, int origin_skill_id, int weapon_idx, bool is_support = false);
TBL::Data::CMythArmsSkill GetMythicSkill(int char_idx, int current_skill_id);  // by the replacement
TBL::Data::CMythArmsSkill GetMythicSkill(int weapon_id);

// The level of the player's weapon that brings this replacement; 0 without it.
int WeaponLevelOf(int char_idx, int current_skill_id);

TBL::Data::CArmsMythGain GetArmsGainDustData(int weaponIdx);
std::string DustIcon(int char_idx);

}  // namespace MythicWeaponUtil
