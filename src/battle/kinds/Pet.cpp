/*
 * Puts a pet back to idle at its place for a new stage and maps battle animations onto the few it
 * has.
 */
#include "battle/kinds/Pet.h"

#include "engine/motion/figure/Figure.h"

namespace App::Unit {

using namespace Enum;

Pet::Pet() {
    eGENERIC = UNIT_GENERIC::PET_UNIT;
}

void Pet::Reset() {
    target = nullptr;
    SetState(UNIT_STATE::IDLE);
    SetAni(UNIT_ANI::IDLE);
    Spawn();
    LookAt({});
}

// Asking for the running animation again does not restart it. RUNAWAY borrows the dying one and
// DANCE the first skill's.
float Pet::SetAni(UNIT_ANI ani, int /*seq*/) {
    if (ani == aniNow || !aniMgr) return 0;
    switch (ani) {
        case UNIT_ANI::IDLE: return LoopAs(ani, unit->Ani.Idle());
        case UNIT_ANI::RUN: return LoopAs(ani, unit->Ani.Run());
        case UNIT_ANI::DIE:
        case UNIT_ANI::RUNAWAY: return LoopAs(ani, unit->Ani.Die());
        case UNIT_ANI::DANCE: return LoopAs(ani, unit->Ani.Skills(0));
        default: return LoopAs(ani, {});
    }
}

}  // namespace App::Unit
