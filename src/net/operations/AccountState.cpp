/*
 * Names the fields of the account requests and replies, and fills in the advertising id from Info
 * when an AccountGet request is built.
 */
#include "net/operations/AccountState.h"

#include "core/settings/CInfo.h"

namespace App::Net {

FIELDS_OF(AccountGet::Req, ADID, pid, did);
FIELDS_OF(AccountGet::Ack, account, season);
FIELDS_OF(OptionSet::Req, option);
FIELDS_OF(GetRewardForAccountState::Ack, rewards, karma, accumKarma);

AccountGet::Req::Req() : ReqBase(Api), ADID(Global::Info().ADID) {}

}  // namespace App::Net
