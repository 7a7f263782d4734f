#pragma once

#include "net/operations/Characters.h"
#include "net/operations/Purchases.h"

// What the wardrobe's replies change in the account.
namespace App::Data {

void Take(const Net::CostumeBuy::Ack& ack);
// A costume bought for money.
void Take(const Net::IapEndProcess::Ack& ack);
// The hero or the helper wears this costume now; 0: none.
void Wear(int charIdx, int costume);

}  // namespace App::Data
