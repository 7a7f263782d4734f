/*
 * Picks portraits, atlases and icons for units. An atlas follows from the group inside the icon's
 * name, and its path goes through AtlasPool, which answers with an empty string when no such atlas
 * exists.
 */
#include "ui/helpers/CharacterIcons.h"

#include "engine/base/Numbers.h"
#include "tables/Tables.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CCostume.h"
#include "tables/rows/CHelper.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

namespace Util {

namespace {

std::string GroupOf(const std::string& icon) {
    const size_t gap = icon.find('_');
    if (gap == std::string::npos) throw GameError("The portrait has no group: " + icon);
    // The group lies between the first two underscores: face_01_a gives 01. Without a second one
    // the length is huge and substr stops at the end, so face_12 gives 12.
    return icon.substr(gap + 1, icon.find('_', gap + 1) - gap - 1);
}

const char* LargeAtlasOfGroup(const std::string& group) {
    // Only two-character groups count, so 07 belongs to atlas 01 but a bare 7 to none. An empty
    // result leaves a path that ends in an underscore.
    const int number = group.size() == 2 ? TryParseInt(group).value_or(0) : 0;
    if (number >= 1 && number <= 9) return "01";
    return (number >= 10 && number <= 16) || number == 99 ? "02" : "";
}

}  // namespace

std::string GetCharcterIcon(int idx, bool closed) {
    const Ref<App::UI::Unit> unit = Global::UI::Data().Unit().GetOr(idx);
    if (!unit) return {};
    // A unit without a Base is treated like one in costume 0, which means the icons of its own
    // description.
    const int costume = unit->Base() ? unit->Base()->Costume() : 0;
    if (costume == 0) return closed ? unit->Desc().CharacterIcon_Close : unit->Desc().CharacterIcon;
    const auto row = Table::Reader().Costume[costume];
    return closed ? row.CharacterIconClose() : row.CharacterIcon();
}

bool IsHelperCharacter(int idx) {
    return Table::Reader().Helper.Contains(idx);
}

Ref<App::UI::Unit> GetUnitByWeapon(int weaponIdx) {
    // The thousands of a weapon's index lead to its unit: 9012 / 1000 + 1000 is 1009. Unknown
    // weapons are turned away before that.
    return Table::Reader().Arms.Contains(weaponIdx) ? Global::UI::Data().Unit()[weaponIdx / 1000 + 1000] : nullptr;
}

std::string GetCharacterAtlas(const std::string& icon) {
    return Global::UI::AtlasPool().Get("Atlas/Character/Character_Atlas_" + GroupOf(icon));
}

std::string GetLargeCharacterAtlas(const std::string& icon) {
    const std::string prefix = "Atlas/Character/Large_Character_Atlas_";
    return Global::UI::AtlasPool().Get(prefix + LargeAtlasOfGroup(GroupOf(icon)));
}

std::string GetCommonCharacterAtlas(const std::string&) {
    return Global::UI::AtlasPool().Get("Atlas/Common/Common Character");
}

std::string GetRageSkillIcon(int charIdx) {
    const int sequence = Table::Reader().Character[charIdx].RageSkill();
    // Matching rows with an empty icon are passed over, so a later one may still supply it.
    for (const auto [id, row] : Table::Reader().Active)
        if (row.CharIdx() == charIdx && row.SeqNo() == sequence && !row.SkillIcon().empty()) return row.SkillIcon();
    return "icon_default_01";
}

Vec3 GetWeaponImageObjScale(int charIdx, bool asItem) {
    constexpr int WITH_SMALL_WEAPONS = 1009;
    // The factors multiply: character 1009 gets 1.3 as it is and 0.65 as an item.
    return Vec3::One() * ((charIdx == WITH_SMALL_WEAPONS ? 1.3f : 1) * (asItem ? 0.5f : 1));
}

}  // namespace Util
