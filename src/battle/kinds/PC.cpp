/*
 * Sets a character up for a fight and plays the visits of those on stand-by. Init and Reset place
 * the body, clear the meters and then choose a routine: the base one for fighting, or StandByNext
 * for a visitor. StandByNext calls StepStandBy once a frame while the battle lasts, and the unit's
 * state carries the visit from waiting through running in, the skill and running out. `waitTime`
 * and `ignoreKeyEvent` are shared by these steps: the first delays entry and exit, the second
 * tells a skill that is merely shown from one that is really used.
 */
#include "battle/kinds/PC.h"

#include "battle/kinds/Shaman.h"
#include "battle/kinds/SpawnPoints.h"
#include "battle/kinds/WeaponSlots.h"
#include "battle/managers/Battle.h"
#include "battle/show/ObjectOption.h"
#include "battle/tools/BattleLog.h"
#include "core/enums/STANDBY_TYPE.h"
#include "core/pools/GlobalPool.h"
#include "engine/base/Dice.h"
#include "engine/motion/figure/Figure.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CStandby.h"

namespace App::Unit {

using namespace Enum;

namespace {

constexpr int DEATH_SOUND = 10006;
constexpr Vec3 PARKING_PLACE{-100, 0, 0};
constexpr Vec3 MINE_BENCH{-10000, 1000, 0};
constexpr float STAND_BY_X = -20;

// Where a stand-by character runs to, counted from the camera.
float StandByGoal(int charIdx) {
    return Global::Pool::IsTavikoo(charIdx) ? 0 : Global::Pool::IsOrvelin(charIdx) ? -4 : 6;
}

}  // namespace

void PC::Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode) {
    // Taken from the data, so a body of this class can also stand for an NPC_UNIT such as a boss;
    // the checks below depend on it.
    eGENERIC = data->GENERIC;
    GameUnit::Init(data, mode);
    // Spawn just fills `spawn`, so the body is moved there by hand. In a mode with waves this step
    // is skipped.
    if (!Rules().hasWaves) {
        Spawn();
        goViewer->SetWorldPosition(spawn);
    }
    if (unit->Group == UNIT_GROUP::ENEMY) lookAtOpt->ScaleX = true;
    LookAt({});
    InitWeapon();
    ApplyCostume();
    damageMeter = 0;
    killCount = 0;
    // Comes after InitWeapon, which would otherwise take the new weapon away again.
    if (const auto character = unit.As<App::Data::PC>(); character && character->Weapon() > 0)
        EquipWeapon(character->Weapon());

    if (eGENERIC == UNIT_GENERIC::NPC_UNIT)
        iNext = GetNext();
    else
        ChooseRoutine(Rules().standByVisits && IsStandBy());
}

void PC::Reset(Ref<Game::GameMode> mode) {
    goViewer->SetLocalScale(Vec3::One());
    goViewer->SetWorldPosition(spawn);
    ResetForStage(mode);
    // A character with a begin skill needs no step past the used one, because ChooseRoutine puts
    // the begin skill in its place.
    if (unit->Desc->BeginSkill < 1) LeaveUsedSkill();
    damageMeter = 0;
    killCount = 0;
    ApplyCostume();
    ChooseRoutine(IsStandBy());
}

void PC::ChooseRoutine(bool standsBy) {
    if (!standsBy) SetBeginSkillMode();
    iNext = standsBy ? StandByNext() : GetNext();
}

void PC::ResetBattle() {
    ForgetFight();
}

// A myth skill of that number goes before the character's own. An own skill below level 1 gives
// way to the next in turn, and if neither exists the current skill stays. Below 1, BeginSkill
// means that there is none.
void PC::SetBeginSkillMode() {
    const int seqNo = unit->Desc->BeginSkill;
    if (seqNo < 1) return;
    if (const Ref<CActive> myth = GetMythSkill(seqNo))
        pSkill = myth;
    else if (const Ref<CActive> own = unit->Active.GetOr(seqNo))
        pSkill = own->Level() < 1 ? GetNextSkill() : own;
    if (pSkill) pSkill->Distance = pSkill->Desc.Distance();
}

void PC::SkipSkill() {
    NextSkill();
    SetAni(UNIT_ANI::IDLE);
    _state = UNIT_STATE::IDLE;
}

void PC::Spawn() {
    if (unit->Desc->Pos == -1) return;
    // The table holds the party's side; an enemy gets the mirrored place, so x = -3 becomes 3.
    // Without a row the old place is kept.
    if (const auto point = SpawnPoints::AtPos(SpawnPoints::PARTY, unit->Desc->Pos))
        spawn = unit->Group == UNIT_GROUP::ENEMY ? point->WithX(-point->x) : *point;
}

void PC::Spawn(Ref<Game::GameMode> mode) {
    // Applies to modes with waves alone. Stand-by characters go to a bench far off the field, the
    // others to the first mine point, or keep their old place if the table has none.
    if (unit->Desc->Pos == -1 || !mode->Rules().hasWaves) return;
    spawn = IsStandBy() ? MINE_BENCH : SpawnPoints::FirstOf(SpawnPoints::MINE).value_or(spawn);
}

void PC::SpawnStandby() {
    goViewer->SetWorldPosition(Position().WithX(STAND_BY_X));
}

// A body that was used before still holds its last weapon.
void PC::InitWeapon() {
    WeaponSlots::Disarm(*aniMgr);
    weaponSprite = nullptr;
}

void PC::EquipWeapon(int idx) {
    WeaponSlots::Disarm(*aniMgr);
    if (idx == 0) return;
    if (!Rules().isDuel && !Global::Data::User().WeaponInven().ContainsKey(idx)) return;
    if (const Picture* weapon = WeaponSlots::Arm(*aniMgr, unit->Desc->Weapon, Table::Reader().Arms[idx].Sprite()))
        weaponSprite = weapon;
    // The stats are worked out again after the change of weapon.
    ResetStats();
}

void PC::SetEquip(const std::string& name, const std::string& sprite) {
    if (!name.empty()) WeaponSlots::Arm(*aniMgr, name, sprite);
}

void PC::AddDamageValue(const BigInteger& damage) {
    // Added before the mode is told, so that it reads the new total.
    damageMeter += damage;
    if (manager) manager->OnDamageDealt(*this);
}

void PC::OnDeadEvent(float /*duration*/) {
    Guard("PC.OnDeadEvent", [&] {
        const bool isBossFight = Rules().isBossFight;
        // A boss is reported to the mode and ends here, without the death sound or OnPcDead.
        if (isBossFight && eGENERIC == UNIT_GENERIC::NPC_UNIT) return manager->OnBossDead(unit->Idx());
        PlaySound(DEATH_SOUND);
        if (isBossFight) manager->OnPcDead(*this);
    });
}

Routine PC::BeginDance() {
    pDance = PCDance();
    co_await Wait::Frame();
}

Routine PC::StandByNext() {
    // With no time left to wait, WaitToEnter lets the character in on its first step, unless it
    // turns it away.
    waitTime = 0;
    _state = UNIT_STATE::STAND_BY_IDLE;
    forwardLimit = Dice::Game().Between(1, 2);
    while (manager->State() == STAGE_STATE::BATTLE) {
        co_await Wait::Frame();
        Guard("PC.StandByNext", [this] { StepStandBy(); });
    }
}

// One step of the visit; a state not listed, such as STAND_BY_END, does nothing, so a character
// that has left stays parked until the battle ends.
void PC::StepStandBy() {
    switch (State()) {
        case UNIT_STATE::STAND_BY_IDLE: return WaitToEnter();
        case UNIT_STATE::STAND_BY_FORWARD: SetAni(UNIT_ANI::RUN); return MoveForward();
        case UNIT_STATE::STAND_BY_SKILL:
            // Set before UseStandBySkill, which may replace it with ATTACK_BEGIN or RUN_AWAY. If
            // it stays, a skill that is merely shown goes straight on to LeaveAfterWait.
            _state = UNIT_STATE::ATTACK_ING;
            ignoreKeyEvent = !Global::Pool::IsOrvelin(unit->Idx());
            BattleLog::Write("standby", *this);
            waitTime = UseStandBySkill();
            return;
        case UNIT_STATE::IDLE: _state = UNIT_STATE::ATTACK_ING; return;
        case UNIT_STATE::ATTACK_BEGIN:
            if (!ignoreKeyEvent) return UseSkill();
            // The skill is only shown.
            waitTime = SetAni(UNIT_ANI::SKILL, pSkill->Desc.SeqNo());
            _state = UNIT_STATE::ATTACK_ING;
            return;
        case UNIT_STATE::ATTACK_ING:
            if (ignoreKeyEvent) return LeaveAfterWait();
            SkillING();
            // Renewed on every step of a real attack, so the character lingers about 0.2 seconds
            // after the last one.
            waitTime = 0.2f;
            return;
        case UNIT_STATE::ATTACK_END: return LeaveAfterWait();
        case UNIT_STATE::RUN_AWAY:
        case UNIT_STATE::STAND_BY_BACKWARD:
            LookAt(PARKING_PLACE);
            SetAni(UNIT_ANI::RUNAWAY);
            return MoveBackward();
        default: return;
    }
}

void PC::WaitToEnter() {
    if (Global::Pool::IsOrvelin(unit->Idx())) {
        const auto shaman = Global::Manager::Battle().Now()->GetUnit(PC_TYPE::ORVELIN).As<Shaman>();
        if (!shaman) return;
        // Without a full gauge this character turns round before it has run in. If the Shaman is
        // not found at all, it keeps waiting.
        if (!shaman->IsCanUseSpecialSkill()) {
            _state = UNIT_STATE::RUN_AWAY;
            return;
        }
    }
    waitTime -= manager->DeltaTime() * TimeScale();
    if (waitTime >= 0.5f) return;
    _state = UNIT_STATE::STAND_BY_FORWARD;
    LookAt({});
}

void PC::LeaveAfterWait() {
    waitTime -= manager->DeltaTime() * TimeScale();
    if (waitTime < 0) _state = UNIT_STATE::STAND_BY_BACKWARD;
}

void PC::MoveForward() {
    // Runs in at twice its speed; MoveBackward uses it once.
    Move(manager->MOVSPD(*unit, &buffs, 0) * manager->DeltaTime() * TimeScale() * 2);
    const float x = Position().x;
    const float goal = manager->CameraPos().x + StandByGoal(unit->Idx());
    // With the camera at x = 0, a goal of 6 and a limit of 1, it arrives once x is above 5. A
    // target stops it sooner, as soon as it is less than 0.5 short of it or past it.
    const bool arrived = goal - x < forwardLimit || (target && x > target->Position().x - 0.5f);
    if (!arrived) return;

    const Ref<CActive> skill = GetStandBySkill();
    if (skill) pSkill = skill;
    _state = skill ? UNIT_STATE::STAND_BY_SKILL : UNIT_STATE::RUN_AWAY;
}

void PC::MoveBackward() {
    Move(-manager->MOVSPD(*unit, &buffs, 0) * manager->DeltaTime() * TimeScale());
    // Runs on until it is more than 10 from the camera, then is parked far to the left.
    if (std::abs(Position().x - manager->CameraPos().x) <= 10) return;
    _state = UNIT_STATE::STAND_BY_END;
    goViewer->SetWorldPosition(PARKING_PLACE);
}

// Matches the table's id with that of the skill in effect, not with the sequence number, and
// answers null when the row or the skill is missing.
Ref<GameUnit::CActive> PC::GetStandBySkill() const {
    const TBL::Data::CStandby* row = Table::GenData().Standby.Find(unit->Idx());
    if (!row) return nullptr;
    for (const auto& [seqNo, skill] : unit->Active)
        if (skill->ApplySkill()->ID == row->SkillID()) return skill;
    return nullptr;
}

// For types other than RANDOM_SKILL it answers 0 and touches nothing, so `ignoreKeyEvent` stays
// set and the character leaves again.
float PC::UseStandBySkill() {
    const Ref<CActive> skill = GetStandBySkill();
    if (!skill || Table::GenData().Standby[unit->Idx()].Type() != static_cast<int>(STANDBY_TYPE::RANDOM_SKILL))
        return 0;
    // From here StepStandBy runs a real attack with UseSkill and SkillING. Without a target the
    // character turns back instead.
    ignoreKeyEvent = false;
    pSkill = skill;
    FindTarget(false);
    _state = target ? UNIT_STATE::ATTACK_BEGIN : UNIT_STATE::RUN_AWAY;
    return 0;
}

}  // namespace App::Unit
