/*
 * Moves a unit outside its normal walk: knock-backs that throw it in an arc, and dashes that carry
 * a skill to its goal and hit foes on the way. Both run as routines that take one step per frame
 * and share state with the rest of the unit through push and dash. Other methods end a dash by
 * changing dash.state, which RUN notices at its next check. Hits go through StrikeTouched, which
 * uses dash.skill and a list of units already dealt with, so that skill must be set before any
 * collision check.
 */
#include "battle/mode/GameMode.h"
#include "battle/tools/BattleLog.h"
#include "battle/units/GameUnit.h"
#include "battle/units/OffList.h"
#include "battle/units/UnitSnapshot.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/motion/figure/Figure.h"
#include "tables/Tables.h"
#include "tables/rows/CSkillMove.h"

namespace App::Unit {

using Enum::SKILL_MOVE;
using Enum::STAGE_STATE;
using Enum::UNIT_ANI;
using Enum::UNIT_STATE;

// What a dash keeps from frame to frame.
struct GameUnit::Stretch {
    // Of the last stretch, during which the skill's animation plays.
    float ClosingSpeed() const { return row.SkillAniDist() / std::max(row.ReachMoveTime(), 0.001f); }
    // How far beside a unit a pass still hits it.
    float Gap() const { return std::max(speed * 0.5f * 0.125f, 0.0f); }

    TBL::Data::CSkillMove row;
    Vec3 reach = {};
    float speed = 0;
    float atkRatio = 0;
};

namespace {

constexpr float KNOCK_BACK_SECONDS = 2, KNOCK_BACK_LIMIT = -14;
constexpr float TOUCH_MARGIN = 0.5f;
constexpr float ARRIVED = 1e-5f;

// The skill's first key event holds the number of its move row. Callers test the row, since a
// skill may have none.
TBL::Data::CSkillMove MoveOf(const Data::CActive& skill) {
    return Table::Reader().SkillMove.Find(ToInt(skill.Desc.KeyEvent(0)));
}

// The last such event of the whole figure.
float TimeOfMoveStart(const FigureData& figure) {
    // A figure without such a cue gives 0, the same value that StepDash takes as not yet set.
    float time = 0;
    for (const FigureAnimation& animation : figure.animations)
        for (const FigureAnimation::Cue& cue : animation.events)
            if (cue.name == "move_start") time = cue.time;
    return time;
}

}  // namespace

// Old timers and the running attack go first, so neither can act on the unit while it is pushed.
// The push leads away from the sender: a sender on the left gives a positive way.
void GameUnit::KnockBack(const GameUnit& sender, const ApplySkill& apply) {
    timers.CancelAllTimer(false);
    AbandonAttack();

    const float length = apply.Buff_Par.empty() ? 0 : apply.Buff_Par.front();
    const float way = sender.Position().x < Position().x ? length : -length;
    BattleLog::Write("knock-back", *this, way, apply.Buff);
    if (apply.Buff == Enum::SKILL_BUFF::KNOCK_BACK_FAST) {
        Move(way);
    } else {
        // An earlier push must end before the new one starts, because KnockBackMotion takes the
        // current height as the ground. Starting in mid-air would leave the unit floating there.
        EndKnockBack();
        push.motion = RunOffList(this, KnockBackMotion(way));
    }

    _state = UNIT_STATE::DAMAGED;
    AddTimer(SetAni(UNIT_ANI::DAMAGED), [this](const Arg&, TimerState) { ApplyDamagedEvent(); });
}

Routine GameUnit::KnockBackMotion(float dest) {
    const Vec3 begin = Position();
    // The left limit cuts the push short: from -12 with a push of -5 the unit lands at -14, not
    // -17.
    const Vec3 end = begin.WithX(std::max(begin.x + dest, KNOCK_BACK_LIMIT));
    const Vec3 center = (begin + end) * 0.5f;
    // The unit's own time scale wins when it is positive; at scale 2 the push takes 1 second
    // instead of 2.
    const float journeyTime = KNOCK_BACK_SECONDS / (_timeScale > 0 ? _timeScale : manager->TimeScale());
    // The limits are copied before the first wait, as the manager may be gone afterwards.
    const float minX = manager->MinX, maxX = manager->MaxX;
    // A positive push.time also tells the rest of the unit that a push is under way; IsDashBroken
    // relies on it. Setting it to zero ends the loop at its next check.
    push.time = journeyTime;
    push.groundY = begin.y;

    for (float startTime = 0; push.time > 0;) {
        co_await Wait::Frame();
        if (IsDead() || !manager) break;
        // A pause skips both clocks below, so the push resumes where it stopped.
        if (manager->IsPause()) continue;

        _state = UNIT_STATE::DAMAGED;
        SetAni(UNIT_ANI::KNOCK_BACK);
        startTime += _deltaTime;
        // Slerp swings the offset from the midpoint round from one end to the other, so the path
        // leaves the straight line. The stored ground height is needed to bring the unit down
        // afterwards.
        const Vec3 pos =
            startTime < journeyTime ? center + Slerp(begin - center, end - center, startTime / journeyTime) : end;
        goViewer->SetWorldPosition(pos);
        // The exact comparison works because pos is set to end itself once the time is up. Equal
        // limits mean that there is no border to check.
        if (pos.x == end.x || (minX != maxX && (pos.x < minX || pos.x > maxX))) break;
        push.time -= Time::Delta();
    }

    push.time = 0;
    if (IsDead()) co_return;
    goViewer->SetWorldPosition(Position().WithY(push.groundY));
    _state = UNIT_STATE::IDLE;
}

// This does not stop the routine itself; EndKnockBack does that and also sets the unit on the
// ground.
void GameUnit::StopKnockBackState() {
    push.time = 0;
    if (!IsDead()) _state = UNIT_STATE::IDLE;
}

// Ends a knock-back without its last step: the unit drops to the ground where it is.
void GameUnit::EndKnockBack() {
    if (push.motion && goViewer) goViewer->SetWorldPosition(Position().WithY(push.groundY));
    push.motion.Stop();
    push.time = 0;
}

void GameUnit::StopMotions() {
    EndKnockBack();
    // The state must change as well as the routine: a stopped RUN can no longer do it, and
    // IsDashRunning would go on answering true.
    EndDash();
    dash.motion.Stop();
    runningAway.Stop();
}

Routine GameUnit::TumbleMotion() {
    co_await Wait::Frame();
}

// The skill must be chosen beforehand, since pSkill is read without a check. The state is set
// before RUN starts because its loop depends on it, and the skill is stored because pSkill may
// change during the dash.
void GameUnit::StartDash() {
    const TBL::Data::CSkillMove row = MoveOf(*pSkill);
    if (!row || !target || IsDead()) return;
    BattleLog::Write("dash", *this, target);
    dash.state = SKILL_MOVE::MOVE;
    dash.isReverse = target->Position().x < Position().x;
    dash.skill = pSkill;
    dash.motion.Stop();
    dash.motion = RunOffList(this, RUN(row));
}

// The rate grows with the level: a base of 1.5 and 0.1 per level give 1.8 at level 3. The struck
// list is separate from passed, so a foe hit on the way can be hit again here.
void GameUnit::StrikeAtDashEnd() {
    const TBL::Data::CSkillMove row = MoveOf(*pSkill);
    if (!row || IsDead()) return;
    dash.skill = pSkill;
    struck.clear();
    CheckEndCollision(struck, row.EndAtkRatio() + static_cast<float>(pSkill->Level()) * row.EndAtkRatioPerLevel(),
                      row.EndTargetAreaFront(), row.EndTargetAreaEnd(), false);
}

// A failed start or step ends the dash rather than leaving it running. The state is checked again
// after the wait, because other code may have ended the dash meanwhile.
Routine GameUnit::RUN(TBL::Data::CSkillMove row) {
    Stretch way{row};
    passed.clear();
    if (!Guard("GameUnit.RUN", [&] { BeginDash(way); })) EndDash();
    while (IsDashRunning()) {
        co_await Wait::Frame();
        if (IsDashRunning() && !Guard("GameUnit.RUN", [&] { StepDash(way); })) EndDash();
    }
    // If another skill has been chosen since, the attack now running is not this dash's to end.
    if (pSkill == dash.skill) EndAttackWithoutDash();
}

void GameUnit::BeginDash(Stretch& way) {
    const TBL::Data::CSkillMove row = way.row;
    LookAt(dash.isReverse ? LOOK_LEFT : LOOK_RIGHT);

    const Vec3 pivot = row.Pivot() == 0 ? Position() : target->Position();
    // Pivot 0 measures from the unit itself, any other value from the target. With the target at 5
    // and Modx 3 the goal is 8, or 2 in reverse, kept within the stage; Modx 0 aims at the target
    // itself.
    if (row.Pivot() != 0 && row.Modx() == 0)
        way.reach = pivot;
    else if (dash.isReverse)
        way.reach = Position().WithX(std::max(pivot.x - row.Modx(), manager->MinX));
    else
        way.reach = Position().WithX(std::min(pivot.x + row.Modx(), manager->MaxX));

    // AniIdx counts from 1 while Loops counts from 0.
    if (!unit->Ani.Loops(row.AniIdx() - 1).empty()) SetAni(UNIT_ANI::SKILL_LOOP, row.AniIdx());
    way.atkRatio = row.HitAtkRatio() + static_cast<float>(dash.skill->Level()) * row.HitAtkRatioPerLevel();
    // Without a loop the skill's animation may already be playing, and the whole way is then run
    // at the closing speed.
    way.speed = aniNow == UNIT_ANI::SKILL ? way.ClosingSpeed() : row.MoveSpeed();
}

void GameUnit::StepDash(Stretch& way) {
    if (IsDashBroken(way)) return EndDash();

    const TBL::Data::CSkillMove row = way.row;
    // The goal follows a moving target; if the target is lost, the last goal stays.
    if (row.Pivot() == 1 && row.Modx() == 0 && target) way.reach = target->Position();
    if (!manager->IsPause())
        goViewer->SetWorldPosition(MoveTowards(Position(), way.reach, manager->DeltaTime() * way.speed * _timeScale));

    const float left = std::abs(Position().x - way.reach.x);
    // The lower bound lets a dash with SkillAniDist 0 still pass through REACH, so its skill
    // begins even if the next test ends the dash in the same step.
    if (dash.state == SKILL_MOVE::MOVE && left < std::max(row.SkillAniDist(), ARRIVED)) {
        dash.state = SKILL_MOVE::REACH;
        way.speed = way.ClosingSpeed();
        if (dash.aniStart == 0 && aniNow == UNIT_ANI::SKILL) dash.aniStart = TimeOfMoveStart(*aniMgr->Data());
        BeginSkill(row.ReachMoveTime());
    }
    if (dash.state == SKILL_MOVE::REACH && left < ARRIVED) return EndDash();
    CheckCollision(passed, way.atkRatio, way.Gap(), false);
}

// More than a question: it clears a running push and uses up stunTime, so call it once per step.
// The manager is tested first because the later tests need it.
bool GameUnit::IsDashBroken(const Stretch& way) {
    if (!manager) return true;
    if (manager->IsBonusStage() || manager->State() == STAGE_STATE::JUMP || manager->BreaksDash(*this, way.row))
        return true;
    if (IsDead()) return true;
    if (push.time > 0) {
        StopKnockBackState();
        return true;
    }
    return std::exchange(stunTime, 0) > 0 || _state == UNIT_STATE::DAMAGED || isTerminated || manager->IsEnd();
}

bool GameUnit::IsDashRunning() const {
    return dash.state == SKILL_MOVE::MOVE || dash.state == SKILL_MOVE::REACH;
}

void GameUnit::EndDash() {
    if (IsDashRunning()) dash.state = SKILL_MOVE::END;
}

// Only a dash that comes near its goal arms the end of its skill. Without one the attack would last for ever.
void GameUnit::EndAttackWithoutDash() {
    if (_state != UNIT_STATE::ATTACK_ING || IsDashRunning() || (pSkill && pSkill->Tag && pSkill->Tag->IsArmed()))
        return;
    dash.aniRest = 0;
    SetState(UNIT_STATE::ATTACK_END);
}

// Tests a box around the unit. With Width 1 a point may lie 1 away in x, or 1.5 with expand.
bool GameUnit::IsCollision(Vec3 pos, bool expand) const {
    const float margin = expand ? TOUCH_MARGIN : 0;
    const Vec3 apart = pos - Position();
    return std::abs(apart.x) <= unit->Desc->Width + margin && std::abs(apart.y) <= unit->Desc->Height + margin;
}

// Height is ignored here; StrikeTouched sorts out air and ground units by type.
bool GameUnit::IsCollision(Vec3 pos, float gap, bool expand) const {
    return std::abs(pos.x - Position().x) <= unit->Desc->Width + (expand ? gap : 0);
}

bool GameUnit::IsEndCollision(Vec3 pos, float frontX, float endX, bool expand) const {
    const float x = Position().x, width = unit->Desc->Width;
    if (expand) return x - width + frontX <= pos.x && pos.x <= x + width + endX;
    // The foe's centre must lie in the window around pos: at 4 with frontX -1 and endX 2, that is
    // from 3 to 6.
    return pos.x + frontX <= x && x <= pos.x + endX;
}

template <class Touches>
bool GameUnit::StrikeTouched(HitSet& attacked, float atkRate, bool isEndAtk, bool onlyFirst, Touches touches) try {
    using Enum::UNIT_TYPE_AIRGROUND;
    const Ref<CActive> skill = dash.skill;
    const auto reach = static_cast<UNIT_TYPE_AIRGROUND>(skill->Desc.AirGround());

    for (const Ref<GameUnit>& foe : UnitSnapshot(manager->UnitsOf(AttackGroup()))) {
        if (std::ranges::find(attacked, foe->unit->UUID) != attacked.end()) continue;
        const bool isOut = (reach != UNIT_TYPE_AIRGROUND::BOTH && reach != foe->unit->Desc->AirGround) ||
                           foe->IsDead() || foe->IsStandBy();
        if (!isOut && !touches(*foe)) continue;

        // Foes are noted before the blow, so one that fails is not repeated at the next step.
        // Those out of reach by type, dead or on stand-by are noted untouched and stay exempt
        // while the same list is in use.
        attacked.push_back(foe->unit->UUID);
        if (isOut) continue;
        ApplySkillDamageBySkillMove(*skill->apply, atkRate, foe, 0, isEndAtk);
        if (onlyFirst) return true;
    }
    return false;
} catch (const std::exception& error) {
    ReportException("GameUnit.CheckCollision", error);
    return false;
}

bool GameUnit::CheckCollision(HitSet& attacked, float atkRate, float gap, bool onlyFirst) {
    return StrikeTouched(attacked, atkRate, false, onlyFirst,
                         [pos = Position(), gap](const GameUnit& foe) { return foe.IsCollision(pos, gap, true); });
}

bool GameUnit::CheckEndCollision(HitSet& attacked, float atkRate, float frontX, float endX, bool onlyFirst) {
    return StrikeTouched(attacked, atkRate, true, onlyFirst, [&, pos = Position()](const GameUnit& foe) {
        return foe.IsEndCollision(pos, frontX, endX, false);
    });
}

}  // namespace App::Unit
