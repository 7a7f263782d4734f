/*
 * Steps the two flights that go from the launch point to an aim fixed at launch: a straight line
 * and an arc. Each begin function moves p0 by the row's offset and prepares the path, and each
 * step moves the view and answers false when the flight is over. With Pass 1 the straight flight
 * ignores the target and hits whom it passes over a set distance. Otherwise both hit the target if
 * it still lives, and look for others near the path or the landing point if it does not.
 */
#include "battle/mode/GameMode.h"
#include "battle/projectiles/Projectile.h"
#include "battle/units/GameUnit.h"
#include "engine/base/Numbers.h"

namespace App::Unit {

// The straight flight: at the target, or through all who stand within its reach.

void Projectile::BeginStraight() {
    StartAtOffset();
    if (desc.Pass() == 1) {
        const int term = desc.ParamBonusTerm();
        // A term of 0 means no bonus and must not reach the division. At level 10 with term 5
        // there are 2 bonuses, so a parameter of 6 and a bonus of 0.5 reach 7 units.
        const int bonuses = term != 0 ? Divide(sender->NowSkill()->Level(), term) : 0;
        p3.x = p0.x + (desc.Parameter(0) + bonuses * desc.ParamBonus()) * Direction();
        p3.y = p0.y;
    } else {
        TiltToAim();
        // On a steep flight x hardly changes, so arrival is then judged by height.
        endsByY = std::abs(p0.y - p3.y) > 2;
    }
    if (manager->IsEnd()) End();
}

bool Projectile::Straight() {
    if (sender->IsClearStage() || manager->IsEnd()) return false;
    const Vec3 before = Position();
    goViewer->SetWorldPosition(Advanced(10));

    if (desc.Pass() == 1) {
        if (std::abs(Position().x - p3.x) < 0.3f) return false;
        CheckCollision(true, false);
        return true;
    }

    const bool arrived = endsByY ? std::abs(before.y - p3.y) < 0.2f : (before.x - p3.x) * Direction() >= 0;
    // With the target dead, the first opponent met takes the hit instead; if there is none, the
    // flight ends at the old aim.
    if (!HasLivingTarget()) return !CheckCollision(true, true) && !arrived;
    if (!arrived && !target->IsCollision(before, false)) return true;
    HitTarget();
    return false;
}

// The arc takes the same time, however far it goes.

void Projectile::BeginCurve() {
    const Vec3 from = sender->Position();
    StartAtOffset();
    goViewer->SetActive(true);
    const float top = desc.Type() == 1 ? from.y + desc.Height() : (from.y + p3.y) / 2;
    // Signed toward the aim: from x 0 to x 10 the two middle points lie at 4 and 6.
    const float tenth = std::abs(p0.x - p3.x) / 10 * Direction();
    p1 = {p0.x + 4 * tenth, top, from.z};
    p2 = {p0.x + 6 * tenth, top, from.z};
    progress = 0;
}

bool Projectile::Curve() {
    if (manager->IsEnd()) return false;
    // The velocity counts arcs per second here, so 2 means half a second.
    progress += manager->DeltaTime() * desc.Velocity() * TimeScale();
    const Vec3 m = Bezier(p0, p1, p2, p3, progress).WithZ(Position().z);
    goViewer->SetWorldPosition(m);
    // A weapon below that has fallen off the field.
    if (RotateAt(m) && progress <= 1) return m.y >= -2;

    if (HasLivingTarget())
        HitTarget();
    else
        HitAround(m);
    return false;
}

// False once it is beyond its aim.
bool Projectile::RotateAt(Vec3 m) {
    const auto isBefore = [&](Vec3 point) { return (point.x - m.x) * Direction() > 0; };
    // Exactly above the aim is not beyond it; progress then decides the end.
    if (m.x != p3.x && !isBefore(p3)) return false;
    if (isBefore(p1))
        Turn(AngleBetweenVector2(m.XY(), p2.XY()) - (bReverse ? 0 : 180));
    else if (isBefore(p2))
        Turn(0);
    else if (isBefore(p3))
        Turn(AngleBetweenVector2(m.XY(), p3.XY()) + (bReverse ? 0 : 180));
    return true;
}

void Projectile::HitAround(Vec3 landing) {
    for (size_t i = 0; const Ref<GameUnit> unit = Opponent(i); ++i) {
        const Vec3 away = unit->Position() - landing;
        if (std::abs(away.x) >= 0.5f || std::abs(away.y) >= 1) continue;
        // Each unit found becomes the target, because HitTarget works on that field.
        target = unit;
        HitTarget();
    }
}

}  // namespace App::Unit
