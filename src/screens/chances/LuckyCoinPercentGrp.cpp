#include "screens/chances/LuckyCoinPercentGrp.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Grid.h"
#include "tables/texts/UIText.h"

DESCRIBE(LuckyCoinPercentStatItem) {
    FIELD(labelName);
    FIELD(labelFirstRate);
    FIELD(labelRateRetry);
}

DESCRIBE(LuckyCoinPercentGrp) {
    FIELD(statPref);
    FIELD(grid);
    FIELD(line);
    FIELD(line2);
    FIELD(labelSlotName01);
    FIELD(labelSlotName02);
    FIELD(labelSlotName03);
}

void LuckyCoinPercentGrp::SetText(int num) {
    labelSlotName01->SetText(Text::Format(Util::UIText("UI_ChancePopup_LuckyCoinOrder"), num));
    labelSlotName02->SetKey("UI_ChancePopup_LuckyCoinFirst");
    labelSlotName03->SetKey("UI_ChancePopup_LuckyCoinRepeat");
}

void LuckyCoinPercentGrp::SetData(const std::string& name, const std::string& firstRate, const std::string& rateRetry) {
    const auto row = prefList.Add<LuckyCoinPercentStatItem>(statPref, *grid);
    row->GetNode()->SetName("luckyCoinStat");
    row->labelName->SetText(name);
    row->labelFirstRate->SetText(firstRate);
    row->labelRateRetry->SetText(rateRetry);

    const float length = static_cast<float>(prefList.Count() * LINE_GAP_LENGTH + LINE_DEFAULT_LENGTH);
    for (const Ref<Sprite>& rule : {line, line2}) rule->SetSize({length, LINE_THICKNESS});
    SetReposition();
}

void LuckyCoinPercentGrp::SetReposition() {
    grid->Reposition();
}
