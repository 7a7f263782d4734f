#pragma once

#include <string>

#include "core/enums/ACCOUNT_STATE.h"
#include "tables/rows/CContentPrice.h"

namespace EventUtil {

// How a group of attendance days is called and priced. The texts are keys.
struct CapsuleAttendInfo {
    std::string capsuleAttendTitleLocalizeKey, capsuleAttendTabLocalizeKey, capsuleAttendTabIconName,
        capsuleAttendInfoTitleLocalizeKey, capsuleAttendInfoTipLocalizeKey;
    TBL::Data::CContentPrice contentPriceTable;
};

// The players for whom a group of the table CapsuleAttend is.
App::Enum::ACCOUNT_STATE RewardGroupIDToAccountState(int rewardGroupID);
CapsuleAttendInfo GetCapsuleAttendInfoByRewardGroupID(int rewardGroupID);

}  // namespace EventUtil
