#pragma once
#include "engine/base/NamedEnum.h"

namespace App::Enum {

// How a rewarded video ended. SUCCESS: it was watched up to its reward.
NAMED_ENUM(ADS_RESULT, SUCCESS = 0, FAILED = 1, SKIPPED = 2);

}  // namespace App::Enum
