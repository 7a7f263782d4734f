#pragma once

#include <string>

#include "core/numbers/BigInteger.h"
#include "net/connection/Ask.h"

// What the screens of a return agree on.
namespace ReturnTerms {

// The party is far enough on the map being played.
bool IsPossible();
// The tenfold coupons held; 0 on a map where they do not count.
int UsableCoupons();
// What a return would bring now, with the coupon.
BigInteger Karma(bool isDouble = false);
// What a return by hand brings and ends, and what a doubled one costs.
std::string Question(bool isDouble, const BigInteger& price);
// The farthest stage that a return can be planned for, and whether it still lies ahead.
int LastToPlan();
bool HasWayToGo();
// The running mode is in a stage jump.
bool IsWarping();

// For a doubled one the player has agreed to no more than that price.
void AskForReturn(bool isDouble, const BigInteger& agreedPrice, const App::Net::OnNetRecv& answered);

std::string Short(const BigInteger& amount);
std::string Grouped(const BigInteger& amount);

}  // namespace ReturnTerms
