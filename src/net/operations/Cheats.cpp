/*
 * Names the fields of the cheat requests and replies; CheatNextDayAttend has none of its own.
 */
#include "net/operations/Cheats.h"

namespace App::Net {

FIELDS_OF(CheatCapsuleKingdomClear::Req, clearStage);
FIELDS_OF(CheatCapsuleKingdomClear::Ack, kingdom);
FIELDS_OF(CheatChangeAccountState::Req, targetAccountState, returnDay);
FIELDS_OF(CheatChangeAccountState::Ack, resultAccountState);

}  // namespace App::Net
