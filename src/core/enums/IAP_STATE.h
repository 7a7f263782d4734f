#pragma once

#include "core/enums/NamedNumbers.h"

namespace App::Enum {

// How far a purchase for real money has come. What is paid waits as VERIFIED until the server has delivered it.
NAMED_NUMBERS(IAP_STATE, OPENED = 0, VERIFIED = 2, DELIVERED = 3);

}  // namespace App::Enum
