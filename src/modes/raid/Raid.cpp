#include "modes/raid/Raid.h"

#include "battle/units/GameUnit.h"
#include "tables/rows/CSkillMove.h"

namespace App::Game {

bool Raid::BreaksDash(const Unit::GameUnit& runner, const TBL::Data::CSkillMove& row) const {
    return runner.Data()->Group == Enum::UNIT_GROUP::PLAYER && row.EnableInRaid() == 0;
}

}  // namespace App::Game
