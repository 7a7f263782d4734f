/*
 * Turns grades, weapons, levels and runs into the colours, pictures and texts that the dungeon
 * screens share. It keeps no state: each result comes from the arguments and constant or table
 * data.
 */
#include "screens/dungeon/DungeonLooks.h"

#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Node.h"
#include "net/records/Dungeon.h"
#include "tables/Tables.h"
#include "tables/lookups/Dungeon.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CDungeonLevelData.h"
#include "tables/texts/UIText.h"

namespace DungeonLooks {
namespace {

// Grades 1 to 3 use this, so only 4 and 5 have an aura colour of their own.
constexpr Color NO_AURA = Color::Bytes(0, 0, 0, 0);

constexpr GradeColor GRADES[] = {
    {Color::Bytes(202, 215, 50), NO_AURA, Color::Bytes(255, 255, 255)},
    {Color::Bytes(62, 254, 98), NO_AURA, Color::Bytes(0, 255, 12)},
    {Color::Bytes(19, 116, 236), NO_AURA, Color::Bytes(0, 252, 255)},
    {Color::Bytes(172, 19, 236), Color::Bytes(176, 0, 255), Color::Bytes(228, 0, 255)},
    {Color::Bytes(210, 60, 20), Color::Bytes(255, 84, 0), Color::Bytes(255, 54, 0)},
};

}  // namespace

const GradeColor& ColorsOf(int grade) {
    // A grade outside the list takes the nearest end: 0 gives the first entry, 3 the third, and 9
    // the fifth. The reference stays valid, as it points into a constant array.
    return GRADES[std::clamp<int>(grade, 1, std::size(GRADES)) - 1];
}

void ShowWeapon(Sprite& picture, const TBL::Data::CArms& weapon, float size) {
    picture.SetSprite("Atlas/Common/" + weapon.AtlasName(), weapon.ArmIcon());
    picture.GetNode()->SetLocalScale({size, size, 1});
}

std::string Title(int dungeon, int level) {
    const std::string name = Table::GenData().Dungeon.Get(dungeon, level).DungeonName();
    // Names in the table may hold a line break, which becomes a space to keep the title on one
    // line.
    return Text::Format("{0} {1}{2}", Text::Replace(name, "\n", " "), Util::UIText("UI_Character_002"), level);
}

std::string DoneTitle(int dungeon, int level) {
    return Title(dungeon, level) + " " + Util::UIText("UI_Dungeon_039");
}

std::string Stage(const App::Net::Dungeon& run) {
    // LastStage is the key of a level row, and the number to show is that row's Stage.
    return Text::Format(Util::UIText("UI_STAGE_AT"), Table::Reader().DungeonLevelData[run.LastStage()].Stage());
}

}  // namespace DungeonLooks
