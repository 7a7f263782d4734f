/*
 * Names the numbers 0 and 1, comparable with a plain int.
 */
#pragma once

#include "core/enums/NamedNumbers.h"

namespace App::Enum {

NAMED_NUMBERS(SLEEP_STATE, AWAKE = 0, ASLEEP = 1);

}  // namespace App::Enum
