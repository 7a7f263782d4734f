/*
 * Fills a pooled buff from its row and empties it again. `Skill` holds either the skill that the
 * buff is bound to or one of the marks TIMED and ENDLESS.
 */
#include "battle/units/Buff.h"

#include "engine/base/Numbers.h"
#include "model/units/ApplySkill.h"

namespace App {
namespace {
// The values of `ApplyTime` that are no time.
constexpr float WHILE_SKILL = -1, FOR_EVER = -2;
}  // namespace

void Buff::Init(TBL::Data::CBuff desc, int skill, const BigInteger& bonusStat, int bonusStatCalcType, int lv) {
    Desc = desc;
    if (desc.ApplyTime() == WHILE_SKILL) {
        Skill = skill;
    } else if (desc.ApplyTime() == FOR_EVER) {
        Skill = ENDLESS;
    } else {
        // A term of 0 means no bonus and must not be divided by. With a time of 10, a bonus of 2
        // for each term of 5 and level 10, `Remain` is 14.
        const int term = desc.ApplyTimeBonusTerm();
        Skill = TIMED;
        Period = desc.Period();
        Remain = desc.ApplyTime() + (term == 0 ? 0 : desc.ApplyTimeBonus() * Divide(lv, term));
    }
    BonusStat = bonusStat;
    BonusCalcType = bonusStatCalcType;
    Index = desc.SeqNo();
    if (!Apply) Apply = Global::Pool::ApplySkill().GetObject();
    Apply->Init(desc);
    Level = lv;
    Icon = desc.IconView();
}

void Buff::Init(TBL::Data::CBuff desc, const BigInteger& value) {
    Init(desc, 0, 0, 0, 1);
    Value = value;
    Overlap = desc.Overlap();
}

void Buff::CleanUp() {
    Period = Remain = 0;
    Skill = Overlap = 0;
    Value = 0;
    Effect = nullptr;
    const Ref<ApplySkill> apply = std::exchange(Apply, nullptr);
    // Cleaning up must not make a pool that does not exist.
    if (auto* pool = ServiceIfMade<Core::Pool<ApplySkill>>(); pool && apply) pool->ReleaseObject(apply);
}

}  // namespace App
