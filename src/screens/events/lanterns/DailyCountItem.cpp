/*
 * Shows one present together with the count it needs, and marks it once that count is there.
 */
#include "screens/events/lanterns/DailyCountItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "screens/events/PresentFace.h"

DESCRIBE(DailyCountItem) {
    FIELD(objReached, objCheck, iconReward, labelAccumulated, labelName, labelAmount);
}

void DailyCountItem::SetData(const TBL::Data::CCountEventReward& row, int count) {
    // Reaching the number is enough: at a count of 7, a row with 7 is marked and one with 8 is
    // not.
    const bool isReached = count >= row.Accumulated();
    labelAccumulated->SetText(Text::Of(row.Accumulated()));
    objReached->SetActive(isReached);
    objCheck->SetActive(isReached);
    PresentFace::Of(static_cast<App::Enum::REWARD_TYPE>(row.RewardType()), row.RewardValue(), row.RewardAmount())
        .Show(*iconReward, *labelName, *labelAmount);
}
