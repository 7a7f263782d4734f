#pragma once

#include <string>
#include <vector>

#include "core/enums/DamageType.h"
#include "core/enums/SKILL_BUFF.h"
#include "core/enums/SKILL_RANGE.h"
#include "core/enums/UNIT_TYPE_AIRGROUND.h"
#include "core/pools/Pool.h"
#include "engine/base/Geometry.h"

namespace TBL::Data {
struct CActive;
struct CBuff;
struct CProjectile;
}  // namespace TBL::Data

namespace App {

namespace Data {
class CActive;
}

// What one hit does, whether a skill, a projectile or a buff deals it. Its owner takes it from the pool and returns it.
class ApplySkill : public Core::PooledObject {
public:
    void Init(TBL::Data::CActive row, Lease<Data::CActive> skill);
    // Leaves AirGround and Scale as they are.
    void Init(TBL::Data::CProjectile row, TBL::Data::CActive skillRow, Lease<Data::CActive> skill);
    // Sets only what damage over time reads: effect, sound, IsSkill, Property and the flash.
    void Init(TBL::Data::CBuff row);

    void CleanUp() override;

    int ID = 0;
    int SeqNo = 0;
    Enum::SKILL_RANGE RangeType{};
    std::vector<float> RangeValue;  // from and to, measured from the target away from the attacker
    std::vector<float> Parameter;   // first: the share of those hit besides the target
    int DamagedEffect = 0;
    std::string DamagedSound;
    Enum::SKILL_BUFF Buff{};
    std::vector<float> Buff_Par;
    const std::vector<TBL::Data::CBuff>* BuffList = nullptr;
    int DispellGroup = 0;
    float Distance = 0;
    float Distance2 = 0;
    bool IsSkill = false;  // not a plain attack
    Enum::DamageType Property{};
    std::vector<int> Target;  // the kinds of unit it prefers
    std::vector<Enum::UNIT_TYPE_AIRGROUND> AirGround;
    float Value_Level = 0;  // growth of the rate with each skill level
    Lease<Data::CActive> Parent;
    float FillAlpha = 0;  // the flash of the unit that is hit
    Color FillColor{1, 1, 1, 1};
    float Scale = 0;

private:
    void TakeFromSkill(TBL::Data::CActive row, Lease<Data::CActive> skill);
    template <class Row>
    void TakeImpact(Row row);
};

}  // namespace App

namespace Global::Pool {
inline Core::Pool<App::ApplySkill>& ApplySkill() {
    return Service<Core::Pool<App::ApplySkill>>();
}
}  // namespace Global::Pool
