#include "practice/account/CaveNotes.h"

namespace Practice {

FIELDS_OF(CaveNotes, info, isRunning, lastDay, nextSeed, best);

}  // namespace Practice
