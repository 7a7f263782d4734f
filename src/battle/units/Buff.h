#pragma once

#include <string>

#include "core/enums/BUFF_TYPE.h"
#include "core/numbers/BigInteger.h"
#include "core/pools/Pool.h"
#include "tables/rows/CBuff.h"

class Node;

namespace App {

class ApplySkill;

// One Buff row at work on one unit: with the level it was given at, its bonus and what is left of its time.
class Buff : public Core::PooledObject {
public:
    // `Skill` of the entries that are bound to no skill.
    static constexpr int TIMED = -1, ENDLESS = -2;

    void Init(TBL::Data::CBuff desc, int skill, const BigInteger& bonusStat, int bonusStatCalcType, int lv);
    // The form for damage over time.
    void Init(TBL::Data::CBuff desc, const BigInteger& value);
    void CleanUp() override;

    Enum::BUFF_TYPE Type() const { return static_cast<Enum::BUFF_TYPE>(Desc.Type()); }

    TBL::Data::CBuff Desc;
    int Index = 0;     // the row's SeqNo
    float Remain = 0;  // seconds
    float Period = 0;  // seconds to its next tick
    int Skill = 0;     // it ends when the unit leaves this skill
    BigInteger Value;  // the damage of a tick
    BigInteger BonusStat;
    int BonusCalcType = 0;  // 1: adds the bonus; 2: adds the unbuffed value times the bonus
    Ref<ApplySkill> Apply;
    std::string Icon;
    int Overlap = 0;
    int Level = 0;
    Lease<Node> Effect;  // entries may share one
};

}  // namespace App

namespace Global::Pool {
inline Core::Pool<App::Buff>& Buff() {
    return Service<Core::Pool<App::Buff>>();
}
}  // namespace Global::Pool
