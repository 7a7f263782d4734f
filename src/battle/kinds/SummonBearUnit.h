#pragma once

#include "battle/kinds/Summon.h"

namespace App::Unit {

// The bear: when it is badly hurt it grows, glows and uses its second skill.
class SummonBearUnit : public Summon {
public:
    static constexpr int MONSTER_ID = 10111;

    void Free() override;
    Ref<CActive> NextSkill() override;

protected:
    void InitSummon() override;

private:
    float skillCastRate = 0;  // the percentage of HP at and below which it is enraged
    float rangeModeScale = 1;
    Lease<Node> EffectObject;
};

}  // namespace App::Unit
