/*
 * Runs one step of the battle and decides when it is over. Works sorts the units, steps each
 * control, removes the ended ones and lets the waiting ones in, then moves the camera and checks
 * whether a side is cleared. Controls that end or are created during the stepping go through
 * delList and addList, so they are dealt with after the loop. Once a side is cleared, a bonus
 * stage first goes into its dance; otherwise bEnd is set and OnBattleEnd sets up the goal or the
 * loss timers.
 */
#include "battle/kinds/Helper.h"
#include "battle/managers/Battle.h"
#include "battle/mode/BattleScreens.h"
#include "battle/mode/GameMode.h"
#include "battle/mode/Spread.h"
#include "battle/show/ZYXAttachment.h"
#include "battle/tools/BattleLog.h"
#include "core/links/Panels.h"
#include "core/scene/Scene.h"
#include "engine/base/Log.h"
#include "model/units/Unit.h"

namespace App::Game {

using Enum::STAGE_STATE;
using Enum::UNIT_GENERIC;
using Enum::UNIT_GROUP;

namespace {

// Marks that no position was noted; only values above it count as one.
constexpr float NOWHERE = -100;
// The victors' time runs out just before the loss is carried out, so victorsStay is already false
// when the state becomes FAIL.
constexpr float LOSS_SECONDS = 1, VICTORS_SEEN = 0.99f;

void TellPowerSaving(bool isStuck) {
    const Core::Panels& panels = Core::Panels::Inst();
    if (!panels.IsActivePowerSavingMode()) return;
    if (auto* screen = panels.As<PowerSavingScreen>(Enum::UI_PANEL::BLACKOUT_PANEL)) screen->UpdateGameState(isStuck);
}

// GAME_UNIT for all who fight, SUB_UNIT for what flies.
UNIT_GENERIC FamilyOf(const Unit::BaseCtrl& ctrl) {
    // Kinds are grouped by hundreds: 203 becomes 200.
    const int kind = static_cast<int>(ctrl.GENERIC());
    return static_cast<UNIT_GENERIC>(kind - kind % 100);
}

}  // namespace

// What one step learns of the player's characters.
struct GameMode::Front {
    void Note(const Unit::GameUnit& character) {
        const float x = character.Position().x;
        runsAway = character.State() == Enum::UNIT_STATE::RUN_AWAY;
        if (character.IsCamFocus) focusX = x;
        // Characters on stand-by or running away do not pull the camera forward.
        if (!runsAway && !character.Data()->IsStandBy) frontX = std::max(frontX, x);
    }

    float focusX = NOWHERE;
    float frontX = NOWHERE;
    bool runsAway = false;  // the last one stepped
};

void GameMode::Works() {
    Guard("GameMode.Works", [&] {
        ctrlList.SortUnits();
        const Front front = StepControls();
        RemoveEnded();
        AddWaiting();
        Spread::Step(*this, deltaTime);
        // During a jump the effect moves the units, so neither the camera nor the outcome is
        // touched.
        if (state == STAGE_STATE::JUMP) return;
        if (helper) Spread::KeepInSight(*helper, deltaTime);

        // A character with the camera focus goes before the foremost one, and in a dance the
        // helper goes before both. If nobody was noted, the camera stays.
        float cameraX = front.focusX > NOWHERE ? front.focusX : front.frontX;
        if (state == STAGE_STATE::DANCE && helper) cameraX = helper->Position().x;
        if (cameraX > NOWHERE) MoveCamera(cameraX, false);

        // The outcome is left open while the last character stepped is running away.
        if (state != STAGE_STATE::DANCE && !front.runsAway) CheckClear();
    });
}

GameMode::Front GameMode::StepControls() {
    Front front;
    // Goes by index and reads the size anew each time, because a step may add or remove controls.
    for (size_t i = 0; i < ctrlList.All().size(); ++i) {
        // Checked for every control, since any step may change the state and the rest must then
        // stand still.
        if (state != STAGE_STATE::BATTLE && state != STAGE_STATE::DANCE && state != STAGE_STATE::JUMP) break;

        const Ref<Unit::BaseCtrl> ctrl = ctrlList.All()[i];
        // The Ref keeps the object in memory, while the lease runs out when RemoveUnit ends its
        // life. Both are needed to tell a control that has left the field.
        const Lease<Unit::BaseCtrl> thisLife = ctrl;
        Guard("GameMode.Works", [&] { ctrl->NextTick(deltaTime); });
        if (!thisLife) continue;  // its own step took it off the field

        if (ctrl->IsTerminated() && std::ranges::find(delList, ctrl) == delList.end()) delList.push_back(ctrl);
        if (ctrl->GENERIC() == UNIT_GENERIC::PC_UNIT) front.Note(static_cast<Unit::GameUnit&>(*ctrl));
    }
    return front;
}

void GameMode::RemoveEnded() {
    while (!delList.empty()) {
        const Ref<Unit::BaseCtrl> ctrl = delList.front();
        const Lease<Unit::BaseCtrl> thisLife = ctrl;
        // Taken off before the handlers run, as they may change the list themselves.
        delList.erase(delList.begin());

        const UNIT_GENERIC kind = ctrl->GENERIC();
        if (kind == UNIT_GENERIC::PC_UNIT || kind == UNIT_GENERIC::NPC_UNIT) {
            auto& unit = static_cast<Unit::GameUnit&>(*ctrl);
            if (kind == UNIT_GENERIC::PC_UNIT) Guard("GameMode.OnPcDead", [&] { OnPcDead(unit.Data()->Idx()); });
            Guard("GameMode.OnUnitDead", [&] { OnUnitDead(unit); });
        }
        // A handler may already have removed it, and it must not be taken out again.
        if (thisLife) RemoveUnit(ctrl);
    }
}

// Runs after the stepping, so newcomers get their first step in the next round. Controls of any
// other family are dropped from the list without joining.
void GameMode::AddWaiting() {
    for (const Ref<Unit::BaseCtrl>& ctrl : addList) {
        if (FamilyOf(*ctrl) == UNIT_GENERIC::SUB_UNIT)
            ctrlList.Add(ctrl);
        else if (FamilyOf(*ctrl) == UNIT_GENERIC::GAME_UNIT)
            Guard("GameMode.Works", [&] { ctrlList.AddUnit(ctrl.As<Unit::GameUnit>()); });
    }
    addList.clear();
}

void GameMode::CheckClear() {
    if (bEnd) {
        // The last hero may fall with the last monster, and then nobody walks to the goal.
        const auto walks = [](const auto& unit) {
            return unit->GENERIC() == UNIT_GENERIC::PC_UNIT && !unit->IsDead() && !unit->Data()->IsStandBy;
        };
        // Also true when no characters are left at all.
        if (isWon && std::ranges::none_of(UnitsOf(UNIT_GROUP::PLAYER), walks)) StageEnd(true);
        return;
    }
    const bool enemiesCleared = CheckClearGroup(UNIT_GROUP::ENEMY, UNIT_GENERIC::NPC_UNIT);
    const bool playersCleared = CheckClearGroup(UNIT_GROUP::PLAYER, UNIT_GENERIC::PC_UNIT);
    if (!enemiesCleared && !playersCleared) return;
    ResetGameTTL();

    // The dance comes before the decision: bEnd stays false, and the check is taken up again once
    // the state is no longer DANCE.
    if (IsBonusStage() && !isDanceStage) {
        Log::Info("GameMode.CheckClear. STAGE_STATE.DANCE");
        return SetState(STAGE_STATE::DANCE);
    }
    bEnd = true;
    // If both sides fall in the same step, the player loses.
    Decide(!playersCleared);
}

void GameMode::Decide(bool pcWin) {
    BattleLog::Write("battle", stageNo, pcWin ? "won" : "lost");
    OnBattleEnd(pcWin);
}

BigInteger GameMode::BlowDamage(const Unit::GameUnit& attacker, float atkRate) {
    return ATK(*attacker.Data(), &attacker.Buffs()) * atkRate;
}

// Summons and stand-by characters keep no side in the battle. An error decides nothing.
bool GameMode::CheckClearGroup(UNIT_GROUP eGrp, UNIT_GENERIC eGeneric) const {
    if (eGrp != UNIT_GROUP::PLAYER && eGrp != UNIT_GROUP::ENEMY) return true;
    // For the enemy's side only NPC units count, whatever the caller passes.
    const UNIT_GENERIC counted = eGrp == UNIT_GROUP::ENEMY ? UNIT_GENERIC::NPC_UNIT : eGeneric;

    bool cleared = false;
    Guard("GameMode.CheckClearGroup", [&] {
        // A dead unit still counts as long as it is listed. It has to be removed first, which is
        // why Works checks after RemoveEnded.
        cleared = std::ranges::none_of(UnitsOf(eGrp), [&](const Ref<Unit::GameUnit>& unit) {
            return !unit->Data()->IsStandBy && unit->GENERIC() == counted;
        });
    });
    return cleared;
}

// Each step has its own guard: a battle that is decided must get its goal or its loss timer, whatever else fails.
void GameMode::OnBattleEnd(bool pcWin) {
    Guard("GameMode.OnBattleEnd", [&] { ReleaseAllSoulAnimations(); });
    isWon = pcWin;
    victorsStay = !pcWin;
    if (pcWin) {
        SetGoalX(cameraTarget + destX);
        Guard("GameMode.OnBattleEnd", [&] { TellPowerSaving(false); });
        OnClear(stageNo);
        Guard("GameMode.OnBattleEnd", [&] {
            if (!isRandomDialogue) return;
            if (helper) helper->ResetDialogue();
            for (const Ref<Unit::GameUnit>& unit : UnitsOf(UNIT_GROUP::PLAYER)) unit->ResetDialogue();
        });
    } else {
        After(VICTORS_SEEN, [this] { victorsStay = false; });
        After(LOSS_SECONDS, [this] {
            // Passing true takes away the player's summons as well, which a won stage would keep.
            ClearWithoutPC(true);
            SetState(STAGE_STATE::FAIL);
            TellPowerSaving(true);
        });
    }
    Guard("GameMode.OnBattleEnd", [&] {
        ZYXAttachment::ClearActiveList();
        ArrageSceneObject(Global::Manager::Scene().GoLocal);
    });
}

}  // namespace App::Game
