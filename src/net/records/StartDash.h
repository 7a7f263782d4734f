#pragma once

#include "core/json/Record.h"

namespace App::Net {

// The start-dash progress on one map.
struct StartDash : Core::Record {
    int step = 0;  // how many presents were fetched
    HAS_FIELDS;
};

}  // namespace App::Net
