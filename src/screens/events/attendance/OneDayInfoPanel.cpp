/*
 * Lists the days of one reward group in a scrolling list. Init keeps the shared attendance data
 * and has SetRewards build the order; the list then calls OnInitializeItem with an index into
 * `days` for each row it fills.
 */
#include "screens/events/attendance/OneDayInfoPanel.h"

#include <set>

#include "engine/draw/Label.h"
#include "screens/events/attendance/CapsuleAttendInfo.h"
#include "screens/events/attendance/OneDayInfoItem.h"
#include "tables/Tables.h"
#include "tables/rows/CCapsuleAttend.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(OneDayInfoPanel) {
    FIELD(wrap, labelBubble);
}

void OneDayInfoPanel::Init(const Ref<App::Net::EventJoin::Attend>& data) {
    constexpr int ROWS = 6;
    attendInfo = data;
    SetRewards(data->group, data->dayNum);
    wrap->Show<OneDayInfoItem>(Template::Find("UI/Event/OneDayInfoItem"), ROWS, static_cast<int>(days.size()),
                               On(this, &OneDayInfoPanel::OnInitializeItem));
}

// The order stays as it was at first, until another group of days begins.
void OneDayInfoPanel::SetRewards(int rewardGroup, int standardValue) {
    if (!days.empty() && rewardGroup == nowGroup) return;
    nowGroup = rewardGroup;
    // A set, because a day with several presents has several rows; it also sorts the days.
    std::set<int> all;
    for (const auto [id, row] : Table::Reader().CapsuleAttend)
        if (row.RewardGroup() == rewardGroup) all.insert(row.RewardDay());
    // Turns the list so that the present day leads: days 1 to 7 on day 3 give 3, 4, 5, 6, 7, 1, 2.
    // A day beyond the last leaves them at 1 to 7.
    days.assign(all.lower_bound(standardValue), all.end());
    days.insert(days.end(), all.begin(), all.lower_bound(standardValue));
}

void OneDayInfoPanel::OnInitializeItem(OneDayInfoItem& row, int index) {
    const int day = days[index];
    // On day 3 days 1 and 2 are complete, and day 3 only once its presents are taken.
    const bool complete = day < attendInfo->dayNum || (day == attendInfo->dayNum && attendInfo->isReward == 1);
    row.Init(nowGroup, day, complete);
}

void OneDayInfoPanel::SetBubble(int rewardGrp) {
    using enum App::Enum::ACCOUNT_STATE;
    const auto state = EventUtil::RewardGroupIDToAccountState(rewardGrp);
    labelBubble->SetKey(state == NEW_USER      ? "UI_LuckyMan_Speech_3"
                        : state == RETURN_USER ? "UI_LuckyMan_Speech_2"
                                               : "UI_LuckyMan_Speech_1");
}
