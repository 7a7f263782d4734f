/*
 * Ties the event messages to their members: each type that the header marks with HAS_FIELDS has
 * its list here, and requests without members have none.
 */
#include "net/operations/Events.h"

namespace App::Net {

FIELDS_OF(EventGet::Ack, version, events);
FIELDS_OF(EventJoin::Item, idx, date, value, state);
// EventJoin::Ack and AttendReset::Ack both carry this record, so a change here alters both
// replies.
FIELDS_OF(EventJoin::Attend, group, dayNum, rewards, isReward, reset);
FIELDS_OF(EventJoin::Ack, items, attend, accountState, accountStateRewarded, accountStateRewardKarma);
FIELDS_OF(AttendJoin::Ack, rewards);
FIELDS_OF(AttendReset::Req, useAds);
FIELDS_OF(AttendReset::Ack, remain, attend, limitCount);
FIELDS_OF(FacebookPost::Ack, gain, post);
FIELDS_OF(UseLuckyCoin::Req, retry);
FIELDS_OF(UseLuckyCoin::Ack, luckyCoin, diamond);
FIELDS_OF(ConfirmLuckyCoin::Ack, luckyCoin);
FIELDS_OF(StartDashSet::Req, mapId);
FIELDS_OF(StartDashSet::Ack, boxID, rewardList);
FIELDS_OF(VrelEventList::Req, idx);
FIELDS_OF(VrelEventList::Ack::VRELEvent, idx, clearCheck);
FIELDS_OF(VrelEventList::Ack, eventList);

}  // namespace App::Net
