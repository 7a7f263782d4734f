/*
 * Sorts a reward group into new, returning or normal players by two table constants, and picks
 * text keys, icon and price row to match. A group that equals neither constant is treated as
 * normal.
 */
#include "screens/events/attendance/CapsuleAttendInfo.h"

#include "tables/Tables.h"

namespace EventUtil {

using enum App::Enum::ACCOUNT_STATE;

App::Enum::ACCOUNT_STATE RewardGroupIDToAccountState(int rewardGroupID) {
    // Compared as float; whole numbers up to 16,777,216 keep their exact value, so == holds for
    // them.
    const auto group = static_cast<float>(rewardGroupID);
    if (group == Table::Const("NewUserRewardGroupId")) return NEW_USER;
    return group == Table::Const("ReturnUserRewardGroupId") ? RETURN_USER : NORMAL;
}

CapsuleAttendInfo GetCapsuleAttendInfoByRewardGroupID(int rewardGroupID) {
    const auto& prices = Table::Reader().ContentPrice;
    switch (RewardGroupIDToAccountState(rewardGroupID)) {
        case NEW_USER:
            return {"UI_Event_25", "UI_Event_26", "event_btn_002", "UI_Event_41", "UI_Event_42", prices.Find(9)};
        case RETURN_USER:
            return {"UI_Event_27", "UI_Event_28", "event_btn_002", "UI_Event_41", "UI_Event_42", prices.Find(10)};
        default: return {"UI_Event_10", "UI_Event_11", "event_btn_002", "UI_Event_17", "UI_Event_18", prices.Find(7)};
    }
}

}  // namespace EventUtil
