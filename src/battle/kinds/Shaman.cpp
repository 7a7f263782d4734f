/*
 * Collects soul in a gauge and spends it on one special skill. A dying monster calls
 * CheckAddSoulRate and then AddSoul, which raises the gauge kept in Param(). When a fight begins,
 * GetNext takes the skill up if the gauge is full, and FindTarget then aims it and empties the
 * gauge. `nowSeq` remembers that it was taken up, until Reset or Free clears it.
 */
#include "battle/kinds/Shaman.h"

#include "battle/kinds/KindLinks.h"
#include "battle/managers/Battle.h"
#include "core/links/Panels.h"
#include "core/pools/GlobalPool.h"
#include "engine/motion/tween/Tweens.h"
#include "tables/Tables.h"

namespace App::Unit {

using namespace Enum;

namespace {

constexpr float distanceSkillMoveAnimation = 10;
constexpr float timeSkillMoveAnimation = 0.85f;
constexpr float SHAMAN_WAIT = 2.5f;

int Capacity() {
    return Table::ConstInt("Soul_Capacity");
}

}  // namespace

void Shaman::Reset(Ref<Game::GameMode> mode) {
    // Stopped before the base puts the body back, or the tween would go on pulling it away from
    // its place.
    skillMove.Kill();
    PC::Reset(std::move(mode));
    specialActive = nullptr;
    nowSeq = 0;
}

void Shaman::Free() {
    GameUnit::Free();
    specialActive = nullptr;
    nowSeq = 0;
}

bool Shaman::IsSpecialCurrentSkill() const {
    return pSkill && pSkill->Idx() == SPECIAL_SKILL_SEQUENCE;
}

bool Shaman::IsCanUseSpecialSkill() {
    return Gauge() >= Capacity();
}

bool Shaman::CheckAddSoulRate() {
    const int roll = gaugeRandom.Next();
    // The rate is a fraction: 0.25 passes on rolls up to 2500.
    return manager->SoulGainRate(*unit, true) * 10000 >= roll;
}

void Shaman::AddSoul() {
    // Soul above the capacity is lost: 95 plus 10 with a capacity of 100 gives 100.
    Param()._g = std::min(Gauge() + manager->SoulGain(*unit, true, false), Capacity());
    UpdateCharacterParmameters();
}

void Shaman::UpdateMainPanel() {
    if (IsStandBy()) return;
    PlaySoulGainFx();
    if (auto* screen = Core::Panels::Inst().As<SkillGaugeScreen>(UI_PANEL::MAIN_PANEL))
        screen->SetSkillGauge(Global::Pool::GetOrvelinIndex(), Gauge());
}

void Shaman::PlaySoulGainFx() {
    ApplyEffect(fxSoulGainIdx);
}

Routine Shaman::GetNext() {
    const Ref<CActive> special = unit->Active.GetOr(SPECIAL_SKILL_SEQUENCE);
    // A skill below level 1 counts as missing.
    specialActive = special && special->Level() > 0 ? special : nullptr;
    Guard("Shaman.GetNext", [this] {
        if (specialActive && manager->State() != STAGE_STATE::JUMP && TakeUpSpecialSkill())
            pSkill->Distance = pSkill->Desc.Distance();
    });
    // The skill is chosen before the base routine is queued, so that routine starts with it in
    // hand.
    iNext = GameUnit::GetNext();
    co_await Wait::Frame();
}

float Shaman::UseStandBySkill() {
    const Ref<CActive> skill = GetStandBySkill();
    if (!skill) return 0;
    // A visitor runs StandByNext in place of GetNext, so the skill is set here; TakeUpSpecialSkill
    // reads it without a null check.
    specialActive = skill;
    if (!TakeUpSpecialSkill()) return 0;
    LookAt(LOOK_RIGHT);
    // Aims and spends the gauge; the answer is the wait before leaving.
    FindTarget(false);
    return SHAMAN_WAIT;
}

// The special skill comes once in a stage, and only with a full gauge.
bool Shaman::TakeUpSpecialSkill() {
    if (!Rules().fillsGauges || nowSeq == specialActive->Idx() || manager->IsBonusStage() || !IsCanUseSpecialSkill())
        return false;
    nowSeq = specialActive->Idx();
    pSkill = specialActive;
    return true;
}

void Shaman::FindTarget(bool bOnly) {
    // `bOnly` means that the skill is under way, and its souls are spent.
    if (bOnly || !IsSpecialCurrentSkill()) return GameUnit::FindTarget(bOnly);
    Guard("Shaman.FindTarget", [this] { AimSpecialSkill(); });
}

void Shaman::AimSpecialSkill() {
    Ref<GameUnit> farthest;
    float longest = 0;
    for (const Ref<GameUnit>& enemy : manager->UnitsOf(UNIT_GROUP::ENEMY)) {
        const float distance = std::abs(enemy->Position().x - Position().x);
        // On equal distances the later enemy wins: of 3, 7 and 7 the third is taken.
        if (distance < longest) continue;
        longest = distance;
        farthest = enemy;
    }
    target = farthest;
    if (!farthest) return SkipSkill();

    // The gauge is spent after a target is found; with no enemy it stays full and the turn passes
    // on. The stage number is stored with it.
    Param() = {._g = 0, ._s = Global::Manager::Battle().Now()->StageNo()};
    UpdateCharacterParmameters();
    UpdateMainPanel();
    _state = UNIT_STATE::ATTACK_BEGIN;
}

void Shaman::PlaySpecialSkillMoveAnimation(const std::string& eventName) {
    // A time scale of 0 would make the division below fail; at 2 the move takes 0.425 seconds.
    if (eventName != "move_start" || !goViewer || !goViewer->IsActive() || TimeScale() <= 0) return;
    skillMove = Tweens::MoveX(goViewer, Position().x + distanceSkillMoveAnimation, timeSkillMoveAnimation / TimeScale())
                    .With(Ease::IN_OUT_CUBIC)
                    .OwnedBy(this);
}

}  // namespace App::Unit
