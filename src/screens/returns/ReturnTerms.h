#pragma once

#include <string>

#include "core/numbers/BigInteger.h"

// What the screens of a return agree on.
namespace ReturnTerms {

// The party is far enough on the map being played.
bool IsPossible();
// The tenfold coupons held; 0 on a map where they do not count.
int UsableCoupons();
// What a return would bring now, with the coupon.
BigInteger Karma(bool isDouble = false);
// The running mode is in a stage jump.
bool IsWarping();

std::string Short(const BigInteger& amount);
std::string Grouped(const BigInteger& amount);

}  // namespace ReturnTerms
