/*
 * Lists the members of the mail and coupon messages; CouponUse::Ack adds none.
 */
#include "net/operations/Mail.h"

namespace App::Net {

FIELDS_OF(InBoxListAck, iList);
FIELDS_OF(InBoxAccept::InboxReward, gid, items);
FIELDS_OF(InBoxAccept::Req, gid, bEntire);
FIELDS_OF(InBoxAccept::Ack, rewardList);
FIELDS_OF(CouponUse::Req, code, isQuiz);

}  // namespace App::Net
