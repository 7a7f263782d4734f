#pragma once

#include <string>

#include "core/json/Record.h"

namespace App::Net {

// A daily counter of rewarded ads.
struct LimitCount : Core::Record {
    int type = 0;
    std::string date;  // the counted day
    int count = 0;
    HAS_FIELDS;
};

// When a free box of the ad shop was last opened.
struct AdFreeBoxOpenNum : Core::Record {
    int type = 0;
    std::string date;
    HAS_FIELDS;
};

}  // namespace App::Net
