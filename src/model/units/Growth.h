#pragma once

#include "core/enums/ASSET.h"
#include "core/numbers/BigInteger.h"
#include "net/operations/Characters.h"
#include "tables/rows/CPassive.h"

namespace App::Data {

class PC;

// The kinds of seals and of karma that go with a hero's colour, red or blue.
Enum::ASSET SealOf(int hero);
Enum::ASSET KarmaOf(int hero);
// Whether each level of the passive takes seals, too.
bool TakesSeals(const TBL::Data::CPassive& passive);

// The karma and the seals that grades and skills of a hero have cost, at today's prices: what comes back when it starts
// over. Skills that it waits with in the wings are not paid back.
BigInteger KarmaSpentOn(const PC& hero);
int SealsSpentOn(const PC& hero);

// The server has raised the unit's grade.
void TakeGrade(int idx, const Net::PcGradeUp::Ack& ack);

}  // namespace App::Data
