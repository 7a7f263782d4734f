#include "practice/account/CaveNotes.h"

namespace Practice {

FIELDS_OF(CaveNotes, info, isRunning, nextSeed);

}  // namespace Practice
