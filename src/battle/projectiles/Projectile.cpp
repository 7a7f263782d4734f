/*
 * Launches the flying part of a ranged skill, moves it once a frame, and settles its hits and its
 * end. Init stores who shoots at whom; Launch then reads the row, loads the picture and picks a
 * Flight, a pair of begin and step functions. GetNext runs Step each frame, which calls the chosen
 * step function. The flights share the points p0 and p3, the flag bReverse and the list of
 * attacked UUIDs, so Launch must set the points before begin runs. A step that answers false or
 * fails leads to End, which calls Free and then CleanUp.
 */
#include "battle/projectiles/Projectile.h"

#include <algorithm>

#include "battle/mode/GameMode.h"
#include "battle/mode/Spread.h"
#include "battle/show/ObjectOption.h"
#include "battle/show/ParticleScaler.h"
#include "battle/tools/BattleLog.h"
#include "battle/units/GameUnit.h"
#include "core/scene/Resource.h"
#include "engine/draw/Aside.h"
#include "engine/motion/Curve.h"
#include "engine/motion/effect/Effect.h"
#include "engine/motion/figure/Figure.h"
#include "tables/Tables.h"

namespace App::Unit {

using namespace Enum;

Projectile::Projectile() {
    eGENERIC = UNIT_GENERIC::PROJECTILE;
}

Projectile::~Projectile() {
    // The pool may be gone by now, and then there is nowhere to return the hit record. Until here
    // one record serves every launch of this object.
    if (auto* pool = ServiceIfMade<Core::Pool<ApplySkill>>(); pool && applySkill) pool->ReleaseObject(applySkill);
}

// The object is reused, so whatever an earlier flight left behind is reset first. `option` must be
// null before Launch, because a launch that fails early goes to CleanUp, which reads it. A launch
// without a target takes the same way out through End.
void Projectile::Init(Ref<Game::GameMode> mode, GameUnit& launcher, int idx, int launchIndex) {
    isTerminated = false;
    manager = mode;
    sender = &launcher;
    senderData = launcher.Data();
    attackGroup = launcher.AttackGroup();
    target = launcher.Target();
    count = launchIndex;
    attacked.clear();
    option = nullptr;
    if (!Guard("Projectile.Init", [&] { Launch(idx); }) || !target) End();
}

void Projectile::Launch(int idx) {
    desc = Table::Reader().Projectile.Find(idx);
    if (!desc) throw GameError(Text::Format("Projectile.Init. Idx:{0}. KeyNotFoundException", idx));
    attackEffect = desc.AttackEffect();
    MakeView();
    SetTimeScale(manager->TimeScale());

    const Lease<App::Data::CActive>& skill = sender->NowSkill();
    // Fetched once and then only initialised again, since a new record per launch would strand the
    // old one.
    if (!applySkill) applySkill = Global::Pool::ApplySkill().GetObject();
    applySkill->Init(desc, skill->Desc, skill);
    applySkill->Scale = senderData->Ani.Scale();
    AirGround = static_cast<UNIT_TYPE_AIRGROUND>(skill->Desc.AirGround());

    // Chosen before the target is tested, so a row with an unknown type throws even when there is
    // nobody to shoot at.
    flight = ChooseFlight();
    if (!target) return;
    BattleLog::Write("projectile", sender, target, idx, "type", desc.Type());
    p0 = sender->Position();
    // The aim is three quarters up the target's height: a target of height 2 standing at y 1 is
    // aimed at y 2.5. It stays where it was at launch, even if the target walks away.
    p3 = target->Position() + Vec3(0, 0.75f * target->Data()->Desc->Height);
    bReverse = p0.x < p3.x;
    option = goViewer->Get<ObjectOption>();
    LookAt();
    std::invoke(flight.begin, this);
}

void Projectile::MakeView() {
    const Ref<Node> view = Global::Manager::Resource().LoadResource(desc.PrefabView(), true);
    goViewer = view;
    // A thrown weapon is the one that the sender holds.
    if (const Picture* weapon = sender->GetWeaponSprite())
        if (const auto figure = view->Get<Figure>()) figure->SetSlotPicture(mainWeaponSlot, weapon);
    view->GetOrAdd<Aside>()->shift = Game::Spread::Of(*sender);
    view->SetWorldPosition({});
    view->SetLocalRotation({});

    // Only a view with a ParticleScaler takes on the sender's scale; the others start at 1.
    float scale = 1;
    if (const auto scaler = view->Get<ParticleScaler>()) {
        scale = senderData->Ani.Scale();
        scaler->prevScale = 1;
        scaler->particleScale = scale;
        scaler->ApplyScale();
    }
    view->SetLocalScale({scale, scale, 1});
}

Projectile::Flight Projectile::ChooseFlight() const {
    constexpr Flight straight{&Projectile::BeginStraight, &Projectile::Straight};
    switch (desc.Type()) {
        case 1:
        case 7: {
            // p0 and p3 are not set yet, so the distance is measured between the two units. A way
            // of (5, 1) gives the curve; (1.5, 0) is too short and (5, 4) too steep, so both fly
            // straight, as does a row with Pass 1.
            const Vec3 way = target ? target->Position() - sender->Position() : Vec3();
            if (std::abs(way.x) < 2 || std::abs(way.y) > 3 || desc.Pass() == 1) return straight;
            return {&Projectile::BeginCurve, &Projectile::Curve};
        }
        case 2: return {&Projectile::BeginSummon, &Projectile::Summon};
        case 3: return straight;
        case 4: return {&Projectile::BeginDragonAttack, &Projectile::DragonAttack};
        case 5: return {&Projectile::BeginBombGirlAttack, &Projectile::BombGirlAttack};
        case 6: return {&Projectile::BeginIronPrinceAttack, &Projectile::IronPrinceAttack};
        default: throw GameError(Text::Format("__invalid_projectile_type. idx:{0}", desc.Idx()));
    }
}

Routine Projectile::GetNext() {
    while (true) {
        Step();
        co_await Wait::Frame();
    }
}

void Projectile::Step() {
    bool fliesOn = false;
    // `fliesOn` stays false when the step throws or when the mode, the sender or the view has
    // gone, so each of these ends the flight.
    if (manager && sender && goViewer) Guard("Projectile.Step", [&] { fliesOn = std::invoke(flight.step, this); });
    if (!fliesOn) return End();
    if (const Ref<Node> view = goViewer) view->GetOrAdd<Aside>()->shift = ShiftOnTheWay();
}

// The flight is drawn from the picture of who shot to the picture of who is meant.
Vec3 Projectile::ShiftOnTheWay() const {
    const Vec3 from = Game::Spread::Of(*sender), to = target ? Game::Spread::Of(*target) : from;
    // The share of the way covered in x: from 2 to 6, a position of 3 gives 0.25. A vertical
    // flight counts as arrived, which avoids dividing by zero.
    return Between(from, to, p3.x == p0.x ? 1 : std::clamp((Position().x - p0.x) / (p3.x - p0.x), 0.0f, 1.0f));
}

void Projectile::End() {
    Free();
    CleanUp();
}

void Projectile::Free() {
    isTerminated = true;
    // Guarded, so that a failure while letting go of a target cannot keep End from reaching
    // CleanUp.
    Guard("Projectile.Free", [this] { LetGo(); });
}

void Projectile::CleanUp() {
    senderData = nullptr;
    // Taken out before anything else, so a second call finds null and the view is released only
    // once.
    const Ref<Node> view = std::exchange(goViewer, nullptr);
    if (!view) return;
    Guard("Projectile.CleanUp", [&] {
        view->SetWorldPosition({});
        if (option && option->Particle) Effect::ClearAll(view);
        Global::Manager::Resource().Release(view);
    });
}

// Facing and moving

void Projectile::LookAt() {
    if (!option) return;
    if (option->RotationY) Turn(0);
    if (option->ScaleX) goViewer->SetLocalScale({bReverse ? -1.0f : 1.0f, 1, 1});
}

// Writes the whole rotation, so the half turn that faces the view to larger x has to be given
// again with every tilt.
void Projectile::Turn(float degrees) {
    goViewer->SetLocalRotation({0, option && option->RotationY && bReverse ? -180.0f : 0.0f, degrees});
}

void Projectile::TiltToAim() {
    // The templates face smaller x, where the angle to the aim is near 180. From (5, 1) to (1, 1)
    // it is 180, and the added 180 makes a full turn, so the picture stays level.
    Turn(AngleBetweenVector2(p0.XY(), p3.XY()) + (bReverse ? 0 : 180));
}

float Projectile::AngleBetweenVector2(Vec2 a, Vec2 b) {
    return std::atan2(b.y - a.y, b.x - a.x) / DEGREE;
}

void Projectile::StartAtOffset() {
    // The row's x offset is mirrored with the flight, so it lies ahead of the sender on either
    // side. z comes from the row alone, not from the sender.
    p0 = {p0.x + desc.PosX() * Direction(), p0.y + desc.PosY(), desc.PosZ()};
    goViewer->SetWorldPosition(p0);
}

// Where this frame takes it on the straight way to its aim, at `speed` times the row's velocity.
Vec3 Projectile::Advanced(float speed) const {
    // MoveTowards stops at p3 instead of overshooting. With a frame of 0.02 s, velocity 1.5, time
    // scale 1 and speed 10, the step is 0.3 units.
    return MoveTowards(Position(), p3, manager->DeltaTime() * desc.Velocity() * TimeScale() * speed);
}

// Hits

// An opponent by number, which stays right whatever a hit does to the list; none behind the last.
Ref<GameUnit> Projectile::Opponent(size_t index) const {
    const Game::UnitList& side = manager->UnitsOf(attackGroup);
    return index < side.size() ? side[index] : nullptr;
}

bool Projectile::HasLivingTarget() const {
    return target && !target->IsDead();
}

bool Projectile::CanReach(const GameUnit& unit) const {
    return AirGround == UNIT_TYPE_AIRGROUND::BOTH || AirGround == unit.Data()->Desc->AirGround;
}

bool Projectile::WasAttacked(const GameUnit& unit) const {
    return std::ranges::count(attacked, unit.Data()->UUID) > 0;
}

void Projectile::MarkAttacked(const GameUnit& unit) {
    attacked.push_back(unit.Data()->UUID);
}

// Catches a unit that a long frame has jumped over. Flying toward smaller x from 8, a unit at 5
// lies ahead of the start, and a position of 4.5 is beyond it, so it counts as passed. Units
// behind the launch point never do.
bool Projectile::HasPassed(const GameUnit& unit) const {
    const float x = unit.Position().x;
    return (x - p0.x) * Direction() > 0 && (Position().x - x) * Direction() >= 0;
}

// Hits those it meets, each once in a flight. True when `onlyFirst` has ended the search.
bool Projectile::CheckCollision(bool ignoreY, bool onlyFirst) {
    const Vec3 pos = Position();
    for (size_t i = 0; const Ref<GameUnit> unit = Opponent(i); ++i) {
        if (WasAttacked(*unit)) continue;
        // Marked as done without a hit, so they stay out of this flight even if they could be hit
        // later.
        if (!CanReach(*unit) || unit->IsDead() || unit->Data()->IsStandBy) {
            MarkAttacked(*unit);
            continue;
        }
        const bool caught =
            ignoreY ? Distance(unit->Position(), pos) < 1 || HasPassed(*unit) : unit->IsCollision(pos, false);
        if (!caught) continue;
        // Marked before the hit, so the unit is already on the list whatever the hit sets off.
        MarkAttacked(*unit);
        Hit(unit);
        if (onlyFirst) return true;
    }
    return false;
}

void Projectile::Hit(const Ref<GameUnit>& unit) {
    sender->ApplySkillDamage(*applySkill, desc.AtkRate(), unit, 0);
}

void Projectile::HitTarget() {
    Hit(target);
    // The effect number is swapped for 0, so a flight that hits several units shows it once. The
    // target is tested again because the hit may have removed it.
    if (attackEffect != 0 && target) target->ApplyEffect(std::exchange(attackEffect, 0));
}

}  // namespace App::Unit
