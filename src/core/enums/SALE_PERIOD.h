#pragma once

#include "core/enums/NamedNumbers.h"

namespace App::Enum {

// When a product or a costume is for sale: the column Saleperiod.
NAMED_NUMBERS(SALE_PERIOD, NEVER = 0, ALWAYS = 1, IN_A_WINDOW = 2, ONCE_OWNED = 3);

}  // namespace App::Enum
