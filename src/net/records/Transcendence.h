#pragma once

#include <cstdint>
#include <vector>

#include "core/json/Record.h"

namespace App::Net {

// The state of the weapon transcendence draw.
struct Transcendence : Core::Record {
    int64_t date = 0;        // server second of the last draw
    int reset = 0;           // draws made
    int refresh = 0;         // refreshes taken
    std::vector<int> items;  // the weapons on offer
    HAS_FIELDS;

    void Set(const Transcendence& other);
};

}  // namespace App::Net
