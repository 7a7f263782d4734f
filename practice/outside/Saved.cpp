/*
 * Names the members of each record in Saved.h that make up its JSON form; one not listed is left
 * out.
 */
#include "practice/outside/Saved.h"

namespace Practice {

FIELDS_OF(Identity, providerType, providerUserId);
FIELDS_OF(Person, playerId, identities);
FIELDS_OF(Saved::Payment, productId, id, finished, tellAt, playerId);
FIELDS_OF(Saved::Notice, id, title, msg, due);
FIELDS_OF(Saved, player, former, hasSignedIn, isAgreeNotice, isAgreeNight, pushSetting, ledger, secondLedger, notices);

}  // namespace Practice
