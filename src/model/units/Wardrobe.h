#pragma once

#include "net/operations/Characters.h"
#include "net/operations/Purchases.h"
#include "tables/rows/CCostume.h"

// How long costumes last, and what the wardrobe's replies change in the account.
namespace App::Data {

// The second at which a costume ends that somebody has from `begin` on.
int64_t EndOfUse(const TBL::Data::CCostume& costume, int64_t begin);
// The costume could be worn until a date, and that has passed: nobody can have it any more.
bool IsPastItsDate(const TBL::Data::CCostume& costume);

void Take(const Net::CostumeBuy::Ack& ack);
// A costume bought for money.
void Take(const Net::IapEndProcess::Ack& ack);
// The hero or the helper wears this costume now; 0: none.
void Wear(int charIdx, int costume);

}  // namespace App::Data
