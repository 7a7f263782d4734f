#pragma once

#include "core/json/Record.h"

namespace App::Net {

// The start-dash progress on one map.
struct StartDash : Core::Record {
    int step = 0;  // the last one whose reward was taken
    HAS_FIELDS;
};

}  // namespace App::Net
