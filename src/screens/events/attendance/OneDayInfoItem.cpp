/*
 * Shows one day with its label, background and presents; Init sets each state both ways, so a row
 * can be reused for another day.
 */
#include "screens/events/attendance/OneDayInfoItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "screens/events/attendance/DayPresents.h"
#include "screens/rewards/CRewardItem.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"

DESCRIBE(OneDayInfoItem) {
    FIELD(goBackground, goBackgroundChecked, goGrid, goCompleteGrp, labelDay, golist);
}

void OneDayInfoItem::Init(int rewardGroup, int rewardDay, bool complete) {
    labelDay->SetText(Text::Format(Util::UIText("UI_LUCKYMAN_DATE"), rewardDay));
    labelDay->tint = Util::ConvertColor(complete ? "150,150,150,255" : "255,213,43,255");
    goCompleteGrp->SetActive(complete);
    goBackgroundChecked->SetActive(complete);
    goBackground->SetActive(!complete);

    DayPresents::Show(DayPresents::Of(rewardGroup, rewardDay), golist);
    // Runs over all slots, including those that Show has just hidden, so no mark from an earlier
    // day stays behind.
    for (const Ref<CRewardItem>& present : golist) present->SetChecked(complete);
}
