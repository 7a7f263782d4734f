#pragma once

#include "core/numbers/BigInteger.h"
#include "practice/server/Journal.h"

namespace Practice {

// The sum of all gold actions in the journal, sent by themselves or with an end report; resends do not count.
BigInteger ReportedGold(const Journal& journal);

}  // namespace Practice
