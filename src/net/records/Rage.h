#pragma once

#include "core/json/Record.h"

namespace App::Net {

// A rage gauge that outlasts the session. Each mode keeps its own unit of time.
struct Rage : Core::Record {
    int count = 0;    // charges
    double last = 0;  // server clock at the last update
    double time = 0;  // gathered toward the next charge
    HAS_FIELDS;
    HAS_HEIRS(Rage);

    void Set(const Rage& other);
};

// A dungeon's gauge, with the state it had when the stage began.
struct DungeonRage : Rage {
    Ref<Rage> backup = Make<Rage>();  // holds nothing while its count is -1
    HAS_FIELDS;

    using Rage::Set;
    void Set(const DungeonRage& other);
};

}  // namespace App::Net
