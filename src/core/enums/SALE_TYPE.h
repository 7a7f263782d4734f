#pragma once

#include "core/enums/NamedNumbers.h"

namespace App::Enum {

// Over which time a product's allowance is counted: the column SaleType of Billing.
NAMED_NUMBERS(SALE_TYPE, NO_LIMIT = 0, EVER = 1, DAILY = 2, MONTHLY = 3, SALE_WINDOW = 4, ONE_MEMBER_AT_A_TIME = 5,
              WEEKLY = 6);

}  // namespace App::Enum
