#pragma once

#include "core/numbers/BigInteger.h"

namespace Table::Ganerate {

// The health and the number of all monsters of a stage.
struct StageHpItem {
    BigInteger TotalHp;
    int NpcNum = 0;
};

}  // namespace Table::Ganerate
