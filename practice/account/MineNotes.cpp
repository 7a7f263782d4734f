/*
 * Names the fields that are stored with the mine's page.
 */
#include "practice/account/MineNotes.h"

namespace Practice {

FIELDS_OF(MineNotes, run, lives, paidWave, lastTeams);

}  // namespace Practice
