/*
 * Decides between the calm and the enraged bear whenever the next skill is asked for, from the
 * share of HP left. InitSummon takes the threshold and the size from the enraged skill, so it has
 * to run before NextSkill.
 */
#include "battle/kinds/SummonBearUnit.h"

#include "engine/base/Numbers.h"

namespace App::Unit {

namespace {

constexpr int CALM_SKILL = 1, ENRAGED_SKILL = 2;
constexpr int AURA_EFFECT = 6026;

}  // namespace

void SummonBearUnit::InitSummon() {
    const TBL::Data::CActive enraged = unit->Active.At(ENRAGED_SKILL)->Desc;
    rangeModeScale = enraged.Parameter(0);
    skillCastRate = enraged.SkillCastHPRate();
}

Ref<GameUnit::CActive> SummonBearUnit::NextSkill() {
    // Rounded before it is compared: with a threshold of 30, 30.4 percent counts as 30 and
    // enrages.
    const int percent = RoundToInt((NowHP() / MaxHP()).ToDouble() * 100);
    const bool enraged = percent <= skillCastRate;
    // Made at the first rage and afterwards only switched on and off.
    if (enraged && !EffectObject) EffectObject = ApplyEffect(AURA_EFFECT);
    if (EffectObject) {
        EffectObject->SetActive(enraged);
        EffectObject->SetLocalScale(Vec3::One());
    }
    goViewer->SetLocalScale(Vec3::All(enraged ? rangeModeScale : 1));
    pSkill = unit->Active.At(enraged ? ENRAGED_SKILL : CALM_SKILL);
    return pSkill;
}

void SummonBearUnit::Free() {
    GameUnit::Free();
    Release(EffectObject);
}

}  // namespace App::Unit
