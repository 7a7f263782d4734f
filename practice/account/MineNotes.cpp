#include "practice/account/MineNotes.h"

namespace Practice {

FIELDS_OF(MineNotes, run, lives, revivals, freeRevivals, paidWave, begun, lastTeams);

}  // namespace Practice
