/*
 * Fills the block of one lucky coin: its numbered heading, a row per boost, and two rules sized to
 * fit the rows.
 */
#include "screens/chances/LuckyCoinPercentGrp.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "tables/texts/UIText.h"
#include "ui/widgets/Rows.h"

DESCRIBE(LuckyCoinPercentStatItem) {
    FIELD(labelName, labelFirstRate, labelRateRetry);
}

DESCRIBE(LuckyCoinPercentGrp) {
    FIELD(statPref, grid, line, line2, labelSlotName01);
}

void LuckyCoinPercentStatItem::SetData(const Data& data) {
    labelName->SetText(data.name);
    labelFirstRate->SetText(data.firstRate);
    labelRateRetry->SetText(data.rateRetry);
}

void LuckyCoinPercentGrp::SetData(int num, const std::vector<LuckyCoinPercentStatItem::Data>& boosts) {
    labelSlotName01->SetText(Text::Format(Util::UIText("UI_ChancePopup_LuckyCoinOrder"), num));

    const auto rows = Rows<LuckyCoinPercentStatItem>(grid, statPref, boosts.size());
    for (size_t i = 0; i < boosts.size(); ++i) rows[i]->SetData(boosts[i]);
    // The rules grow with the list: three boosts give 3 * 45 + 50 = 185, and none still gives 50.
    const float length = static_cast<float>(std::ssize(boosts) * LINE_GAP_LENGTH + LINE_DEFAULT_LENGTH);
    for (const Ref<Sprite>& rule : {line, line2}) rule->SetSize({length, LINE_THICKNESS});
}
