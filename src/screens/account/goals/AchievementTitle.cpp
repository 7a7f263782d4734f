/*
 * Makes the title of an achievement by filling its name pattern with a map, a fighter, a weapon
 * group or a costume. AchievementTitle picks the helper by the achievement's type, and the helpers
 * look up the owner's name in the tables. Where nothing is found, a substitute text or the
 * unfilled name is returned.
 */
#include "screens/account/goals/AchievementTitle.h"

#include "core/enums/ACHIEVE_TYPE.h"
#include "core/enums/HELPER.h"
#include "core/enums/STORY_MAP.h"
#include "engine/base/Text.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CCostume.h"
#include "tables/rows/CHelper.h"
#include "tables/texts/UIText.h"

using Util::UIText;

namespace {

using enum App::Enum::ACHIEVE_TYPE;
using App::Enum::ANY_MAP, App::Enum::LAST_MAP;

std::string MapName(int map) {
    if (map == ANY_MAP) return UIText("Achievement_Common");
    const bool isKnown = map > ANY_MAP && map <= LAST_MAP;
    // The map number has two digits in the key: map 3 reads "Map_Name_03".
    return isKnown ? UIText(Text::Format("Map_Name_{0:00}", map)) : UIText("Achievement_UnknownMap", "미지의 세계");
}

std::string FighterName(int id) {
    // Helpers are looked up first, so an id found in both tables gets the helper's name.
    if (const auto helper = Table::Reader().Helper.Find(id)) return helper.Name();
    const auto hero = Table::Reader().Character.Find(id);
    return hero ? hero.Name() : UIText("Achievement_UnknownFighter", "알수 없는 캐릭터");
}

// A group of weapons is called after the last one's owner and grade.
std::string NameOfWeapons(TBL::Data::CAchievement achievement) {
    TBL::Data::CArms last;
    // There is no break, so the last match in table order wins. With no match the name goes back
    // unfilled.
    for (const auto [id, weapon] : Table::Reader().Arms)
        if (weapon.AchivGroup() == achievement.Type2()) last = weapon;
    if (!last) return achievement.Name();

    const auto& owners =
        last.Type() == App::Enum::HELPER::UNIT_TYPE ? Table::GenData().HelperType : Table::GenData().CharType;
    const int grade = last.Grade();
    // Grades 1 to 8, 15 and 18 use their own text key, others that of grade 1: 15 gives
    // "UI_ArmGradeName_015_02", but 12 gives "UI_ArmGradeName_001_02".
    const bool isNamed = (grade >= 1 && grade <= 8) || grade == 15 || grade == 18;
    return Text::Format(achievement.Name(), FighterName(owners.GetOr(last.Type())),
                        UIText(Text::Format("UI_ArmGradeName_{0:000}_02", isNamed ? grade : 1)));
}

std::string NameOfCostume(TBL::Data::CAchievement achievement) {
    // Here the first costume of the group gives the name, unlike the weapons above.
    for (const auto [id, costume] : Table::Reader().Costume)
        if (costume.CostumeGID() == achievement.Type2()) return Text::Format(achievement.Name(), costume.Name() + " ");
    return achievement.Name();
}

}  // namespace

std::string AchievementTitle(TBL::Data::CAchievement achievement) {
    // For maps and fighters the achievement's name is a text key that UIText must look up first;
    // for weapons and costumes the name itself is the pattern.
    switch (static_cast<App::Enum::ACHIEVE_TYPE>(achievement.Type())) {
        case KILL_MON:
        case STAGE_CLR:
        case REBRON:
        case DANCE_TIME: return Text::Format(UIText(achievement.Name()), MapName(achievement.MapID()));
        case CHAR_LEVEL_UP:
        case CHAR_GRADE_UP: return Text::Format(UIText(achievement.Name()), FighterName(achievement.Type2()));
        case ARM_LEVEL: return NameOfWeapons(achievement);
        case BUY_COSTUME: return NameOfCostume(achievement);
        default: return achievement.Name();
    }
}
