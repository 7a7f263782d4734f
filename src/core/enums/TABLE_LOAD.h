#pragma once

#include "engine/base/NamedEnum.h"

namespace App::Enum {

// The load of the design tables passes INIT, VERSION, READY, TBL and stops at END or FAIL.
NAMED_ENUM(TABLE_LOAD, INIT, VERSION, TBL, READY, END, FAIL);

}  // namespace App::Enum
