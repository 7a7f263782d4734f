/*
 * Defines the field lists that Coupon and Coupons declare.
 */
#include "practice/account/Coupons.h"

namespace Practice {

FIELDS_OF(Coupon, code, isQuiz, until, uses, items, takers);
FIELDS_OF(Coupons, coupons);

}  // namespace Practice
