#pragma once

#include <vector>

#include "battle/units/BaseCtrl.h"
#include "core/enums/UNIT_GROUP.h"
#include "core/enums/UNIT_TYPE_AIRGROUND.h"
#include "engine/scene/Node.h"
#include "tables/rows/CProjectile.h"

namespace App {
class ApplySkill;
}
namespace App::Data {
class Unit;
}
namespace App::Game {
class GameMode;
}

namespace App::Unit {

class GameUnit;

// The flying part of a ranged skill. Its row chooses one of the flights; what it meets is hit by its sender, with the
// projectile's own hit record. It ends without a hit when the sender has left the field.
class Projectile : public BaseCtrl {
public:
    Projectile();
    ~Projectile() override;

    // Launches it at the sender's target. One that cannot fly is terminated, and the reason logged.
    void Init(Ref<Game::GameMode> mode, GameUnit& launcher, int idx, int launchIndex);
    void Free() override;
    void CleanUp() override;

    Enum::UNIT_GROUP AttackGroup() const { return attackGroup; }
    // None once the flight is over.
    Ref<Node> Viewer() const { return goViewer; }

    // Degrees from the x axis to b - a, from -180 to 180.
    static float AngleBetweenVector2(Vec2 a, Vec2 b);

protected:
    Routine GetNext() override;
    void OnTimeScale() override {}

private:
    // `step` answers false when the flight is over.
    struct Flight {
        void (Projectile::*begin)();
        bool (Projectile::*step)();
    };

    // The bomb's way from one point to the next.
    struct Hop {
        size_t from = 0;
        float elapsed = 0, time = 0;
        float centre = 0;  // times the sum of the two points
    };

    // Launch, hits and end: Projectile.cpp.
    void Launch(int idx);
    void MakeView();
    Flight ChooseFlight() const;
    void Step();
    Vec3 ShiftOnTheWay() const;
    void End();
    void LookAt();
    void Turn(float degrees);
    void TiltToAim();
    void StartAtOffset();
    Vec3 Position() const { return goViewer->WorldPosition(); }
    Vec3 Advanced(float speed) const;
    float Direction() const { return bReverse ? 1 : -1; }
    bool HasLivingTarget() const;
    bool CanReach(const GameUnit& unit) const;
    bool WasAttacked(const GameUnit& unit) const;
    void MarkAttacked(const GameUnit& unit);
    bool HasPassed(const GameUnit& unit) const;
    bool CheckCollision(bool ignoreY, bool onlyFirst);
    void Hit(const Ref<GameUnit>& unit);
    void HitTarget();
    Ref<GameUnit> Opponent(size_t index) const;

    // The aimed flights: ProjectileAimed.cpp.
    void BeginStraight();
    bool Straight();
    void BeginCurve();
    bool Curve();
    bool RotateAt(Vec3 m);
    void HitAround(Vec3 landing);

    // The special flights: ProjectileSpecial.cpp.
    void BeginSummon();
    bool Summon();
    void BeginDragonAttack();
    bool DragonAttack();
    void Grab();
    void Carry();
    void SetTargetDown();
    void LetGo();
    void BeginBombGirlAttack();
    bool BombGirlAttack();
    void BeginHop(size_t from);
    bool MoveSlerp();
    void BeginIronPrinceAttack();
    bool IronPrinceAttack();
    void GetIronPrintProjectilePosition();
    void OnIronPrinceCollicion();
    Ref<Node> ApplyEffect(int idx, Vec3 pos);

    int count = 0;  // which of a volley it is
    Lease<Game::GameMode> manager;
    Lease<GameUnit> sender, target;
    Ref<App::Data::Unit> senderData;  // keeps the launching skill alive
    Enum::UNIT_GROUP attackGroup{};
    TBL::Data::CProjectile desc;
    Ref<ApplySkill> applySkill;  // stays with the pooled object
    Enum::UNIT_TYPE_AIRGROUND AirGround{};
    int attackEffect = 0;  // 0 once it was shown

    Lease<Node> goViewer;
    Lease<ObjectOption> option;
    Flight flight{};
    bool bReverse = false;          // toward larger x; the templates face the other way
    Vec3 p0, p1, p2, p3;            // from launch point to aim; the two between shape the curve
    std::vector<int64_t> attacked;  // the UUIDs of those it is done with

    bool endsByY = false;  // of the straight flight
    float progress = 0;    // along the curve

    float minX = 0, maxX = 0, destX = 0;  // of the grab
    bool isCarrying = false;
    Lease<Node> carryEffect;

    std::vector<Vec3> hopPoints;  // their x counts from originX
    float originX = 0;
    Hop hop;
};

}  // namespace App::Unit
