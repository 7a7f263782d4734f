/*
 * Runs a unit's state machine, one step a frame. GetNext() loops over Step(), which first deals
 * with what can take up the whole step, such as a lost body, the walk to the goal, a dance, a jump
 * or a stun, and only then lets Act() do the work of the current _state. SetState() refuses some
 * changes; code that must not be refused writes _state directly.
 */
#include "battle/mode/GameMode.h"
#include "battle/tools/BattleLog.h"
#include "battle/units/GameUnit.h"
#include "core/pools/GlobalPool.h"
#include "tables/Tables.h"

namespace App::Unit {

using Enum::STAGE_STATE;
using Enum::UNIT_ANI;
using Enum::UNIT_GROUP;
using Enum::UNIT_STATE;

namespace {
constexpr float SHORTEST_DELAY = 0.01f;
constexpr float FLIGHT_LENGTH = 10;
constexpr int SOUL_SKILL = 3;
}  // namespace

// DEAD cannot be left through here. ATTACK_END is refused during ATTACK_DELAY, because EndAttack()
// would then run a second time, start another delay and move the rotation on by one more skill.
void GameUnit::SetState(UNIT_STATE value) {
    if (value == _state || _state == UNIT_STATE::DEAD) return;
    if (value == UNIT_STATE::ATTACK_END && (_state == UNIT_STATE::ATTACK_DELAY || _state == UNIT_STATE::MOVE_NO_TARGET))
        return;
    _state = value;
    if (value == UNIT_STATE::MOVE_NO_TARGET) LookAt(LOOK_RIGHT);
}

Routine GameUnit::GetNext() {
    if (_state != UNIT_STATE::DEAD) _state = UNIT_STATE::IDLE;
    for (;;) {
        co_await Wait::Frame();
        Guard("GameUnit.Step", [this] { Step(); });
        LogState();
    }
}

void GameUnit::LogState() {
    if (std::exchange(loggedState, _state) != _state) BattleLog::Write("state", *this, _state);
}

void GameUnit::Step() {
    if (!goUnit || !goViewer) {
        // Without a body there is no fall to wait for.
        hp.now = 0;
        _state = UNIT_STATE::DEAD;
        isTerminated = true;
        return;
    }

    CheckEndSummonTimer();
    CheckEndRageMode();
    StepFlash();
    StepSpeech();
    if (StepStageMotion() || _state == UNIT_STATE::TUMBLE) return;

    CheckAppliedBuff();
    // Set again on each step while stunTime is above 0, so Act() is not reached. Once the time is
    // up, the STUN case there returns the unit to IDLE.
    if (stunTime > 0 && !IsDead()) {
        _state = UNIT_STATE::STUN;
        SetAni(UNIT_ANI::STUN);
        return;
    }

    Act();
    if (inBattle && manager) manager->OnUnitStepped(*this);
}

// The walk to the goal, the dance and the jump. True when one of them takes up the step.
bool GameUnit::StepStageMotion() {
    if (isClearStage || manager->IsEnd()) {
        // Monsters leave once the battle is decided: if they did while the last hero still falls, they would lose it.
        if (Rules().monstersLeave && unit->Group == UNIT_GROUP::ENEMY && manager->IsEnd()) {
            if (manager->DoVictorsStay()) {
                SetAni(UNIT_ANI::IDLE);
                return true;
            }
            isTerminated = true;
        }
        MoveToTarget();
        return true;
    }

    if (manager->State() == STAGE_STATE::DANCE) {
        if (!IsDead()) {
            if (!pDance) pDance = BeginDance();
            if (Advance(pDance)) return true;
        }
        pDance = {};
    } else if (pDance) {
        // Once the battle has left DANCE, an unfinished dance still moves on, but its result no
        // longer holds up the step.
        Advance(pDance);
    }

    if (manager->State() == STAGE_STATE::JUMP) {
        if (!IsDead()) {
            if (Global::Pool::IsOrvelin(unit->Idx()) && pSkill && pSkill->Desc.SeqNo() == SOUL_SKILL &&
                _state == UNIT_STATE::ATTACK_ING) {
                // The running attack is dropped and the next skill chosen before the jump begins,
                // so the attack is not resumed after landing.
                _state = UNIT_STATE::IDLE;
                NextSkill();
            }
            if (!pJump) pJump = BeginJump();
            if (Advance(pJump)) return true;
        }
        pJump = {};
    }
    return false;
}

void GameUnit::Act() {
    switch (_state) {
        case UNIT_STATE::IDLE:
            SetAni(UNIT_ANI::IDLE);
            if (IsFenced() && IsStandBy()) break;  // on the mine's bench
            if (IsFenced() && !IsInField(Position().x))
                _state = UNIT_STATE::RETURN_FIELD;
            else
                FindTarget(false);
            break;
        case UNIT_STATE::MOVE:
            SetAni(UNIT_ANI::RUN);
            MoveToTarget();
            break;
        case UNIT_STATE::ATTACK_BEGIN:
            if (IsFenced() && !IsInField(Position().x))
                _state = UNIT_STATE::RETURN_FIELD;
            else
                UseSkill();
            break;
        case UNIT_STATE::ATTACK_ING: SkillING(); break;
        case UNIT_STATE::ATTACK_END: EndAttack(); break;
        case UNIT_STATE::DEAD: LieDead(); break;
        case UNIT_STATE::RUN_AWAY: Flee(); break;
        case UNIT_STATE::STUN: _state = UNIT_STATE::IDLE; break;
        case UNIT_STATE::RETURN_FIELD: ReturnToField(); break;
        case UNIT_STATE::MOVE_NO_TARGET:
            EndDash();
            SetAni(UNIT_ANI::RUN);
            break;
        default: break;  // a timer, a routine or an event leads out of the others
    }
}

void GameUnit::EndAttack() {
    // A RUN_ATTACK lets the rest of its animation play out before the delay begins. With 0.35 s
    // left and steps of 0.1 s, four steps only count down and the fifth goes on.
    if (dash.aniRest > 0 && IsSkillOfType(Enum::SKILL_TYPE::RUN_ATTACK)) {
        dash.aniRest -= ScaledDelta();
        return;
    }

    SetAni(UNIT_ANI::IDLE);
    if (const float delay = manager->ATTDELAY(*unit, &buffs, 0); delay < SHORTEST_DELAY) {
        _state = UNIT_STATE::IDLE;
    } else {
        _state = UNIT_STATE::ATTACK_DELAY;
        AddTimer(delay, [this](const Arg&, TimerState st) { ApplyDelayEvent(st); });
    }
    // Comes before NextSkill(), while pSkill is still the skill that has just ended.
    OnAttackEndEvent();
    NextSkill();
}

void GameUnit::LieDead() {
    if (aniNow != UNIT_ANI::DIE) {
        if (deadBySkill && goHp && tpRoot) goHp->SetParent(tpRoot, Node::KEEP_WORLD);
        const float duration = SetAni(UNIT_ANI::DIE);
        aniNow = UNIT_ANI::DIE;  // it dies once, whatever its figure can show
        AddTimer(duration, [this](const Arg&, TimerState st) {
            if (st == TimerState::END) ApplyDeadEvent();
        });
        Guard("GameUnit.OnDeadEvent", [&] { OnDeadEvent(duration); });
    }

    // deadTTL counts down beside the timer above, so ApplyDeadEvent() is reached even if that
    // timer is cancelled.
    deadTTL -= ScaledDelta();
    if (deadTTL < 0) ApplyDeadEvent();
}

void GameUnit::Flee() {
    if (aniNow != UNIT_ANI::RUNAWAY) {
        SetAni(UNIT_ANI::RUNAWAY);
        LookAt(LOOK_LEFT);
        // Set once, on the first step of the flight: from x = 4 the goal lies at -6, and
        // MoveToTarget() reports the flight when the unit is left of it. Set on each step, the
        // goal would recede with the unit.
        manager->SetGoalX(Position().x - FLIGHT_LENGTH);
    }
    MoveToTarget();
}

void GameUnit::ReturnToField() {
    const float x = Position().x;
    if (IsInField(x)) {
        _state = UNIT_STATE::IDLE;
        return;
    }
    SetAni(UNIT_ANI::RUN);
    // Points back towards 0: at -12 with a fence of 10 the unit runs right until it is at -10 or
    // further in.
    const float direction = x < 0 ? 1 : -1;
    LookAt({direction, 0, 0});
    Move(direction * manager->MOVSPD(*unit, &buffs, 0) * manager->DeltaTime() * _timeScale);
}

// A FenceX() of 0 or less means that the battle has no fence.
bool GameUnit::IsFenced() const {
    return manager->FenceX() > 0;
}

bool GameUnit::IsInField(float x) const {
    return std::abs(x) <= manager->FenceX();
}

// A callback that captures no more than the unit and a number stays off the heap.
Lease<Core::WaitTimer> GameUnit::AddTimer(float seconds, std::function<void(const Arg&, TimerState)> call) {
    return timers.AddTimer(seconds, {this, std::move(call)});
}

}  // namespace App::Unit
