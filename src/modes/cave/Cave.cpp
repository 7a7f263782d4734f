#include "modes/cave/Cave.h"

#include "battle/units/GameUnit.h"
#include "battle/units/UnitSnapshot.h"

namespace App::Game {

using Enum::UNIT_GROUP;
using Enum::UNIT_STATE;
using Unit::GameUnit;

namespace {

constexpr float HALF_WIDTH = 14;
constexpr float TUMBLE_REACH = 2;

}  // namespace

Cave::Cave() : GameMode(Enum::GAME_MODE::CAVE) {
    fenceX = HALF_WIDTH;
}

// The ground takes the dead along, and enemies while the party dashes: dead ones then go twice as fast.
void Cave::OnUnitStepped(GameUnit& unit) {
    const float way = MOVETOPOSSPD() * DeltaTime();
    if (unit.State() == UNIT_STATE::MOVE_NO_TARGET) return MoveToOriginalPos(unit, way);
    if (unit.IsDead()) unit.Move(-way);
    if (IsDashing() && unit.Data()->Group == UNIT_GROUP::ENEMY) unit.Move(-way);
}

void Cave::MoveToOriginalPos(GameUnit& runner, float way) {
    const float x = runner.Position().x, home = runner.originalPosition.x;
    if (runner.IsDashing())
        for (const Ref<GameUnit>& foe : Unit::UnitSnapshot(UnitsOf(UNIT_GROUP::ENEMY)))
            if (foe->Position().x - x < TUMBLE_REACH) foe->StartTumble();
    if (std::abs(x - home) > GameUnit::APPROX_DIST) runner.Move(x < home ? way : -way);
}

}  // namespace App::Game
