/*
 * Carries a blow from the attacker to its last consequence on the unit struck. StrikeInRange picks
 * the units and the rate for each; the struck unit then tests in Lands whether it is hit, works
 * out the raw damage and hands it to Resolve. Resolve applies immunity, critical and defence,
 * takes the hp through OnDamaged, and gives the push, buffs, debuffs and dispels to a survivor.
 * Poison and the plain loss of one point skip all that but share DoIfDead, which settles a death
 * once.
 */
#include "battle/mode/GameMode.h"
#include "battle/mode/Spread.h"
#include "battle/tools/BattleLog.h"
#include "battle/units/BonusStat.h"
#include "battle/units/GameUnit.h"
#include "battle/units/UnitSnapshot.h"
#include "core/enums/BONUS_CALC.h"
#include "engine/base/Dice.h"
#include "engine/base/Numbers.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CSkillMove.h"

namespace App::Unit {

using Enum::BONUS_CALC;
using Enum::DamageType;
using Enum::SKILL_RANGE;
using Enum::STATS;
using Enum::UNIT_GROUP;
using Enum::UNIT_STATE;

// One blow on one unit.
struct GameUnit::Hit {
    // Holds references to the caller's objects, so it must not outlive the call that made it.
    GameUnit& sender;
    const ApplySkill& apply;
    float atkRate;
    bool bApplyEffect;
};

namespace {

// Even a hopeless attacker hits with a chance of 0.05, and a critical blow multiplies by at least
// 1.05.
constexpr float LEAST_CHANCE = 0.05f, LEAST_CRITICAL = 1.05f;
constexpr float DEAD_SECONDS = 3;
constexpr std::string_view CLINGING_EFFECT = "eff_PC13_skill02_t";

// The columns of a SkillMove row for its passing hits, or for its closing strike.
struct DashBlow {
    // A dash has one row with two sets of columns, and isEnd picks the set for all the fields, so
    // that the two are not mixed.
    DashBlow(TBL::Data::CSkillMove row, bool isEnd)
        : atkRatio(isEnd ? row.EndAtkRatio() : row.HitAtkRatio()),
          effect(isEnd ? row.EndTargetEffect() : row.HitTargetEffect()),
          buffs(isEnd ? row.EndBuffID() : row.HitBuffID()),
          bonusStat(static_cast<STATS>(isEnd ? row.EndBonusStat() : row.HitBonusStat())),
          bonusRatio(isEnd ? row.EndBonusStatRatio() : row.HitBonusStatRatio()),
          bonusCalcType(isEnd ? row.EndBonusStatCalcType() : row.HitBonusStatCalcType()) {}

    float atkRatio;
    int effect, buffs;
    STATS bonusStat;
    float bonusRatio;
    int bonusCalcType;
};

bool IsPhysical(DamageType type) {
    return type == DamageType::PHYSICAL || type == DamageType::PHYSICAL_DISTANCE;
}

bool IsMagical(DamageType type) {
    return type == DamageType::MAGICAL || type == DamageType::MAGICAL_DISTANCE;
}

bool Protects(int immune, DamageType against) {
    constexpr int EVERYTHING = 9;
    // Immunity to PHYSICAL or MAGICAL covers the distance kind as well, and DISTANCE covers both
    // distance kinds. Immunity to a single distance kind covers just that one.
    if (immune == EVERYTHING || immune == static_cast<int>(against)) return true;
    switch (static_cast<DamageType>(immune)) {
        case DamageType::PHYSICAL: return IsPhysical(against);
        case DamageType::MAGICAL: return IsMagical(against);
        case DamageType::DISTANCE:
            return against == DamageType::PHYSICAL_DISTANCE || against == DamageType::MAGICAL_DISTANCE;
        default: return false;
    }
}

bool IsDash(const ApplySkill& apply) {
    return apply.Parent && apply.Parent->Desc.Type() == static_cast<int>(Enum::SKILL_TYPE::RUN_ATTACK);
}

float Element(const std::vector<float>& list, size_t place) {
    // A list that is too short reads as 0, so a range without a far bound ends at the target.
    return place < list.size() ? list[place] : 0;
}

}  // namespace

BigInteger GameUnit::GetBonusStat(const Ref<App::Data::Unit>& data, const BuffList* buffList, float ratio, STATS stat) {
    return BonusStat(*manager, *data, buffList, ratio, stat);
}

template <class Strike>
void GameUnit::StrikeInRange(const ApplySkill& apply, float atkRate, Ref<GameUnit> pTarget, int iLevel, Strike strike) {
    if (!pTarget) pTarget = target;
    if (!pTarget) return;

    // A level of 0 means that none was given: the skill's own level is used, or 1 without a skill.
    const int level = iLevel != 0 ? iLevel : apply.Parent ? apply.Parent->Level() : 1;
    // Level 3 with a Value_Level of 0.1 and an atkRate of 2 gives (2 * 0.1 + 1) * 2 = 2.4; level 1
    // leaves atkRate as it is.
    const float rate = (static_cast<float>(level - 1) * apply.Value_Level + 1) * atkRate;
    if (apply.RangeType == SKILL_RANGE::SINGLE) return strike(*pTarget, rate, true);

    // The range counts from the target, away from the attacker.
    const float x = pTarget->Position().x, near = Element(apply.RangeValue, 0), far = Element(apply.RangeValue, 1);
    const bool fromLeft = Position().x < x;
    // For a target at 10 with near 0 and far 3, an attacker at 4 covers 10 to 13, and one at 16
    // covers 7 to 10.
    const float low = fromLeft ? x + near : x - far, high = fromLeft ? x + far : x - near;

    const bool isSplash = apply.RangeType == SKILL_RANGE::RANGE_AT_ONCE;
    // A splash strikes its target first and in full; the others in range get a share of the rate
    // and no effect. RANGE_BY_DIST has no such first blow, so the target is hit only when it lies
    // in range itself: a near of 1 leaves it out. Other range types strike nobody.
    if (isSplash)
        strike(*pTarget, rate, true);
    else if (apply.RangeType != SKILL_RANGE::RANGE_BY_DIST)
        return;

    for (const Ref<GameUnit>& foe : UnitSnapshot(manager->UnitsOf(AttackGroup()))) {
        // Both ends of the range count as inside. The hp is read at each unit's turn, so one that
        // has fallen by then is passed over.
        if (foe->hp.now <= 0 || foe->Position().x < low || foe->Position().x > high) continue;
        if (!isSplash)
            strike(*foe, rate, true);
        else if (foe != pTarget)
            strike(*foe, rate * Element(apply.Parameter, 0), false);
    }
}

void GameUnit::ApplySkillDamage(const ApplySkill& apply, float atkRate, Ref<GameUnit> pTarget, int iLevel) {
    StrikeInRange(apply, atkRate, std::move(pTarget), iLevel,
                  [&](GameUnit& foe, float rate, bool withEffect) { foe.OnDamaged(*this, apply, rate, withEffect); });
}

// For a dash, isEndAtk tells the closing strike from the passing hits; other skills take the
// ordinary way and ignore it.
void GameUnit::ApplySkillDamageBySkillMove(const ApplySkill& apply, float atkRate, Ref<GameUnit> pTarget, int iLevel,
                                           bool isEndAtk) {
    if (!IsDash(apply)) return ApplySkillDamage(apply, atkRate, std::move(pTarget), iLevel);
    StrikeInRange(apply, atkRate, std::move(pTarget), iLevel, [&](GameUnit& foe, float rate, bool withEffect) {
        foe.OnDamagedBySkillMove(*this, apply, rate, withEffect, isEndAtk);
    });
}

void GameUnit::OnDamaged(GameUnit& sender, const ApplySkill& apply, float atkRate, bool bApplyEffect) {
    const Hit hit{sender, apply, atkRate, bApplyEffect};
    // Lands has already shown the miss and applied what a miss still does, so nothing is left to
    // do here.
    if (!Lands(hit)) return;

    BigInteger damage = manager->BlowDamage(sender, atkRate);
    // Only attackers of the PLAYER group get the skill's bonus; the rest strike with the plain
    // blow.
    if (sender.unit->Group == UNIT_GROUP::PLAYER && apply.Parent) {
        const TBL::Data::CActive skill = apply.Parent->Desc;
        const auto bonus = [&] {
            return GetBonusStat(sender.unit, &sender.buffs, skill.ValueBonusStatRatio(),
                                static_cast<STATS>(skill.ValueBonusStat()));
        };
        // On a blow of 100, an added bonus of 30 gives 130 and a factor of 3 gives 300. A factor
        // of 0 or less is passed over, so it cannot wipe out the blow.
        if (skill.ValueBonusStatCalcType() == BONUS_CALC::ADDED) {
            damage += bonus();
        } else if (skill.ValueBonusStatCalcType() == BONUS_CALC::MULTIPLIED) {
            // The factor stays a BigInteger, since the stats of a long game outgrow a float.
            if (const BigInteger factor = bonus(); factor.ToDouble() > 0) damage *= factor;
        }
    }
    Resolve(hit, damage);
}

void GameUnit::OnDamagedBySkillMove(GameUnit& sender, const ApplySkill& apply, float atkRate, bool bApplyEffect,
                                    bool isEndAtk) {
    const Hit hit{sender, apply, atkRate, bApplyEffect};
    if (!Lands(hit)) return;

    BigInteger damage = manager->BlowDamage(sender, atkRate);
    const auto row =
        IsDash(apply) ? Table::Reader().SkillMove.Find(ToInt(apply.Parent->Desc.KeyEvent(0))) : TBL::Data::CSkillMove();
    // Without a row the dash strikes like a plain blow, with no extra effect, buff or bonus.
    if (row) {
        const DashBlow blow(row, isEndAtk);
        if (blow.atkRatio == 0 && blow.bonusRatio == 0) return;

        ApplyEffect(blow.effect);
        // These buffs land on the struck unit without a roll, and before Resolve, so the defence
        // read there already includes them.
        if (const auto* rows = Table::GenData().Buff.Find(blow.buffs))
            for (const TBL::Data::CBuff buff : *rows) ApplySkillBuff(buff, *this);

        const BigInteger bonus = GetBonusStat(sender.unit, &sender.buffs, blow.bonusRatio, blow.bonusStat);
        // A calc type other than ADDED multiplies, unless the bonus is zero, which would otherwise
        // erase the damage.
        if (blow.bonusCalcType == BONUS_CALC::ADDED)
            damage += bonus;
        else if (!bonus.IsZero())
            damage *= bonus;
    }
    Resolve(hit, damage);
}

// Shows the miss when it does not.
bool GameUnit::Lands(const Hit& hit) {
    if (IsDead() || manager->State() == Enum::STAGE_STATE::JUMP) return false;  // nobody falls once the party is off
    // A unit in rage draws no number and lets no blow land; it goes straight to the miss below.
    if (!rage.isOn) {
        if (unit->Group == UNIT_GROUP::PLAYER && !isSummon) manager->HoldOut();
        // A HIT of 0.9 against a DOD of 0.2 leaves 0.7, while 0.1 against 0.3 falls below zero and
        // is raised to the least chance.
        const float chance = manager->HIT(*hit.sender.unit, &hit.sender.buffs) - manager->DOD(*unit, &buffs);
        if (Dice::Game().Unit() <= std::max(chance, LEAST_CHANCE)) return true;
    }

    BattleLog::Write("miss", hit.sender, *this);
    PlaySound("Sound/miss", 0.5f);
    DisplayDamage(hit.apply, 0, false, false, 0);
    if (hit.bApplyEffect && !rage.isOn) AniDamageEffect(hit.apply, hit.sender);
    // A miss still dispels through the rows that cannot be dodged.
    ApplySkillDispel(hit.sender, hit.apply, true);
    return false;
}

std::optional<int> GameUnit::ImmuneType(int property) const {
    const auto against = static_cast<DamageType>(property);
    // Immunity from buffs is asked first and answers with the blow's own property; the unit's
    // inborn immunity answers with its own type. Only the type passed on for display differs,
    // since either one stops the damage.
    for (const int immune : manager->IMMUNES(&buffs))
        if (Protects(immune, against)) return property;
    const int own = ToInt(unit->Desc->Immune);
    return Protects(own, against) ? std::optional(own) : std::nullopt;
}

// From the damage before defence to the last of the hit's side effects.
void GameUnit::Resolve(const Hit& hit, BigInteger damage) {
    GameUnit& sender = hit.sender;
    const ApplySkill& apply = hit.apply;
    Game::GameMode& mode = *manager;

    bool isCritical = false;
    const std::optional<int> immune = ImmuneType(static_cast<int>(apply.Property));
    if (immune) {
        // An immune unit still loses 1 hp, because OnDamaged raises the loss to at least that.
        damage = 0;
    } else {
        const BigInteger defence = IsPhysical(apply.Property)  ? mode.DEF(*unit, &buffs)
                                   : IsMagical(apply.Property) ? mode.MDEF(*unit, &buffs)
                                                               : BigInteger::Zero;
        // A blow that would exceed the unit's full hp even without a critical is not made one.
        // Otherwise a CritValue of 25 counts as 0.25 and succeeds against a rate of 0.3.
        isCritical =
            damage - defence <= MaxHP() && static_cast<float>(sender.CritValue()) / 100 <=
                                               mode.CRIT(*sender.unit, &sender.buffs, mode.EVD_CRIT(*unit, &buffs));
        // The factor applies before defence is taken off: 200 with a factor of 1.5 against a
        // defence of 50 gives 250, not 225.
        if (isCritical)
            damage *=
                std::max(mode.CPOW(*sender.unit, 0, &sender.buffs) - mode.CPOW_DEF(*unit, 0, &buffs), LEAST_CRITICAL);
        damage = (damage - defence).max(BigInteger::One);
    }

    // The attacker is credited with the damage when the unit struck is an NPC_UNIT.
    if (eGENERIC == Enum::UNIT_GENERIC::NPC_UNIT) sender.AddDamageValue(damage);
    const Lease<Node> effect =
        OnDamaged(apply, damage, isCritical, sender, hit.bApplyEffect, immune.has_value(), immune.value_or(0));
    if (effect && effect->Name().find(CLINGING_EFFECT) != std::string::npos) {
        // The spread is taken off first, and then the effect is hung on the viewer at its place in
        // the world, so that it moves along with the unit.
        effect->Translate(-Game::Spread::Of(*this));
        effect->SetParent(goViewer, Node::KEEP_WORLD);
    }
    // The effect above is settled even for a unit that just died, but a push, buffs and dispels
    // are for survivors only.
    if (IsDead()) return;

    const bool pushes =
        apply.Buff == Enum::SKILL_BUFF::KNOCK_BACK_FAST || apply.Buff == Enum::SKILL_BUFF::KNOCK_BACK_MOTION;
    if (pushes && _state != UNIT_STATE::DAMAGED && unit->Desc->Type2 != Enum::UNIT_TYPE_SIZE::BOSS) {
        if (Rules().isBossFight && unit->Group == UNIT_GROUP::ENEMY) return;
        KnockBack(sender, apply);
    }
    ApplySkillBuff(sender, apply);
    // Damage over time builds on the final damage, after critical and defence.
    ApplySkillDeBuff(apply, damage);
    ApplySkillDispel(sender, apply, false);
}

Lease<Node> GameUnit::OnDamaged(const ApplySkill& apply, const BigInteger& damage, bool bCritical, GameUnit& sender,
                                bool bApplyEffect, bool isImmune, int immuneType) {
    if (rage.isOn || IsDead()) return nullptr;

    const Lease<Node> effect = bApplyEffect ? AniDamageEffect(apply, sender) : nullptr;
    // A flash that is still pending is kept, so a second blow does not replace its colour.
    if (!flash) flash = Flash{apply.FillAlpha, apply.FillColor};

    const BigInteger loss = damage.max(BigInteger::One);
    hp.now -= loss;
    BattleLog::Write("hit", sender, *this, loss, isImmune ? "immune" : bCritical ? "critical" : "plain");
    DisplayDamage(apply, BigInteger::Zero - loss, bCritical, isImmune, immuneType);
    DoIfDead(apply.IsSkill, &sender);
    // The bar moves after the death check, because Die sets the hp to 0; before it, the bar could
    // be given a negative value.
    MoveHpBar();
    return effect;
}

void GameUnit::OnDamaged() {
    if (IsDead()) return;
    hp.now -= 1;
    DisplayDamage(-1);
    DoIfDead(false, nullptr);
    MoveHpBar();
}

void GameUnit::OnPoisonMistDamaged(float hpPercent) {
    if (hp.now <= 0) return;
    DisplayImage("POISON");
    // hpPercent is a fraction: 0.05 of 1000 hp takes 50. A very small share still takes 1.
    hp.now -= (MaxHP() * hpPercent).max(BigInteger::One);
    DoIfDead(false, nullptr);
    MoveHpBar();
}

void GameUnit::OnHeal(float hpPercent) {
    if (hp.now <= 0) return;
    hp.now += (MaxHP() * hpPercent).max(BigInteger::One);
    // Healing stops at the full hp, and a unit at 0 is not brought back by it.
    hp.now = hp.now.min(hp.max);
    MoveHpBar();
}

void GameUnit::DoIfDead(bool isDeadBySkill, GameUnit* sender) {
    // The state is tested as well as the hp, so a death is handled and reported only once.
    if (hp.now > 0 || _state == UNIT_STATE::DEAD) return;
    Die(isDeadBySkill);
    timers.CancelAllTimer(false);
    // The kill is reported last, when the unit is already dead and its timers are cancelled. A
    // null sender means that no attacker caused the loss.
    if (manager) manager->OnKill(*this, sender);
}

// Unlike DoIfDead, this neither cancels the timers nor reports a kill; only OnDying is told.
void GameUnit::ForceDie(bool isDeadBySkill) {
    if (_state == UNIT_STATE::DEAD) return;
    SetAni(Enum::UNIT_ANI::IDLE);
    Die(isDeadBySkill);
    MoveHpBar();
}

void GameUnit::Die(bool isDeadBySkill) {
    hp.now = 0;
    deadTTL = DEAD_SECONDS;
    stunTime = 0;
    deadBySkill = isDeadBySkill;
    _state = UNIT_STATE::DEAD;
    BattleLog::Write("death", *this);
    // The state and the hp are set before this call, so whatever it triggers already sees a dead
    // unit.
    if (manager) manager->OnDying(*this);
}

void GameUnit::ApplyDamagedEvent() {
    if (!CanAct()) return;
    SetAni(Enum::UNIT_ANI::IDLE);
    _state = UNIT_STATE::ATTACK_DELAY;
    // The unit waits in ATTACK_DELAY until the timer ends. CanAct is asked again then, since the
    // unit may have lost the power to act in the meantime, and its state must not be overwritten
    // with IDLE.
    AddTimer(manager->ATTDELAY(*unit, &buffs, 0), [this](const Arg&, TimerState) {
        if (CanAct()) _state = UNIT_STATE::IDLE;
    });
}

void GameUnit::ApplyDeadEvent() {
    deadTTL = 0;
    isTerminated = true;
}

}  // namespace App::Unit
