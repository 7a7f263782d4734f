/*
 * Moves a unit and turns its body. MoveToTarget() works out the step from speed, frame time and
 * time scale, and passes it to the walk to the goal, the flight or the walk to a foe. Enemies are
 * kept out of the walk to the goal.
 */
#include "battle/managers/Battle.h"
#include "battle/show/ObjectOption.h"
#include "battle/units/GameUnit.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"

namespace App::Unit {

using Enum::UNIT_ANI;
using Enum::UNIT_GROUP;
using Enum::UNIT_STATE;

void GameUnit::MoveToTarget() {
    if (IsDead()) return;
    const bool walked = Guard("GameUnit.MoveToTarget", [&] {
        const float step = manager->MOVSPD(*unit, &buffs, 0) * manager->DeltaTime() * _timeScale;
        if ((isClearStage || manager->IsEnd()) && unit->Group != UNIT_GROUP::ENEMY) {
            WalkToGoal(step);
        } else if (_state == UNIT_STATE::RUN_AWAY) {
            if (Position().x > Rules().leftEdge) Move(-step);
            if (Position().x < manager->GoalX()) manager->RunAway();
        } else {
            WalkToTarget(step);
        }
    });
    // A walk that failed leaves the unit idle and without either target, so that its next step
    // searches afresh; a dead unit keeps its state.
    if (walked || IsDead()) return;
    _state = UNIT_STATE::IDLE;
    target = search.moveTarget = nullptr;
}

void GameUnit::WalkToGoal(float step) {
    if (Position().x < manager->GoalX()) LookAt(manager->Goal());
    SetAni(UNIT_ANI::RUN);
    Move(step);
    if (Position().x < manager->GoalX() || speech.motion) return;

    // A summon that arrives does not end the stage; it leaves once its own time is over.
    if (!isSummon) {
        manager->StageEnd(true);
    } else if (summoned.isOver) {
        ResetSummontimer();
        isTerminated = true;
    }
}

void GameUnit::WalkToTarget(float step) {
    const Ref<GameUnit> aim = target ? target : search.moveTarget;
    if (!aim || aim->IsDead()) {
        _state = UNIT_STATE::IDLE;
        return;
    }

    // Once a second it looks whether somebody else is the better target. By the frames' clock, not the device's, so
    // that the same frame times give the same battle in a window too.
    if (ToInt64(lastFindTime) != ToInt64(Time::Game())) {
        // Whole seconds are compared: going from 3.98 to 4.01 searches, from 4.01 to 4.9 does not.
        // The starting value of -1 makes the first walk search at once.
        FindTarget(true);
        lastFindTime = Time::Game();
    }

    if (CheckUseSkill(rage.isOn ? aim : nullptr)) {
        // UseSkill() works on target alone, so the foe of the rage walk has to become it first.
        if (rage.isOn && !target) target = search.moveTarget;
        _state = UNIT_STATE::ATTACK_BEGIN;
        return;
    }
    LookAt(aim->Position());
    Move(Position().x < aim->Position().x ? step : -step);
}

void GameUnit::Move(float step) {
    if (goViewer) goViewer->Translate({step, 0, 0});
}

void GameUnit::LookAt(Vec3 point) {
    if (!goUnit || !lookAtOpt || !unit->Desc) return;
    // A unit at x = 5 that looks at 2 is mirrored if its figure faces right, and left as it is if
    // FacesLeft is set.
    const bool reverse = (Position().x > point.x) != lookAtOpt->FacesLeft;
    if (lookAtOpt->RotationY) goUnit->SetLocalRotation({0, reverse ? 180.0f : 0, 0});
    if (lookAtOpt->ScaleX) {
        const float scale = unit->Ani.Scale();
        goUnit->SetLocalScale({reverse ? -scale : scale, scale, 1});
    }
    lookAtOpt->SetReverse(reverse);
    LastLookAt = reverse;
}

}  // namespace App::Unit
