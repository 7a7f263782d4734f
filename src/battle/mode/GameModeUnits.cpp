/*
 * Brings units, pets, summons and projectiles onto the field and takes them off again. Controls
 * come from pools, are initialised for this mode and join ctrlList, either at once or by way of
 * addList if they may be created during a step. RemoveUnit is the one way out for all of them: it
 * clears the lists, frees the control, returns it to its pool and ends its life. The bulk removals
 * work on copies of the lists, because each removal changes the originals.
 */
#include "battle/kinds/BattlePet.h"
#include "battle/kinds/Helper.h"
#include "battle/kinds/NPC.h"
#include "battle/kinds/PC.h"
#include "battle/kinds/Pet.h"
#include "battle/kinds/Summon.h"
#include "battle/kinds/UnitPools.h"
#include "battle/mode/GameMode.h"
#include "battle/projectiles/Projectile.h"
#include "core/pools/GlobalPool.h"
#include "model/units/Helper.h"
#include "model/units/NPC.h"
#include "model/units/Pet.h"
#include "model/user/User.h"
#include "tables/rows/CLevelDesign.h"

namespace App::Game {

using Enum::UNIT_GENERIC;
using Enum::UNIT_GROUP;

namespace {

bool StaysForNextStage(const Ref<Unit::BaseCtrl>& ctrl, bool bGameEnd) {
    const Ref<Unit::GameUnit> unit = ctrl.As<Unit::GameUnit>();
    switch (ctrl->GENERIC()) {
        case UNIT_GENERIC::PC_UNIT:
        case UNIT_GENERIC::HELP_UNIT:
        case UNIT_GENERIC::PET_UNIT:
        case UNIT_GENERIC::BATTLE_PET_UNIT: return !unit->Data()->IsStandBy;
        // The player's summons last from stage to stage but not beyond the end of the game.
        case UNIT_GENERIC::SUMMON_UNIT: return !bGameEnd && unit->Data()->Group == UNIT_GROUP::PLAYER;
        default: return false;
    }
}

}  // namespace

bool GameMode::IsBonusStage() const {
    return helper && helper->GainBonus();
}

int GameMode::HelperLevel(int fallback) const {
    return helper ? helper->Data()->Level() : fallback;
}

// A control that cannot be set up goes back to its pool, and the error on to the caller.
template <class Init>
void GameMode::InitOrRemove(Ref<Unit::BaseCtrl> ctrl, Init init) {
    try {
        init();
    } catch (...) {
        RemoveUnit(ctrl);
        throw;
    }
}

Ref<Unit::PC> GameMode::AddCharacter(const Ref<Data::Unit>& data) {
    const Ref<Unit::PC> unit = Global::Pool::AllocPC(data->Idx());
    // Initialised before it is listed, so a character whose Init throws never reaches the field.
    unit->Init(data, this);
    ctrlList.AddUnit(unit);
    return unit;
}

Ref<Unit::NPC> GameMode::AddMonster(int id, int level, int pos, int seqNo, int sum) {
    const Ref<Unit::NPC> unit = Global::Pool::NPC().GetObject(id);
    unit->Init(Make<Data::NPC>(id, level, UNIT_GROUP::ENEMY), this);
    unit->Spawn(pos, seqNo, sum);
    ctrlList.AddUnit(unit);
    return unit;
}

void GameMode::PlaceLineUp(const TBL::Data::CLevelDesign& design) {
    // The first pass counts the monsters at each position, so that each can be told how many share
    // its place. For positions 1, 1 and 2 they get 0 of 2, 1 of 2 and 0 of 1. Slots with ID 0 are
    // empty.
    std::map<int, int> sharing, placed;  // by position
    for (int i = 0; i < design.IDLength(); ++i)
        if (design.ID(i) != 0) ++sharing[design.POS(i)];

    npcNum = 0;
    for (int i = 0; i < design.IDLength(); ++i) {
        if (design.ID(i) == 0) continue;
        const int pos = design.POS(i);
        AddMonster(design.ID(i), monLv, pos, placed[pos]++, sharing[pos]);
        ++npcNum;
    }
}

Ref<Unit::Summon> GameMode::AddSummon(Unit::GameUnit& parent, int monId, int spawnIdx, int arround_pos_idx) {
    const Ref<Unit::Summon> summon = Global::Pool::AllocSummon(monId);
    // Must be listed before Init: RemoveUnit ignores a control that is in no list, so after a
    // failure the summon would not get back to its pool. AddWaiting moves it onto the field.
    addList.push_back(summon);
    InitOrRemove(summon, [&] { summon->Init(parent, monId, this, spawnIdx, arround_pos_idx); });
    return summon;
}

void GameMode::AddProjectile(Unit::GameUnit& sender, int idx, int count) {
    const Ref<Unit::Projectile> projectile = Global::Pool::Projectile().GetObject();
    // Listed first for the same reason as a summon.
    addList.push_back(projectile);
    InitOrRemove(projectile, [&] { projectile->Init(this, sender, idx, count); });
}

void GameMode::InitHelper() {
    Data::User& user = Global::Data::User();
    if (!user.Helper()) return;

    // A helper already on the field is only reset. Its pet is checked in both cases, since the
    // leader may have changed meanwhile.
    if (helper) {
        helper->Reset();
    } else {
        helper = Global::Pool::Helper().GetObject();
        // The field and the list are both filled before Init, so a failure clears both through
        // RemoveUnit.
        ctrlList.Add(helper);
        InitOrRemove(helper, [&] { helper->Init(user.Helper(), this); });
        helper->SetAni(Enum::UNIT_ANI::IDLE, 0);
        user.OnAddUnit(helper->Data()->Idx(), Data::User::KindHelper);
    }
    InitLeaderPet();
}

void GameMode::InitLeaderPet() {
    const Ref<Data::Pet> leader = Global::Data::User().GetLeaderPet();
    if (!leader) return;
    // The same leader keeps its pet. For a different one the old pet goes back to the pool before
    // a new one is fetched.
    if (pet && leader->PetId() == leaderPetId) return pet->Reset();
    if (pet) RemoveUnit(pet);

    leaderPetId = leader->PetId();
    pet = Global::Pool::Pet().GetObject();
    ctrlList.Add(pet);
    InitOrRemove(pet, [&] { pet->Init(leader, this); });
    pet->SetAni(Enum::UNIT_ANI::IDLE, 0);
}

void GameMode::InitSummonUnits() {
    int kept = 0;
    // Walks a copy, so the loop does not depend on what these calls do to the side's list.
    for (const Ref<Unit::GameUnit>& unit : UnitList(UnitsOf(UNIT_GROUP::PLAYER))) {
        const Ref<Unit::Summon> summon = unit.As<Unit::Summon>();
        if (!summon) continue;
        if (summon->IsSummonEnded())
            summon->SetTerminated();
        else
            summon->Reset(this, kept++);
    }
}

CtrlList::Ctrls GameMode::ListedAndWaiting() const {
    // A copy, so callers can remove units while walking it.
    CtrlList::Ctrls all = ctrlList.All();
    all.insert(all.end(), addList.begin(), addList.end());
    return all;
}

// Out of every list first, so that whatever fails afterwards, it is neither stepped again nor pooled twice.
void GameMode::RemoveUnit(Ref<Unit::BaseCtrl> ctrl) {
    std::erase(delList, ctrl);
    const bool wasWaiting = std::erase(addList, ctrl) > 0;
    // In neither list means it was removed before, so a second call does nothing.
    if (!ctrlList.Remove(ctrl) && !wasWaiting) return;

    // Freeing and pooling are guarded apart: if Free fails, the control still goes back to its
    // pool.
    Guard("GameMode.RemoveUnit", [&] { ctrl->Free(); });
    Guard("GameMode.RemoveUnit", [&] { ReturnToPool(ctrl); });
    // From here on the leases on it are empty, which is how StepControls and RemoveEnded notice
    // the removal.
    ctrl->EndLife();
    // The control came in by value, so clearing the field it was read from does not affect this
    // call.
    if (ctrl == helper) helper = nullptr;
    if (ctrl == pet) pet = nullptr;
}

void GameMode::ReturnToPool(const Ref<Unit::BaseCtrl>& ctrl) {
    const Ref<Unit::GameUnit> unit = ctrl.As<Unit::GameUnit>();
    UNIT_GENERIC kind = ctrl->GENERIC();
    // In a duel the opponent is a character fighting as an NPC unit, so it has to go back to the
    // characters' pool.
    const bool isOpponent = kind == UNIT_GENERIC::NPC_UNIT && Rules().isDuel && ctrl.As<Unit::PC>();
    if (isOpponent) kind = UNIT_GENERIC::PC_UNIT;

    switch (kind) {
        case UNIT_GENERIC::PC_UNIT: unit->FreeRageMode(); return Global::Pool::ReleasePC(ctrl.As<Unit::PC>());
        case UNIT_GENERIC::NPC_UNIT:
            // In a boss fight the unit is not pooled; its scene object is destroyed instead.
            if (!Rules().isBossFight) return Global::Pool::NPC().ReleaseObject(ctrl.As<Unit::NPC>());
            unit->FreeRageMode();
            return unit->DestorySceneObject();
        case UNIT_GENERIC::SUMMON_UNIT:
            unit->ResetSummontimer();
            return Global::Pool::ReleaseSummon(ctrl.As<Unit::Summon>());
        case UNIT_GENERIC::HELP_UNIT: return Global::Pool::Helper().ReleaseObject(ctrl.As<Unit::Helper>());
        case UNIT_GENERIC::PET_UNIT: return Global::Pool::Pet().ReleaseObject(ctrl.As<Unit::Pet>());
        case UNIT_GENERIC::BATTLE_PET_UNIT: return Global::Pool::BattlePet().ReleaseObject(ctrl.As<Unit::BattlePet>());
        case UNIT_GENERIC::PROJECTILE: return Global::Pool::Projectile().ReleaseObject(ctrl.As<Unit::Projectile>());
        default: return;
    }
}

void GameMode::RemoveAllProjectiles() {
    // Projectiles still waiting in addList are caught too; otherwise they would enter the field
    // later.
    for (const Ref<Unit::BaseCtrl>& ctrl : ListedAndWaiting())
        if (ctrl->GENERIC() == UNIT_GENERIC::PROJECTILE) RemoveUnit(ctrl);
}

void GameMode::ClearWithoutPC(bool bGameEnd) {
    for (const Ref<Unit::BaseCtrl>& ctrl : ListedAndWaiting())
        if (!StaysForNextStage(ctrl, bGameEnd)) RemoveUnit(ctrl);
}

void GameMode::RemoveAll() {
    // The bodies must not go down with the house or the jump effect.
    Guard("GameMode.RemoveAll", [&] {
        RemoveStartHouse();
        ReleaseJumpEffect();
    });
    for (const Ref<Unit::BaseCtrl>& ctrl : ListedAndWaiting()) RemoveUnit(ctrl);
}

void GameMode::CheckEnablePC() {
    // A copy again, because RemoveUnit takes units out of the very list being checked.
    for (const Ref<Unit::GameUnit>& unit : UnitList(UnitsOf(UNIT_GROUP::PLAYER))) {
        // Characters that the user's data contains stay on the field.
        if (Global::Data::User().PC().Contains(unit->Data()->Idx())) continue;
        if (unit->GENERIC() == UNIT_GENERIC::SUMMON_UNIT && !unit->IsSummonEnded()) return;
        RemoveUnit(unit);
    }
}

}  // namespace App::Game
