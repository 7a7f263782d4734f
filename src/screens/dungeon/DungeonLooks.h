#pragma once

#include <string>

#include "engine/base/Geometry.h"

class Sprite;
namespace App::Net {
struct Dungeon;
}
namespace TBL::Data {
class CArms;
}

// What the screens of the dungeons draw alike.
namespace DungeonLooks {

struct GradeColor {
    Color bg, aura, name;
};

// The colours of a weapon's grade.
const GradeColor& ColorsOf(int grade);
void ShowWeapon(Sprite& picture, const TBL::Data::CArms& weapon, float size);

// "The Drowned Library Lv.12", and the same with "done!".
std::string Title(int dungeon, int level);
std::string DoneTitle(int dungeon, int level);
// Where a run stands: "STAGE 3".
std::string Stage(const App::Net::Dungeon& run);

}  // namespace DungeonLooks
