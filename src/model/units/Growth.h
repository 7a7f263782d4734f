#pragma once

#include "core/enums/ASSET.h"
#include "core/numbers/BigInteger.h"
#include "net/operations/Characters.h"
#include "net/records/Character.h"
#include "tables/rows/CPassive.h"

namespace App::Data {

// The kinds of seals and of karma that go with a hero's colour, red or blue.
Enum::ASSET SealOf(int hero);
Enum::ASSET KarmaOf(int hero);
// Whether each level of the passive takes seals, too.
bool TakesSeals(const TBL::Data::CPassive& passive);

// What grades and skills of a hero or the helper have cost, at today's prices: it comes back when they start over.
// Skills that a hero waits with in the wings are not paid back.
struct GrowthPrice {
    BigInteger karma;
    int seals = 0;
};
GrowthPrice SpentOn(const Net::Character& hero);

// The server has raised the unit's grade.
void TakeGrade(int idx, const Net::PcGradeUp::Ack& ack);

}  // namespace App::Data
