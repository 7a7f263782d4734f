/*
 * Chooses a unit's next skill, starts it and delivers its hits until the attack ends. NextSkill()
 * fills pSkill from mine mode, rage or the rotation; UseSkill() starts it, and BeginSkill() shows
 * it and arms the timer that marks its end. ApplySkillEvent() hands the KeyEvent entries one by
 * one to DeliverHit(). ParamIdx on the skill counts the entries already used, so the animation and
 * the timer never deliver the same one twice.
 */
#include "battle/kinds/Summon.h"
#include "battle/managers/Battle.h"
#include "battle/tools/BattleLog.h"
#include "battle/units/GameUnit.h"
#include "engine/base/Numbers.h"
#include "model/units/NPC.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CMythArmsSkill.h"

namespace App::Unit {

using Enum::SKILL_TYPE;
using Enum::UNIT_ANI;
using Enum::UNIT_STATE;

namespace {
constexpr float END_AHEAD = 0.2f;  // a skill ends this long before its animation
constexpr float SHORTEST_SKILL = 0.1f;
constexpr float DASH_END_AHEAD = 0.05f;
}  // namespace

bool GameUnit::IsSkillOfType(SKILL_TYPE type) const {
    return pSkill && pSkill->Desc.Type() == static_cast<int>(type);
}

int GameUnit::GetSkillLevel(int seqNo) const {
    const Ref<CActive>* skill = unit->Active.Find(seqNo);
    return skill ? (*skill)->Level() : 0;
}

// Mine mode lasts for one call and goes before rage; summons skip both. If the unit lacks the mine
// skill or the myth form of its rage skill, the current pSkill stays. A mine skill below level 1
// falls through to the rotation, as does having no pSkill to keep.
Ref<Data::CActive> GameUnit::NextSkill() {
    Ref<CActive> next;
    if (bMineMode && !isSummon) {
        bMineMode = false;
        next = unit->Active.GetOr(unit->Desc->MineSkill);
        if (!next)
            next = pSkill;
        else if (next->Level() < 1)
            next = nullptr;
    } else if (rage.isOn && !isSummon) {
        const int seqNo = unit->Desc->RageSkill;
        if (!GetMythArmsSkill(seqNo))
            next = unit->Active.GetOr(seqNo);
        else if (!(next = GetMythSkill(seqNo)))
            next = pSkill;
    }
    if (!next) next = GetNextSkill();

    pSkill = next;
    isSkillUsed = false;
    if (!next) return nullptr;
    next->Distance = next->Desc.Distance();
    buffs.RemoveSkillApply(std::exchange(lastSkillIdx, next->Desc.ID()));
    return next;
}

Ref<Data::CActive> GameUnit::GetNextSkill() {
    const auto& order = unit->Desc->SkillSeq2;
    // Each call goes on from iSkill.place, so the skills take turns. With two entries of which
    // only the first is usable, the first call returns entry 0; the second skips entry 1, wraps
    // round and returns entry 0 again. Had entry 0 become unusable by then, that whole pass would
    // find nothing and set `ended`. An empty order ends at once.
    while (!iSkill.ended) {
        if (iSkill.place >= order.size()) {
            iSkill.ended = !std::exchange(iSkill.found, false);
            iSkill.place = 0;
            continue;
        }
        const auto [seqNo, openGrade] = order[iSkill.place++];
        const Ref<CActive> skill = unit->Active.GetOr(seqNo);
        if (unit->Grade() < openGrade || !skill || !IsUsable(*skill)) continue;

        // The mark is cleared on the plain skill and set on its replacement at each pick;
        // IsLearned() accepts a karma skill only by this mark.
        skill->mythSkillIdx = 0;
        const Ref<CActive> myth = GetMythSkill(seqNo);
        if (myth) myth->mythSkillIdx = myth->Desc.ID();
        iSkill.found = true;
        iSkill.last = myth ? myth : skill;
        break;
    }
    return iSkill.last;
}

bool GameUnit::IsUsable(const CActive& skill) const {
    if (skill.Level() <= 0) return false;
    return skill.Desc.Type() != static_cast<int>(SKILL_TYPE::SUMMON) || CountSummons(skill) < skill.Desc.MultiSummon();
}

// How many summons of the kinds that the skill calls stand on this unit's side.
int GameUnit::CountSummons(const CActive& skill) const {
    int count = 0;
    for (int i = 0; i < skill.Desc.KeyEventLength(); ++i) {
        const float monster = skill.Desc.KeyEvent(i);
        bool isNew = monster != 0;
        // Compares with the earlier entries, so that a monster named twice is counted once: 101,
        // 0, 101, 102 asks for 101 and 102 only.
        for (int before = 0; before < i; ++before) isNew &= skill.Desc.KeyEvent(before) != monster;
        if (isNew) count += Global::Manager::Battle().Now()->GetNumUnit(ToInt(monster), true, unit->Group);
    }
    return count;
}

TBL::Data::CMythArmsSkill GameUnit::GetMythArmsSkill(int seqNo) {
    const Ref<App::Data::PC> character = unit.As<App::Data::PC>();
    if (!character || character->Weapon() == 0) return {};

    TBL::Data::CMythArmsSkill ofWeapon;
    // The last matching row wins, and only the skill which that row replaces is compared with
    // seqNo.
    for (const auto [index, row] : Table::Reader().MythArmsSkill)
        if (row.CharID() == unit->Desc->ID && row.ArmsID() == character->Weapon()) ofWeapon = row;
    if (!ofWeapon) return {};
    const TBL::Data::CActive replaced = Table::Reader().Active.Find(ofWeapon.ActiveIDBefore());
    return replaced && replaced.SeqNo() == seqNo ? ofWeapon : TBL::Data::CMythArmsSkill();
}

Ref<Data::CActive> GameUnit::GetMythSkill(int seqNo) {
    const TBL::Data::CMythArmsSkill myth = GetMythArmsSkill(seqNo);
    if (!myth) return nullptr;
    const TBL::Data::CActive row = Table::Reader().Active.Find(myth.ActiveIDAfter());
    const Ref<CActive> skill = row ? unit->Active.GetOr(row.SeqNo()) : nullptr;
    const int level = skill ? unit.As<App::Data::PC>()->WeaponLevel(myth.ArmsID()) : 0;
    if (level > 0) skill->SetLevel(level);
    return skill;
}

void GameUnit::UseSkill() {
    if (!CheckUseSkill() || !CheckUseSkillMode()) {
        SetState(UNIT_STATE::ATTACK_END);
        target = nullptr;
        return;
    }

    const Ref<CActive> skill = pSkill;
    const int seq = skill->Desc.SeqNo();
    BattleLog::Write("skill", *this, target, seq, static_cast<SKILL_TYPE>(skill->Desc.Type()));
    LookAt(target->Position());
    _state = UNIT_STATE::ATTACK_ING;
    isSkillUsed = true;
    skill->ParamIdx = 0;
    ApplySkillBuff(*skill, AT_USE);
    ApplySkillDispel(*skill, AT_USE);

    // A cast that cannot be shown would never complete.
    if (unit->Ani.Casts(seq - 1).empty() || SetAni(UNIT_ANI::SKILL_CAST, seq) <= 0) BeginSkill();
}

// An animation of 1.0 s gives a timer of 0.8 s; one of 0.25 s would give 0.05 s and is raised to
// SHORTEST_SKILL.
void GameUnit::BeginSkill() {
    const float length = SetAni(UNIT_ANI::SKILL, pSkill->Desc.SeqNo());
    dash.aniRest = 0;
    ArmSkillEnd(length - END_AHEAD);
}

// The caller sets the duration, and what is left of the animation is kept for EndAttack(). With an
// animation of 1.5 s, aniStart at 0.3 and a duration of 0.8, 1.2 s are left, the rest is 0.4 and
// aniRest becomes 0.35.
void GameUnit::BeginSkill(float duration) {
    const int seq = pSkill->Desc.SeqNo();
    const float left =
        aniNow == UNIT_ANI::SKILL ? GetAniTime(UNIT_ANI::SKILL, seq) - dash.aniStart : SetAni(UNIT_ANI::SKILL, seq);
    dash.aniRest = left - duration;
    if (dash.aniRest > DASH_END_AHEAD) dash.aniRest -= DASH_END_AHEAD;
    ArmSkillEnd(duration);
}

void GameUnit::ArmSkillEnd(float seconds) {
    // The callback keeps the Idx() of this skill, so that cancelling the timer of an earlier skill
    // cannot end the attack of a newer one.
    pSkill->Tag = AddTimer(std::max(seconds, SHORTEST_SKILL),
                           [this, seqNo = pSkill->Idx()](const Arg&, TimerState st) { ApplySkillEvent(seqNo, st); });
}

void GameUnit::ApplySkillEvent(int seqNo, TimerState st) {
    if (st == TimerState::CANCEL) {
        if (CanAct() && pSkill && _state != UNIT_STATE::DAMAGED && seqNo == pSkill->Idx())
            SetState(UNIT_STATE::ATTACK_END);
        return;
    }

    // The end of the skill delivers every hit that the animation did not, also after one that failed.
    for (bool goesOn = true; goesOn && CanAct() && pSkill; goesOn &= st == TimerState::END) {
        // Of three entries with one already delivered, END hands out the other two and ends the
        // attack on its third round. Outside END a call takes one entry. An entry of 0 or less is
        // used up without a hit.
        if (pSkill->ParamIdx >= pSkill->Desc.KeyEventLength()) return SetState(UNIT_STATE::ATTACK_END);
        const float entry = pSkill->Desc.KeyEvent(pSkill->ParamIdx++);
        if (entry > 0) Guard("GameUnit.ApplySkillEvent", [&] { goesOn = DeliverHit(entry); });
    }
}

// `entry` is a rate, a projectile or a monster, by the type of the skill. False when the attack was broken off.
bool GameUnit::DeliverHit(float entry) {
    const Ref<CActive> skill = pSkill;
    const auto isPossible = [&] { return CheckUseSkill() && CheckUseSkillMode(); };
    // The target may have died or moved away since the skill began, so one new search is made.
    // That search can also change or clear pSkill, and then the old skill's entry must not be
    // delivered. isPossible() fails without a pSkill, so it has to come before the Idx()
    // comparison.
    if (!isPossible()) {
        FindTarget(true);
        if (!isPossible() || pSkill->Idx() != skill->Idx()) {
            if (skill->Tag) skill->Tag->CancelWaitTime();
            EndDash();
            SetState(UNIT_STATE::ATTACK_END);
            return false;
        }
    }

    switch (static_cast<SKILL_TYPE>(skill->Desc.Type())) {
        case SKILL_TYPE::NEAR:
        case SKILL_TYPE::MOVE_ATTACK: ApplySkillDamage(*skill->apply, entry); break;
        case SKILL_TYPE::PROJECTILE: AddProjectile(ToInt(entry)); break;
        case SKILL_TYPE::SUMMON: CallSummon(ToInt(entry)); break;
        case SKILL_TYPE::DISPEL: CureStun(); break;
        default: break;
    }
    ApplySkillBuff(*skill, AT_EVENT);
    ApplySkillDispel(*skill, AT_EVENT);
    return true;
}

void GameUnit::AddProjectile(int idx) {
    manager->AddProjectile(*this, idx, 0);
}

void GameUnit::CallSummon(int monId) {
    // Counted again for each entry, as one use can call several: with MultiSummon() at 2 and one
    // alive, the first entry fills the side and the second returns here.
    const int alive = CountSummons(*pSkill), most = pSkill->Desc.MultiSummon();
    if (alive >= most) return;
    const Ref<GameUnit> summon = manager->AddSummon(*this, monId, 0, most == 1 ? -1 : alive);
    if (!summon) return;
    summon->Data().As<App::Data::NPC>()->ActiveSkill = pSkill;
    summon->InitSummonTimer(pSkill->Desc.Parameter(0));
}

void GameUnit::CureStun() {
    const Game::UnitList& allies = manager->UnitsOf(unit->Group);
    // Cures the current target, or without one the first of the side; with neither, nothing
    // happens.
    if (const Ref<GameUnit> patient = target || allies.empty() ? target.Lock() : allies.front())
        patient->buffs.DeleteBuffs(Enum::BUFF_TYPE::STUN);
}

// A skill that is broken off gives up its turn, while a plain attack stays current and starts
// again from its first entry.
void GameUnit::AbandonAttack() {
    const bool attacks =
        _state == UNIT_STATE::ATTACK_BEGIN || _state == UNIT_STATE::ATTACK_ING || _state == UNIT_STATE::ATTACK_END;
    if (!attacks || !pSkill) return;
    if (pSkill->Desc.IsSkill())
        NextSkill();
    else
        pSkill->ParamIdx = 0;
}

void GameUnit::ApplyDelayEvent(TimerState st) {
    if (!CanAct() || (st == TimerState::CANCEL && _state == UNIT_STATE::DAMAGED)) return;
    // With a living target FindTarget() may choose the next state. If it leaves ATTACK_DELAY in
    // place, or there is no such target, the unit goes idle and searches again from Act().
    if (target && !target->IsDead()) {
        FindTarget(false);
        if (_state != UNIT_STATE::ATTACK_DELAY) return;
    }
    _state = UNIT_STATE::IDLE;
}

}  // namespace App::Unit
