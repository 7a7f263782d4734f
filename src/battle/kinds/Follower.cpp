/*
 * Steers a unit that trails the party. GetNext calls Follow once a frame, which lets a running
 * jump go first and otherwise acts on _state: IDLE chooses a leader, MOVE alternates between
 * closing up and dropping back, and RUN_AWAY plays the flight when no leader is left. The fields
 * moveStep, nextMove and target carry the walk from frame to frame, and subclasses vary it through
 * the virtual methods called here.
 */
#include "battle/kinds/Follower.h"

#include "battle/kinds/SpawnPoints.h"
#include "battle/mode/GameMode.h"
#include "engine/base/Dice.h"
#include "engine/base/Time.h"
#include "engine/motion/figure/Figure.h"

namespace App::Unit {

using namespace Enum;

void Follower::Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode) {
    GameUnit::Init(std::move(data), std::move(mode));
    Spawn();
    LookAt({});
}

void Follower::Spawn() {
    // With Pos -1 the unit stays where it is, as it also does when SpawnPoints has no point for
    // it.
    if (unit->Desc->Pos == -1) return;
    if (const auto point = SpawnPoints::AtPos(static_cast<int>(unit->Group), unit->Desc->Pos))
        goViewer->SetWorldPosition(*point);
}

Ref<GameUnit> Follower::FindNext() const {
    Ref<GameUnit> rearmost;
    for (const Ref<GameUnit>& other : manager->UnitsOf(UNIT_GROUP::PLAYER)) {
        if (other->IsDead() || other->Data()->IsStandBy) continue;
        if (!rearmost || other->Position().x < rearmost->Position().x) rearmost = other;
    }
    return rearmost;
}

Routine Follower::GetNext() {
    while (true) {
        Guard("Follower.Follow", [this] { Follow(); });
        co_await Wait::Frame();
    }
}

void Follower::Follow() {
    if (!RideJump()) ActOnState();
}

bool Follower::RideJump() {
    if (manager->State() == STAGE_STATE::JUMP && !IsDead()) {
        if (!pJump) pJump = BeginJump();
        if (Advance(pJump)) return true;
    }
    // Dropped once the jump or its stage state ends, so that the next jump starts from its
    // beginning.
    pJump = {};
    return false;
}

void Follower::ActOnState() {
    switch (State()) {
        case UNIT_STATE::IDLE: return Idle();
        case UNIT_STATE::MOVE:
            // A leader who dances keeps its distance from the helper, and would never be caught up with.
            if (!WantsToDance() || (moveStep == MoveStep::FORWARD && manager->State() != STAGE_STATE::DANCE))
                return Walk();
            _state = UNIT_STATE::DANCE;
            return;
        case UNIT_STATE::RUN_AWAY: return RunAwayStep();
        case UNIT_STATE::DANCE: return Dance();
        default: return;
    }
}

void Follower::Idle() {
    SetAni(UNIT_ANI::IDLE);
    target = FindNext();
    if (target) return SetOut();
    nextMove = 1;
    runTime = 2;
    _state = UNIT_STATE::RUN_AWAY;
}

void Follower::SetOut() {
    nextMove = Dice::Game().Between(0.5f, 1.5f);
    moveStep = MoveStep::FORWARD;
    _state = UNIT_STATE::MOVE;
}

void Follower::Walk() {
    if (!target || target->IsDead())
        _state = UNIT_STATE::IDLE;
    else if (moveStep == MoveStep::FORWARD)
        StepForward();
    else
        StepBack();
}

// The longer way needed from a stand keeps the animation from flickering at the limit: with near 2
// and shortest 1 it sets off at a gap of 3, but once running goes on until the gap is under 2.
bool Follower::RunsOn(float way, float near, float shortest) {
    nextMove -= deltaTime();
    const bool runs = nextMove < 0 && std::abs(way) >= (aniNow == UNIT_ANI::RUN ? near : near + shortest);
    SetAni(runs ? UNIT_ANI::RUN : UNIT_ANI::IDLE);
    return runs;
}

void Follower::StepForward() {
    constexpr float NEAR = 2, SHORTEST = 1;
    const float way = PlaceBehind(*target) - Position().x;
    if (RunsOn(way, NEAR, SHORTEST)) {
        FaceLeader(*target);
        Move((way > 0 ? 1 : -1) * Stride(manager->MOVSPD(*unit, nullptr, 0)));
    } else if (nextMove < 0 && std::abs(way) < NEAR) {
        // Close enough. At a gap between 2 and 3 a standing follower neither runs nor turns back.
        TurnBack();
    }
}

void Follower::TurnBack() {
    nextMove = 1;
    moveStep = MoveStep::BACK;
    moveX = Position().x - DrawStepBack();
}

float Follower::DrawStepBack() const {
    return Dice::Game().Between(1, 2);
}

// The follower walks backward, and unevenly.
void Follower::StepBack() {
    const float way = moveX - Position().x;
    // A way under 1.6 is not begun from a stand: the follower then only waits out nextMove and
    // goes forward again.
    if (RunsOn(way, 1, 0.6f)) {
        Move((way > 0 ? 1 : -1) * Stride(unit->Desc->MOVSPD) * Dice::Game().Unit());
    } else if (nextMove < 0) {
        nextMove = 1;
        moveStep = MoveStep::FORWARD;
    }
}

// Idle sets both clocks: one second of standing, counted by deltaTime(), and two until defeat,
// counted in unscaled time, so the battle's speed does not change when the stage is lost.
void Follower::RunAwayStep() {
    nextMove -= deltaTime();
    if (nextMove < 0) {
        SetAni(UNIT_ANI::RUNAWAY);
        LookAt(LOOK_LEFT);
        Move(-2 * Stride(unit->Desc->MOVSPD));
    }
    if (!Rules().loneHelperLoses) return;
    runTime -= Time::UnscaledDelta();
    if (runTime < 0 && manager->State() != STAGE_STATE::FAIL) manager->SetState(STAGE_STATE::FAIL);
}

float Follower::LoopAs(UNIT_ANI ani, const std::string& name) {
    if (!name.empty()) return PlayAs(ani, name, true);
    aniMgr->timeScale = TimeScale();
    aniNow = ani;
    aniName = aniMgr->AnimationName();
    return AniPlayTime(aniName);
}

float Follower::Stride(float speed) const {
    return speed * manager->DeltaTime() * TimeScale();
}

}  // namespace App::Unit
