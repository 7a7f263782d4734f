/*
 * Gives a battle unit what is special to monsters: clothing from parts, a place in a shared
 * formation, a marker for immunity, rewards on death and ways to leave the field. Init must come
 * before Spawn, because placing the monster reads its description and its mode's rules. On death
 * outside a boss fight it shows gold and may pass soul to the Shaman, who keeps the gauge. The
 * exits are routines that move the body in scaled time, or tweens, and they differ in whether the
 * monster dies at the end or is just hidden.
 */
#include "battle/kinds/NPC.h"

#include "battle/kinds/Shaman.h"
#include "battle/kinds/SpawnPoints.h"
#include "battle/kinds/WeaponSlots.h"
#include "battle/managers/Battle.h"
#include "battle/show/SkinAttacher.h"
#include "core/scene/Resource.h"
#include "engine/base/Numbers.h"
#include "engine/motion/figure/Figure.h"
#include "engine/motion/tween/Tweens.h"
#include "tables/Tables.h"
#include "tables/rows/CMonster.h"
#include "tables/rows/Cparts.h"

namespace App::Unit {

using namespace Enum;

namespace {

constexpr int GOLD_EFFECT = 8005, AIR_GOLD_EFFECT = 8006, GOLD_SOUND = 10001;
constexpr float FLYING_HEIGHT = 4;
constexpr Vec2 TUMBLE_END{20, 8};
constexpr float TUMBLE_SECONDS = 1.5f;

// Followed by the monster's size; empty for a code without a marker.
std::string_view ImmuneMarker(int code) {
    if (code == 1 || code == 10 || code == 11) return "Effects/Common/Battle/eff_Immune_Physic_Size";
    if (code == 2 || code == 12) return "Effects/Common/Battle/eff_Immune_Magic_Size";
    return {};
}

}  // namespace

NPC::NPC() {
    eGENERIC = UNIT_GENERIC::NPC_UNIT;
}

void NPC::Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode) {
    GameUnit::Init(std::move(data), std::move(mode));
    // Parts go onto the body and need its description, so they wait until the base Init has set
    // both up.
    if (Rules().wearsParts) PutOnParts();
    goldEffect = fxImmuneObj = nullptr;
    weapon = nullptr;
}

void NPC::PutOnParts() {
    const auto monster = Table::Reader().Monster.Find(unit->Desc->ID);
    if (!monster) return;

    std::vector<std::string> skins;
    for (const int idx : monster.Parts()) {
        const auto part = Table::Reader().parts.Find(idx);
        if (!part) continue;
        skins.push_back(part.Skin());
        // The last part found decides the form, so a monster with several parts is near or far by
        // the order of its list.
        unitForm = part.Type() == 2 ? UNIT_FORM::SKIN_FAR : UNIT_FORM::SKIN_NEAR;
    }
    if (!skins.empty()) goUnit->GetOrAdd<SkinAttacher>()->SetSkin(skins, "");
}

void NPC::CleanUp() {
    // Every release has its own guard, so that a failure in one does not keep the base clean-up
    // from running.
    Guard("NPC.CleanUp", [this] { Release(goldEffect); });
    Guard("NPC.CleanUp", [this] { Release(fxImmuneObj); });
    GameUnit::CleanUp();
}

void NPC::Spawn(int pos, int seqNo, int sum) {
    // A position that the table lacks leaves the monster where its body stands.
    Vec3 place = SpawnPoints::AtPos(static_cast<int>(unit->Group), pos).value_or(Position());
    if (unit->Desc->Type1 == UNIT_TYPE_ATK::AIR) place.y += FLYING_HEIGHT;
    // Those who share a place stand in a slant, from upper left to lower right.
    if (sum >= 2) place += Vec3(0.2f * seqNo, 0.2f * (sum - 1) - 0.4f * seqNo, -seqNo);
    goViewer->SetWorldPosition(place);
    ShowImmuneMarker();
}

void NPC::Spawn(Vec3 pos) {
    GameUnit::Spawn(pos);
    LookAt({});
}

void NPC::ShowImmuneMarker() {
    // The old marker goes first, since a body spawned again may now belong to a monster with
    // another immunity or none.
    Release(fxImmuneObj);
    const std::string_view marker = ImmuneMarker(ToInt(unit->Desc->Immune));
    if (marker.empty()) return;
    const std::string path = std::string(marker) + std::to_string(static_cast<int>(unit->Desc->Type2));
    fxImmuneObj = Global::Manager::Resource().LoadResource(path, true);
    fxImmuneObj->SetParent(goViewer);
    fxImmuneObj->SetLocalScale(Vec3::One());
    fxImmuneObj->SetLocalPosition({0, 0, -0.1f});
}

void NPC::SetMineType(int primaryKey, int wave, const BigInteger& gold) {
    const bool hasWaves = Rules().hasWaves;
    // Without waves the key becomes -100 and the gold zero, whatever the caller passed.
    minePrimaryKey = hasWaves ? primaryKey : -100;
    waveNum = hasWaves ? wave : 0;
    gainGold = hasWaves ? gold : BigInteger::Zero;
}

void NPC::SetEquip(const std::string& name, const std::string& sprite) {
    if (!name.empty()) weapon = WeaponSlots::Arm(*aniMgr, name, sprite);
}

int NPC::CritValue() {
    // Wraps round at the end of the bag: with three values the positions read are 0, 1, 2, 0. The
    // position belongs to this monster, so others do not move it on.
    if (_critRandPos >= critRandom->Count()) _critRandPos = 0;
    return critRandom->GetValue(_critRandPos++);
}

void NPC::OnDeadEvent(float /*duration*/) {
    // A boss leaves gold and soul aside; the mode alone handles its death.
    if (Rules().isBossFight) return manager->OnBossDead(unit->Idx());

    goldEffect = ApplyEffect(unit->Desc->AirGround == UNIT_TYPE_AIRGROUND::AIR ? AIR_GOLD_EFFECT : GOLD_EFFECT);
    PlaySound(GOLD_SOUND);
    if (Rules().fillsGauges && unit->Group == UNIT_GROUP::ENEMY) GiveSoul();
}

void NPC::GiveSoul() {
    const auto shaman = manager->GetUnit(PC_TYPE::ORVELIN).As<Shaman>();
    // The roll comes before the gauge is touched, and a failed one gives nothing. A Shaman on
    // stand-by still gains the soul below, but without the show.
    if (!shaman || !shaman->CheckAddSoulRate()) return;
    shaman->AddSoul();
    if (shaman->IsStandBy()) return;
    manager->InitSoulAnimation(Position());
    ApplyEffect(Shaman::fxSoulGainIdx);
}

void NPC::StartTumble() {
    // The state check keeps a second call from starting another pair of tweens on the same body.
    if (IsDead() || State() == UNIT_STATE::TUMBLE) return;
    if (!Rules().runsOnTheSpot || unit->Group != UNIT_GROUP::ENEMY) return;
    AbandonAttack();
    _state = UNIT_STATE::TUMBLE;
    Tweens::MoveY(goViewer, TUMBLE_END.y, TUMBLE_SECONDS).With(Ease::OUT_QUAD).OwnedBy(this);
    // Height slows down towards its end while x runs evenly, which bends the path into an arc.
    // Both take the same time, so the death at the end of the x tween falls at the end of the
    // flight.
    Tweens::MoveX(goViewer, TUMBLE_END.x, TUMBLE_SECONDS).With(Ease::LINEAR).OwnedBy(this).OnComplete([this] {
        ForceDie(false);
    });
}

void NPC::RunRight() {
    // Another animation stops the movement too, so the body does not slide along in a wrong pose.
    if (aniNow != UNIT_ANI::RUN) return;
    LookAt(LOOK_RIGHT);
    Move(unit->Desc->MOVSPD * manager->DeltaTime() * TimeScale() * 1.5f);
}

Routine NPC::BeginDance() {
    LookAt(LOOK_RIGHT);
    SetAni(UNIT_ANI::RUN);
    co_await Wait::Frame();
    // Counts scaled time, so a battle at double speed ends the run after half a real second.
    for (float remaining = 1; (remaining -= ScaledDelta()) >= 0;) {
        RunRight();
        co_await Wait::Frame();
    }
    ForceDie(false);
    co_await Wait::Frame();
}

Routine NPC::RunAway() {
    LookAt(LOOK_RIGHT);
    SetAni(UNIT_ANI::RUN);
    float remaining = 5;
    while (!isTerminated) {
        co_await Wait::Frame();
        // The unit may have been cleaned up during the wait, so both are checked again before use.
        if (!goViewer || !manager) co_return;
        remaining -= ScaledDelta();
        // After five scaled seconds the body is just hidden; unlike BeginDance, this does not call
        // ForceDie.
        if (remaining < 0) {
            goViewer->SetActive(false);
            co_await Wait::Frame();
            co_return;
        }
        RunRight();
    }
}

Routine NPC::WaitForOnDeadEvent(float duration) {
    while (!isTerminated && (duration -= ScaledDelta()) > 0) co_await Wait::Frame();
    // Something else ended the unit during the wait, so its state is left alone.
    if (isTerminated) co_return;
    isTerminated = true;
    deadTTL = 0;
    if (goViewer) goViewer->SetActive(false);
}

}  // namespace App::Unit
