#pragma once

#include "core/pools/Pool.h"
#include "core/pools/WaitTimer.h"
#include "model/units/ApplySkill.h"
#include "net/records/Skill.h"
#include "tables/rows/CActive.h"

namespace App::Data {

// One active skill of one unit: its level, its row, its hit, and what the battle notes while it runs.
class CActive : public Core::PooledObject {
public:
    // Throws when the unit has no Active row of that SeqNo.
    void Init(int charIdx, Ref<Net::Skill> record);
    void CleanUp() override;

    int Idx() const { return iBase->idx; }  // the SeqNo
    int Level() const { return iBase->level; }
    void SetLevel(int level);
    const Ref<App::ApplySkill>& ApplySkill() const { return apply; }

    Ref<Net::Skill> iBase;
    TBL::Data::CActive Desc;
    Ref<App::ApplySkill> apply;

    int ParamIdx = 0;  // the next key event
    int LoopCnt = 0;
    Lease<Core::WaitTimer> Tag;  // the timer that ends it
    float Distance = 0;
    int mythSkillIdx = 0;
};

}  // namespace App::Data

namespace Global::Pool {
inline Core::Pool<App::Data::CActive>& ActiveSkill() {
    return Service<Core::Pool<App::Data::CActive>>();
}
}  // namespace Global::Pool
