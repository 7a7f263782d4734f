/*
 * Holds the pools of battle units in one service and sorts units in and out of them. On the way
 * out the index picks the pool, on the way back the class of the object does. The service
 * registers for the reset event when it is first created.
 */
#include "battle/kinds/UnitPools.h"

#include "battle/kinds/BattlePet.h"
#include "battle/kinds/Corvane.h"
#include "battle/kinds/Helper.h"
#include "battle/kinds/Pet.h"
#include "battle/kinds/Shaman.h"
#include "battle/kinds/SummonBearUnit.h"
#include "battle/projectiles/Projectile.h"

namespace Global::Pool {
namespace {

namespace Unit = App::Unit;

struct UnitPools : Object {
    UnitPools() { ResetEvt().Add(On(this, &UnitPools::Clear)); }

    void Clear() {
        // The pools differ in type, so they are cleared through their common base. A pool added to
        // the struct is emptied on reset only if it is listed here too.
        for (Core::PoolBase* pool :
             std::initializer_list<Core::PoolBase*>{&pc, &npc, &summon, &helper, &projectile, &corvane, &shaman})
            pool->Clear();
    }

    Core::Pool<Unit::Helper> helper;
    Core::Pool<Unit::Pet> pet;
    Core::Pool<Unit::NPC> npc;
    Core::Pool<Unit::Projectile> projectile;
    Core::Pool<Unit::PC> pc;
    Core::Pool<Unit::Corvane> corvane;
    Core::Pool<Unit::Shaman> shaman;
    Core::Pool<Unit::BattlePet> battlePet;
    Core::Pool<Unit::Summon> summon;
    Core::Pool<Unit::SummonBearUnit> summonBear;
};

UnitPools& Pools() {
    return Service<UnitPools>();
}

}  // namespace

Ref<Unit::PC> AllocPC(int idx) {
    // The caller gets a plain PC reference either way and need not know which class stands behind
    // it; ReleasePC finds that out again.
    if (IsOrvelin(idx)) return Pools().shaman.GetObject(idx);
    if (IsTavikoo(idx)) return Pools().corvane.GetObject(idx);
    return Pools().pc.GetObject(idx);
}

// Goes by the class, which a unit has even when its Init failed.
void ReleasePC(const Ref<Unit::PC>& pc) {
    if (const auto shaman = pc.As<Unit::Shaman>())
        Pools().shaman.ReleaseObject(shaman);
    else if (const auto corvane = pc.As<Unit::Corvane>())
        Pools().corvane.ReleaseObject(corvane);
    else
        Pools().pc.ReleaseObject(pc);
}

Ref<Unit::Summon> AllocSummon(int idx) {
    if (idx == Unit::SummonBearUnit::MONSTER_ID) return Pools().summonBear.GetObject(idx);
    return Pools().summon.GetObject(idx);
}

void ReleaseSummon(const Ref<Unit::Summon>& summon) {
    // A bear is a Summon too and would fit the plain pool by type, so this test comes first. Put
    // back there, it would be lost to AllocSummon, which looks for bears only in their own pool.
    if (const auto bear = summon.As<Unit::SummonBearUnit>())
        Pools().summonBear.ReleaseObject(bear);
    else
        Pools().summon.ReleaseObject(summon);
}

Core::Pool<Unit::NPC>& NPC() {
    return Pools().npc;
}

Core::Pool<Unit::Helper>& Helper() {
    return Pools().helper;
}

Core::Pool<Unit::Pet>& Pet() {
    return Pools().pet;
}

Core::Pool<Unit::BattlePet>& BattlePet() {
    return Pools().battlePet;
}

Core::Pool<Unit::Projectile>& Projectile() {
    return Pools().projectile;
}

}  // namespace Global::Pool
