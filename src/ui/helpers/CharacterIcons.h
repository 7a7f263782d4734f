#pragma once

#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "tables/texts/Portraits.h"

namespace App::UI {
class Unit;
}

namespace Util {

// The face in the costume that the unit wears; empty for an unknown unit.
std::string GetCharcterIcon(int idx, bool closed = false);
bool IsHelperCharacter(int idx);
Ref<App::UI::Unit> GetUnitByWeapon(int weaponIdx);  // none for an unknown weapon

// For Sprite::SetAtlas. The first two throw for a name without a group ("face_01_...").
std::string GetCharacterAtlas(const std::string& icon);
std::string GetLargeCharacterAtlas(const std::string& icon);
std::string GetCommonCharacterAtlas(const std::string& icon = {});

// The skill that the character uses in a rage.
std::string GetRageSkillIcon(int charIdx);

Vec3 GetWeaponImageObjScale(int charIdx, bool asItem);

}  // namespace Util
