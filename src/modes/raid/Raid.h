#pragma once

#include "battle/mode/GameMode.h"

namespace App::Game {

// The guild's boss against the party and its bench. So far the class holds what the battle asks of it; the fight comes
// on top.
class Raid : public GameMode {
public:
    bool BreaksDash(const Unit::GameUnit& runner, const TBL::Data::CSkillMove& row) const override;

protected:
    Raid() : GameMode(Enum::GAME_MODE::RAID) { destX = 3; }
};

}  // namespace App::Game
