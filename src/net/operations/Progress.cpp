/*
 * Lists the members of the progress messages. DailyQuestList::Req has no entry because it declares
 * no fields, and each name here must match a member declared in Progress.h.
 */
#include "net/operations/Progress.h"

namespace App::Net {

FIELDS_OF(TutorialSet::Req, idx);
FIELDS_OF(TutorialSet::Ack, boxID);
FIELDS_OF(NickUpdate::Req, nick);
FIELDS_OF(NickUpdate::Ack, remain, rewardList);
FIELDS_OF(MySealUpdate::Req, sealIndex);
FIELDS_OF(MySealUpdate::Ack, currentSeal);
FIELDS_OF(AchieveReward::Req, idx);
FIELDS_OF(AchieveReward::Ack, rewards, achieve);
FIELDS_OF(AssetGet::Req, idx);
FIELDS_OF(AssetGet::Ack, asset);
FIELDS_OF(DailyQuestList::Ack, dailyQuestList);
FIELDS_OF(DailyQuestReward::Req, idx);
FIELDS_OF(DailyQuestReward::Ack, rewardList, dailyQuestList);

}  // namespace App::Net
