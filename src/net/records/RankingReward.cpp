/*
 * Registers the reward's fields and tests whether it is due; an unparsable date or one older than
 * yesterday is not.
 */
#include "net/records/RankingReward.h"

#include "core/time/CUtils.h"

namespace App::Net {

FIELDS_OF(RankingReward, rankingDate, isReward, rewardBoxId, count);

bool RankingReward::IsDue() const {
    const std::optional<LocalTime> day = LocalTime::TryParse(rankingDate);
    return isReward == 0 && day && day->Date() == Global::Utils().ToLocalTime().Date().AddDays(-1);
}

}  // namespace App::Net
