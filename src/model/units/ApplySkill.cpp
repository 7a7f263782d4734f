/*
 * Fills the pooled record of what one hit does from table rows. For a skill or its projectile,
 * TakeFromSkill copies what the skill's row settles, and TakeImpact reads range, effect, dispel
 * and buff from the row of whatever lands, so a projectile can strike differently from its skill.
 * A buff fills far fewer fields and counts on CleanUp having reset the flash.
 */
#include "model/units/ApplySkill.h"

#include "engine/base/Numbers.h"
#include "tables/Tables.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CBuff.h"
#include "tables/rows/CProjectile.h"

namespace App {
namespace {

constexpr Color WHITE(1, 1, 1);

// "1,0.5,0"
Color ParseColour(std::string_view text) {
    // Text after the third number is ignored: "1,0.5,0,9" gives the same colour as "1,0.5,0".
    if (std::ranges::count(text, ',') < 2) throw GameError("not a colour: " + std::string(text));
    const auto next = [&] {
        const std::string_view part = text.substr(0, text.find(','));
        // The last part has no comma behind it: for "0" the size plus 1 is 2, one more than is
        // left, so the minimum keeps the cut inside the text.
        text.remove_prefix(std::min(part.size() + 1, text.size()));
        return ParseFloat(part);
    };
    // A braced list is evaluated from left to right, which next() needs because each call eats its
    // part of the text.
    return {next(), next(), next()};
}

}  // namespace

// What a skill decides also for its projectiles.
void ApplySkill::TakeFromSkill(TBL::Data::CActive row, Lease<Data::CActive> skill) {
    SeqNo = row.SeqNo();
    row.CopyParameter(Parameter);
    Distance = row.Distance();
    Distance2 = row.Distance2();
    IsSkill = row.IsSkill() == 1;
    Property = static_cast<Enum::DamageType>(row.Property());
    row.CopyTarget(Target);
    // The first 0 ends the list: 3, 1, 0, 0 becomes 3, 1. Without a 0 it stays whole.
    Target.erase(std::ranges::find(Target, 0), Target.end());
    Value_Level = row.ValueLevel();
    Parent = std::move(skill);
    FillAlpha = 1;
    FillColor = WHITE;
}

// What a projectile's row decides in place of its skill's.
template <class Row>
void ApplySkill::TakeImpact(Row row) {
    RangeType = static_cast<Enum::SKILL_RANGE>(row.RangeType());
    row.CopyRangeValue(RangeValue);
    DamagedEffect = row.DamagedEffect();
    DispellGroup = row.Dispell();
    Buff = static_cast<Enum::SKILL_BUFF>(row.Buff());
    row.CopyBuffPar(Buff_Par);
    BuffList = Buff == Enum::SKILL_BUFF::BUFF ? Table::GenData().Buff.Find(ToInt(row.BuffPar(0))) : nullptr;
}

void ApplySkill::Init(TBL::Data::CActive row, Lease<Data::CActive> skill) {
    using enum Enum::UNIT_TYPE_AIRGROUND;
    TakeFromSkill(row, std::move(skill));
    TakeImpact(row);
    ID = row.ID();
    DamagedSound.clear();
    const auto reach = static_cast<Enum::UNIT_TYPE_AIRGROUND>(row.AirGround());
    AirGround = reach == BOTH ? std::vector{AIR, GROUD} : std::vector{reach};
}

void ApplySkill::Init(TBL::Data::CProjectile row, TBL::Data::CActive skillRow, Lease<Data::CActive> skill) {
    TakeFromSkill(skillRow, std::move(skill));
    TakeImpact(row);
    ID = row.Idx();
    DamagedSound = row.DamagedSoundView();
}

void ApplySkill::Init(TBL::Data::CBuff row) {
    IsSkill = false;
    Property = Enum::DamageType::PHYSICAL;
    DamagedEffect = row.Effect();
    DamagedSound.clear();
    // A row without a flash keeps the FillAlpha that CleanUp set.
    if (row.FillAlpha() <= 0) return;
    FillAlpha = row.FillAlpha();
    FillColor = ParseColour(row.FillColorView());
}

void ApplySkill::CleanUp() {
    FillAlpha = 0;
    FillColor = WHITE;
    Buff = Enum::SKILL_BUFF::NONE;
    Buff_Par.clear();
    BuffList = nullptr;
    Parent = nullptr;
}

}  // namespace App
