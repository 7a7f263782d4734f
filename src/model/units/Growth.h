#pragma once

#include "core/numbers/BigInteger.h"
#include "net/operations/Characters.h"

namespace App::Data {

class PC;

// The karma and the seals that grades and skills of a hero have cost, at today's prices: what comes back when it starts
// over. Skills that it waits with in the wings are not paid back.
BigInteger KarmaSpentOn(const PC& hero);
int SealsSpentOn(const PC& hero);

// The server has raised the unit's grade.
void TakeGrade(int idx, const Net::PcGradeUp::Ack& ack);

}  // namespace App::Data
