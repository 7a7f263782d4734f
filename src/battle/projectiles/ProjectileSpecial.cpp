/*
 * Steps the flights with rules of their own: a walking creature, a grab that carries the target
 * off, a bouncing bomb and a strike from above. Each begin function sets up its path from p0 and
 * p3, and its step answers false to end the flight. The grab keeps state on the target as well as
 * here, so LetGo, called from Free, has to undo it however the flight ends. The bomb does not use
 * p3 for its path but a list of hop points, whose x is relative to originX.
 */
#include "battle/mode/GameMode.h"
#include "battle/projectiles/Projectile.h"
#include "battle/show/ObjectOption.h"
#include "battle/show/ZYXAttachment.h"
#include "battle/units/GameUnit.h"
#include "core/scene/Resource.h"
#include "engine/motion/figure/Figure.h"
#include "tables/Tables.h"
#include "tables/rows/CEffects.h"

namespace App::Unit {

using namespace Enum;

namespace {

// The falling strikes of one volley, each in the direction of its flight.
struct StrikeOffset {
    // Added to the sender's position, with x counted in the direction of the flight: the first
    // strike starts 2.66 ahead and 2 up.
    Vec2 start;
    // Shifts the aim in the same way, so the strikes of a volley land spread out.
    float aimX;
};
constexpr StrikeOffset STRIKE_OFFSETS[] = {{{2.66f, 2}, 1},     {{1.7f, 4}, 0.9f},       {{-0.11f, 3.3f}, -0.1f},
                                           {{-1.1f, 5.1f}, -1}, {{-1.01f, 3.5f}, -0.9f}, {{-4.45f, 3}, -1.2f}};

// Keeps the later hops from shrinking to nothing, so the list of points reaches its range.
constexpr float SHORTEST_HOP = 1.5f;

}  // namespace

// A creature that walks a fixed way and tramples whom it passes.

void Projectile::BeginSummon() {
    StartAtOffset();
    p3 = p0.WithX(p0.x + desc.Parameter(0) * Direction());
    // A negative Parameter(0) puts the new aim on the other side, so the direction is taken
    // afresh.
    bReverse = p0.x < p3.x;
    if (const auto figure = goViewer->Get<Figure>()) figure->SetAnimation("idle", true);
}

bool Projectile::Summon() {
    goViewer->SetWorldPosition(Advanced(5));
    bool walksOn = std::abs(Position().x - p3.x) >= 0.5f;
    // Height does not count here, only an x distance below 1. Unless Pass is 1, the first hit
    // clears `walksOn`, and the loop then gets a null unit and stops.
    for (size_t i = 0; const Ref<GameUnit> unit = walksOn ? Opponent(i) : nullptr; ++i) {
        if (std::abs(unit->Position().x - Position().x) >= 1 || WasAttacked(*unit)) continue;
        MarkAttacked(*unit);
        Hit(unit);
        walksOn = desc.Pass() == 1;
    }
    if (const auto figure = walksOn ? nullptr : goViewer->Get<Figure>()) figure->ClearAnimation();
    return walksOn;
}

// Flies to the target, grabs it and carries it off through its own ranks.

void Projectile::BeginDragonAttack() {
    StartAtOffset();
    minX = manager->MinX;
    maxX = manager->MaxX;
    destX = p0.x + desc.BuffPar(0) * Direction();
    TiltToAim();
}

bool Projectile::DragonAttack() {
    if (manager->IsEnd() || !HasLivingTarget()) return false;
    const float x = Position().x;
    // The journey ends near destX or outside the field. Equal minX and maxX mean that there are no
    // limits.
    if (std::abs(x - destX) < 0.3f || (minX != maxX && (x < minX || x > maxX))) {
        HitTarget();
        // Comes after the hit, so a target killed by it is not set back to idle.
        SetTargetDown();
        return false;
    }

    goViewer->SetWorldPosition(Advanced(10));
    if (isCarrying) {
        Carry();
    } else if ((p3.x - Position().x) * Direction() < 0.3f) {
        // A boss is hit on contact but never grabbed or moved.
        if (target->Data()->Desc->Type2 == UNIT_TYPE_SIZE::BOSS) {
            HitTarget();
            return false;
        }
        Grab();
    }
    return true;
}

void Projectile::Grab() {
    isCarrying = true;
    target->SetState(UNIT_STATE::DAMAGED);
    target->SetAni(UNIT_ANI::KNOCK_BACK);
    // From here the aim is destX at the unchanged height, so the rest of the flight is level.
    p3.x = destX;
    goViewer->SetWorldPosition(p3.WithX(target->Position().x));
    const int effect = applySkill->Parent ? applySkill->Parent->Desc.DamagedEffect() : 0;
    if (effect >= 1) carryEffect = target->ApplyEffect(effect);
}

void Projectile::Carry() {
    const Vec3 pos = Position();
    target->Viewer()->SetWorldPosition(target->Position().WithX(pos.x));
    target->SetAni(UNIT_ANI::KNOCK_BACK);

    for (size_t i = 0; const Ref<GameUnit> unit = Opponent(i); ++i) {
        // Units out of reach or more than 2 away in height are marked and never looked at again.
        // Those merely too far off in x stay unmarked, so they can be trampled in a later frame.
        if (target == unit || WasAttacked(*unit)) continue;
        const Vec3 away = unit->Position() - pos;
        if (!CanReach(*unit) || std::abs(away.y) > 2) {
            MarkAttacked(*unit);
        } else if (std::abs(away.x) < 1) {
            MarkAttacked(*unit);
            if (desc.Parameter(0) > 0) sender->ApplySkillDamage(*applySkill, desc.Parameter(0), unit, 1);
        }
    }
}

void Projectile::SetTargetDown() {
    // Cleared even for a dead target, so LetGo does not put it down a second time.
    isCarrying = false;
    if (!HasLivingTarget()) return;
    target->SetState(UNIT_STATE::IDLE);
    target->SetAni(UNIT_ANI::IDLE);
}

// Every end of a flight frees a target that is still held, since no timer would.
void Projectile::LetGo() {
    if (isCarrying) SetTargetDown();
    if (const Ref<Node> effect = std::exchange(carryEffect, nullptr))
        if (const auto attachment = effect->Get<ZYXAttachment>()) attachment->End();
}

// A bomb that bounces ahead in shrinking hops, until it lands in somebody.

void Projectile::BeginBombGirlAttack() {
    originX = p0.x + (desc.PosX() + 1) * Direction();
    // Only x is relative to originX; y and z are the row's own values, not offsets from the
    // sender.
    p0 = {0, desc.PosY(), desc.PosZ()};
    float distance = desc.Parameter(0);
    // BeginHop divides by this parameter, so zero has to be refused here.
    if (distance <= 0) throw GameError(Text::Format("__invalid_projectile_hop. idx:{0}", desc.Idx()));

    hopPoints = {p0, p0.WithX(distance * Direction())};
    // With a parameter of 9 and a range of 14 the points lie at 0, 9, 12, 13.5 and 15: the widths
    // go 3, 1.5, 1.5, and the last point may lie beyond the range.
    for (float width = distance / 3; distance <= desc.RangeValue(0); width = std::max(width - 1.5f, SHORTEST_HOP)) {
        distance += width;
        hopPoints.push_back(p0.WithX(distance * Direction()));
    }
    // The first hop is the throw, which is under way already.
    BeginHop(0);
    hop.centre = 0.8f;
    // Without the test a paused start would divide by zero; it begins the throw at its first point
    // instead.
    if (TimeScale() > 0) hop.elapsed = hop.time * 0.2f / TimeScale();
    MoveSlerp();
}

// Its times are in the projectile's own seconds, so that a pause or another speed reaches it in mid-air.
void Projectile::BeginHop(size_t from) {
    const float width = std::abs(hopPoints[from].x - hopPoints[from + 1].x);
    // The velocity is a duration here. With 0.6 and a parameter of 9, a hop of 3 takes 0.6 * 3 / 9
    // + 0.3 = 0.5 seconds. `from` must have a point after it.
    hop = {.from = from, .elapsed = 0, .time = desc.Velocity() * width / desc.Parameter(0) + 0.3f, .centre = 0.5f};
}

bool Projectile::BombGirlAttack() {
    while (MoveSlerp()) {
        // Five points make four hops, so the bomb is spent when the hop from point 3 is over.
        if (hop.from + 2 >= hopPoints.size()) return false;
        BeginHop(hop.from + 1);
    }
    if (manager->IsEnd()) return false;
    hop.elapsed += ScaledDelta();
    // The first argument must stay false: the other test compares world x with p0.x, which is 0 in
    // this flight.
    return !CheckCollision(false, true);
}

// True, and nothing moves, when the hop is over.
bool Projectile::MoveSlerp() {
    if (hop.elapsed > hop.time) return true;
    const Vec3 a = hopPoints[hop.from], b = hopPoints[hop.from + 1];
    Vec3 centre = (a + b) * hop.centre;
    // Turning about a centre below the points makes the path bulge upward, and a deeper centre
    // makes it flatter. For a bounce of width 3 the centre is 0.5 below, the radius about 1.58,
    // and the top about 1.08 above the points.
    centre.y -= hop.centre <= 0.6f ? 0.5f : senderData->Ani.Scale() == 1 ? 5 : 3;
    goViewer->SetWorldPosition(Slerp(a - centre, b - centre, hop.elapsed / hop.time) + centre + Vec3(originX, 0));
    return false;
}

// Falls from above, and hits all on the ground around where it lands.

void Projectile::BeginIronPrinceAttack() {
    GetIronPrintProjectilePosition();
    goViewer->SetWorldPosition(p0);
    TiltToAim();
}

void Projectile::GetIronPrintProjectilePosition() {
    const StrikeOffset offset =
        count >= 0 && count < std::ssize(STRIKE_OFFSETS) ? STRIKE_OFFSETS[count] : StrikeOffset();
    p0 += Vec3(offset.start.x * Direction(), offset.start.y, desc.PosZ());
    p3.x += offset.aimX * Direction();
}

bool Projectile::IronPrinceAttack() {
    if (manager->IsEnd()) return false;
    // Read before the move, so the hits come in the step after it got within 0.2 of the aim's
    // height, from the position reached then.
    const bool hasLanded = Position().y <= p3.y + 0.2f;
    goViewer->SetWorldPosition(Advanced(10));
    if (hasLanded) OnIronPrinceCollicion();
    return !hasLanded;
}

void Projectile::OnIronPrinceCollicion() {
    const Vec3 pos = Position();
    for (size_t i = 0; const Ref<GameUnit> unit = Opponent(i); ++i) {
        if (unit->Data()->Desc->AirGround == UNIT_TYPE_AIRGROUND::AIR || unit->NowHP() <= 0) continue;
        const float x = unit->Position().x;
        // The range is not mirrored with the flight: at x 4, values of -1.5 and 1.5 cover 2.5 to
        // 5.5 on either side of the field.
        if (x >= pos.x + desc.RangeValue(0) && x <= pos.x + desc.RangeValue(1)) Hit(unit);
    }
    ApplyEffect(desc.AttackEffect(), pos);
}

// An effect that stands at a point and ends by itself; none for an unknown row.
Ref<Node> Projectile::ApplyEffect(int idx, Vec3 pos) {
    const auto row = Table::Reader().Effects.Find(idx);
    if (!row) return nullptr;
    bool right = pos.x < p3.x;
    if (row.Skill() == 0 && pos != Vec3()) right = !right;

    const Ref<Node> effect = Global::Manager::Resource().LoadResource(row.Prefab(), true);
    effect->SetLocalScale(Vec3::One());
    if (const auto turning = effect->Get<ObjectOption>()) {
        if (turning->RotationY) {
            effect->SetLocalRotation({0, right == (row.RotationY() == 1) ? 180.0f : 0.0f, 0});
            // Flipped so that a view with both options is mirrored by ScaleX relative to the half
            // turn. With `right` true and RotationY 1 it turns by 180 and then gets scale -1.
            right = !right;
        }
        if (turning->ScaleX) effect->SetLocalScale({right ? 1.0f : -1.0f, 1, 1});
    }
    effect->SetWorldPosition(pos.WithZ(row.PosZ()));
    return effect;
}

}  // namespace App::Unit
